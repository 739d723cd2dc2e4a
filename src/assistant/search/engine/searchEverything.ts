import { dayStartMs } from '#/data/base/dates.ts';
import type { Grade, Task } from '#/data/model/records.ts';
import { gradeKindLabel } from '#/grades/rules/gradeKinds.ts';
import { splitWords } from '../../language/words.ts';
import type { QuickEntryDraft } from '../../quickEntry/draft.ts';
import { bestMatches } from './matching.ts';
import {
  cardRow,
  deckRow,
  friendRow,
  gradeRow,
  holidayRow,
  isHolidayOver,
  isLate,
  isOverdue,
  lessonRow,
  subjectRow,
  taskRow,
} from './resultRows.ts';
import type { SearchIndex } from './searchIndex.ts';
import type { SearchQuery } from './searchQuery.ts';
import type { SearchResult } from './searchResult.ts';

export type KindFilter = 'all' | 'grade' | 'task';

export interface SearchRequest {
  query: SearchQuery;
  /** What the parser has read filters the records; only its title is searched for. */
  draft: QuickEntryDraft;
  kindFilter: KindFilter;
  now: Date;
}

interface Search extends SearchRequest {
  index: SearchIndex;
  words: string[];
  /** The kind filter, or what the line implies. */
  focus: KindFilter;
}

/** The best three of each kind, kind by kind. */
export function searchEverything(index: SearchIndex, request: SearchRequest): SearchResult[] {
  const { query, draft, kindFilter } = request;
  const words = splitWords(draft.title.toLowerCase());
  const isAboutGrades =
    Boolean(draft.gradeKind) || draft.value !== undefined || query.status === 'pending';
  const focus = kindFilter === 'all' && isAboutGrades ? 'grade' : kindFilter;
  const search = { ...request, index, words, focus };

  const entries = [...findGrades(search), ...findTasks(search)];
  const isBroad = focus === 'all' && !query.status && !query.range && draft.date === undefined;
  if (!isBroad) return entries;
  return [...findBySubject(search), ...entries, ...(words.length > 0 ? findByWords(search) : [])];
}

function findGrades(search: Search): SearchResult[] {
  const { index, words, focus, draft, query } = search;
  if (focus === 'task' || (query.status && query.status !== 'pending')) return [];

  const passes = (grade: Grade) =>
    isOfSubject(grade.subjectId, search) &&
    isOnDate(grade.date, search) &&
    (query.status !== 'pending' || Boolean(grade.isPending)) &&
    (!draft.gradeKind || grade.kind === draft.gradeKind) &&
    (draft.value === undefined || (grade.value === draft.value && !grade.isPending));
  return bestMatches(index.grades, words, { passes }).map((grade) => gradeRow(grade, index.data));
}

function findTasks(search: Search): SearchResult[] {
  const { index, words, focus, now } = search;
  const passes = (task: Task) =>
    isOfSubject(task.subjectId, search) &&
    isOnDate(task.dueDate, search) &&
    hasStatus(task, search) &&
    (focus !== 'grade' || namesGradeKind(task, search));
  const bonus = (task: Task) => (task.done ? 0 : 1) + (isOverdue(task, now) ? 1 : 0);
  return bestMatches(index.tasks, words, { passes, bonus }).map((task) =>
    taskRow(task, index.data, now),
  );
}

function findBySubject(search: Search): SearchResult[] {
  const { index, words, now } = search;
  const { data } = index;
  const passes = ({ subjectId }: { subjectId?: string }) => isOfSubject(subjectId, search);
  const subjects = bestMatches(index.subjects, words, {
    passes: ({ id }) => isOfSubject(id, search),
  });
  return [
    ...subjects.map((subject) => subjectRow(subject, data, now)),
    ...bestMatches(index.lessons, words, { passes }).map((lesson) => lessonRow(lesson, data)),
    ...bestMatches(index.decks, words, { passes }).map((deck) => deckRow(deck, data)),
  ];
}

function findByWords({ index, words, now }: Search): SearchResult[] {
  const cards = words.some((word) => word.length >= 2) ? bestMatches(index.cards, words) : [];
  const holidays = bestMatches(index.holidays, words, {
    passes: (holiday) => !isHolidayOver(holiday, now),
  });
  const places = [...bestMatches(index.settings, words), ...bestMatches(index.pages, words)];
  return [
    ...cards.map((card) => cardRow(card, index.data)),
    ...bestMatches(index.friends, words).map(friendRow),
    ...holidays.map((holiday) => holidayRow(holiday, now)),
    ...places.map(({ result }) => result),
  ];
}

function isOfSubject(subjectId: string | undefined, { draft }: Search): boolean {
  return !draft.subjectId || subjectId === draft.subjectId;
}

function isOnDate(date: number | undefined, { query: { range }, draft }: Search): boolean {
  if (!range && draft.date === undefined) return true;
  if (date === undefined) return false;
  const day = dayStartMs(date);
  return range ? range.from <= day && day <= range.to : day === draft.date;
}

function hasStatus(task: Task, { query, now }: Search): boolean {
  switch (query.status) {
    case null:
      return true;
    case 'open':
      return !task.done;
    case 'done':
      return task.done;
    case 'overdue':
      return isLate(task, now);
    case 'pending':
      return false;
  }
}

/** "Schulaufgabe" also finds the task "Für Schulaufgabe lernen". */
function namesGradeKind(
  { title, description }: Task,
  { kindFilter, draft, index }: Search,
): boolean {
  if (kindFilter !== 'all' || !draft.gradeKind) return false;
  const word = gradeKindLabel(draft.gradeKind, index.data.config).toLowerCase();
  return [title, description].some((text) => text?.toLowerCase().includes(word));
}
