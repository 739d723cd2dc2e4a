import { dayStartMs } from '#/data/base/dates.ts';
import { foldGerman } from '#/data/base/german.ts';
import { gradeKindLabel } from '#/data/model/kindLabel.ts';
import type { Grade, Task } from '#/data/model/records.ts';
import { isTestKind } from '#/grades/rules/gradeKinds.ts';
import { HOMEWORK_NAMES, normalizeToken, splitWords, wordSet } from '../../language/words.ts';
import type { QuickEntryDraft } from '../../quickEntry/draft.ts';
import { bestMatches, matchScore, type Searchable, textWords } from './matching.ts';
import {
  cardRow,
  deckRow,
  friendRow,
  gradeRow,
  holidayRow,
  isHolidayOver,
  isOverdue,
  lessonRow,
  subjectRow,
  taskRow,
} from './resultRows.ts';
import type { SearchIndex } from './searchIndex.ts';
import type { SearchQuery } from './searchQuery.ts';
import type { SearchResult } from './searchResult.ts';

/** A line of only these words lists the tasks, instead of searching their titles for the words. */
const TASK_WORDS = wordSet(`${HOMEWORK_NAMES} aufgabe aufgaben todo todos`);
const NO_TESTS = ['muendlich', 'projekt'];
const LONG_LIST = 12;

export type KindFilter = 'all' | 'grade' | 'task';

interface SearchRequest {
  /** The whole line as typed; empty if it only adds to what the pupil has picked. */
  text: string;
  query: SearchQuery;
  /** Its fields filter the records; only its title is searched for. */
  draft: QuickEntryDraft;
  kindFilter: KindFilter;
  now: Date;
}

interface Search extends SearchRequest {
  index: SearchIndex;
  words: string[];
  focus: KindFilter;
  listsTasks: boolean;
}

/** Entries with the typed words come first, whatever else the words mean to the parser. */
export function searchEverything(index: SearchIndex, request: SearchRequest): SearchResult[] {
  const rows = [...findTypedWords(index, request), ...findByMeaning(index, request)];
  return [...new Map(rows.map((row) => [`${row.kind} ${row.id}`, row])).values()];
}

function findTypedWords(index: SearchIndex, request: SearchRequest): SearchResult[] {
  const { text, kindFilter, now } = request;
  const { data } = index;
  const words = textWords(text.toLowerCase());
  if (!words.some((word) => word.length >= 2)) return [];

  const find = <Item>(kind: KindFilter, candidates: Searchable<Item>[]) =>
    kindFilter === 'all' || kindFilter === kind
      ? bestMatches(candidates, words, { inOwnTexts: true })
      : [];
  const score = ({ label, detail }: SearchResult) =>
    matchScore(words, label.toLowerCase(), detail.toLowerCase());
  return [
    ...find('all', index.subjects).map((subject) => subjectRow(subject, data, now)),
    ...find('all', index.decks).map((deck) => deckRow(deck, data)),
    ...find('grade', index.grades).map((grade) => gradeRow(grade, data)),
    ...find('task', index.tasks).map((task) => taskRow(task, data, now)),
    ...find('all', index.cards).map((card) => cardRow(card, data)),
    ...find('all', index.friends).map(friendRow),
  ].sort((a, b) => score(b) - score(a));
}

/** The best three records of each kind, or more if the search is about grades or about tasks. */
function findByMeaning(index: SearchIndex, request: SearchRequest): SearchResult[] {
  const { query, draft } = request;
  const listsTasks = asksForTasks(request);
  const words = listsTasks ? [] : searchedWords(request);
  const focus = searchFocus(request);
  const search = { ...request, index, words, focus, listsTasks };

  const entries = [...findGrades(search), ...findTasks(search)];
  const isBroad = focus === 'all' && !query.status && !query.range && draft.date === undefined;
  if (!isBroad) return entries;
  return [...findBySubject(search), ...entries, ...(words.length > 0 ? findByWords(search) : [])];
}

/** The pupil's filter, or the kind of records that the line implies. */
export function searchFocus({
  query,
  draft,
  kindFilter,
}: Omit<SearchRequest, 'now' | 'text'>): KindFilter {
  if (kindFilter !== 'all') return kindFilter;
  const isAboutGrades =
    query.testWord || draft.gradeKind || draft.value !== undefined || query.status === 'pending';
  if (isAboutGrades) return 'grade';
  return asksForTasks({ query, draft }) ? 'task' : 'all';
}

function asksForTasks(request: Pick<SearchRequest, 'query' | 'draft'>): boolean {
  const words = searchedWords(request);
  return words.length > 0 && words.every((word) => TASK_WORDS.has(normalizeToken(word)));
}

function searchedWords({ query, draft }: Pick<SearchRequest, 'query' | 'draft'>): string[] {
  const words = splitWords(draft.title.toLowerCase());
  return words.filter((word) => normalizeToken(word) !== query.testWord);
}

function findGrades(search: Search): SearchResult[] {
  const { index, words, focus, draft, query } = search;
  if (focus === 'task' || (query.status && query.status !== 'pending')) return [];

  const passes = (grade: Grade) =>
    isOfSubject(grade.subjectId, search) &&
    isOnDate(grade.date, search) &&
    (query.status !== 'pending' || Boolean(grade.isPending)) &&
    isOfKind(grade, search) &&
    (draft.value === undefined || (grade.value === draft.value && !grade.isPending));
  // A pupil who looks for a test mostly wants to know when it is, so announced tests rank higher.
  const bonus = ({ isPending }: Grade) => (query.testWord && isPending ? 1 : 0);
  const limit = listLimit(search);
  return bestMatches(index.grades, words, { passes, bonus, limit }).map((grade) =>
    gradeRow(grade, index.data),
  );
}

function isOfKind({ kind }: Grade, { query, draft }: Search): boolean {
  if (query.testWord) return !NO_TESTS.includes(kind);
  return !draft.gradeKind || kind === draft.gradeKind;
}

function listLimit({ focus, query }: Search): number | undefined {
  return focus !== 'all' || query.status ? LONG_LIST : undefined;
}

function findTasks(search: Search): SearchResult[] {
  const { index, words, focus, now } = search;
  const passes = (task: Task) =>
    isOfSubject(task.subjectId, search) &&
    isOnDate(task.dueDate, search) &&
    hasStatus(task, search) &&
    !(search.listsTasks && task.kind === 'termin') &&
    (focus !== 'grade' || namesGradeKind(task, search));
  const bonus = (task: Task) => (task.done ? 0 : 1) + (isOverdue(task, now) ? 1 : 0);
  const limit = listLimit(search);
  return bestMatches(index.tasks, words, { passes, bonus, limit }).map((task) =>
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
      return isOverdue(task, now);
    case 'pending':
      return false;
  }
}

/** "Schulaufgabe" also finds the task "Für Schulaufgabe lernen". */
function namesGradeKind(
  { title, description, kind: taskKind }: Task,
  { kindFilter, query, draft, index }: Search,
): boolean {
  const kind = draft.gradeKind && gradeKindLabel(draft.gradeKind, index.data.config);
  const word = query.testWord ?? (kind && foldGerman(kind));
  if (kindFilter !== 'all' || !word) return false;
  if (query.testWord && isTestKind(taskKind)) return true;
  return [title, description].some((text) => text && foldGerman(text).includes(word));
}
