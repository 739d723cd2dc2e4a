import { dayKeyToMs, dayStartMs, WEEKDAY_SHORT } from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import { deckStyleColor } from '#/data/decks/decks.ts';
import { gradeKindLabel } from '#/data/model/kindLabel.ts';
import type {
  Deck,
  Flashcard,
  Grade,
  Holiday,
  Lesson,
  Subject,
  Task,
} from '#/data/model/records.ts';
import { APPOINTMENT_COLOR } from '#/data/model/schoolConstants.ts';
import { formatAverage } from '#/data/subjects/gradeDisplay.ts';
import { subjectAverage } from '#/grades/rules/averages.ts';
import { subjectPath } from '#/grades/rules/subjectPath.ts';
import {
  appointmentDayText,
  dueText,
  holidayTexts,
  joinDetail,
  nextLessonText,
} from './resultTexts.ts';
import type { SearchData, SearchFriend, SearchResult } from './searchResult.ts';

/** An appointment is never overdue. */
export function isOverdue({ kind, done, dueDate }: Task, now: Date): boolean {
  return kind !== 'termin' && !done && dueDate !== undefined && dueDate < dayStartMs(now);
}

export function isHolidayOver({ endDate }: Holiday, now: Date): boolean {
  return dayKeyToMs(endDate) < dayStartMs(now);
}

/** The name of the record's subject, followed by `facts`. */
export function subjectDetail(
  record: Task | Grade,
  data: SearchData,
  ...facts: (string | undefined)[]
): string {
  return joinDetail(subjectOf(record, data)?.name ?? 'Ohne Fach', ...facts);
}

export function taskRow(task: Task, data: SearchData, now: Date): SearchResult {
  const { id, title, done, dueDate } = task;
  const subject = subjectOf(task, data);
  const row = { id, kind: 'Aufgabe', label: title, target: `/planen?open=${id}` } as const;
  if (task.kind === 'termin') {
    const detail = joinDetail(subject?.name, 'Termin', appointmentDayText(dueDate, now));
    return { ...row, detail, color: APPOINTMENT_COLOR };
  }

  const openText = isOverdue(task, now) ? 'überfällig' : dueText(dueDate, now);
  const detail = subjectDetail(task, data, done ? 'erledigt' : openText);
  return { ...row, detail, color: subject?.color, taskId: id, taskDone: done };
}

export function gradeRow(grade: Grade, data: SearchData): SearchResult {
  const { id, title, value, tendency, isPending } = grade;
  const kindLabel = gradeKindLabel(grade.kind, data.config);
  return {
    id,
    kind: 'Note',
    label: title || (isPending ? kindLabel : `${value}${tendency ?? ''}`),
    detail: subjectDetail(grade, data, kindLabel, isPending ? 'vorgemerkt' : undefined),
    color: subjectOf(grade, data)?.color,
    target: `/noten?open=${id}`,
  };
}

export function subjectRow(subject: Subject, data: SearchData, now: Date): SearchResult {
  const { id, name, color, icon } = subject;
  const average = subjectAverage(data.grades, subject, data.config);
  const openCount = data.tasks.filter(
    ({ subjectId, done, kind }) => subjectId === id && !done && kind !== 'termin',
  ).length;
  const detail = joinDetail(
    average === null
      ? 'noch keine Note'
      : `Ø ${formatAverage(average, subject.system, data.digits)}`,
    nextLessonText(subject, data, now),
    openCount > 0 && `${openCount} offen`,
  );
  return { id, kind: 'Fach', label: name, detail, color, icon, target: subjectPath(id, data.term) };
}

export function lessonRow(lesson: Lesson, data: SearchData): SearchResult {
  const { id, weekday, start, end, room } = lesson;
  const subject = subjectOf(lesson, data);
  return {
    id,
    kind: 'Stunde',
    label: subject?.name ?? 'Unbekanntes Fach',
    detail: joinDetail(`${WEEKDAY_SHORT[weekday]} ${start}–${end}`, room),
    color: subject?.color,
    target: '/stundenplan',
  };
}

export function deckRow(deck: Deck, data: SearchData): SearchResult {
  const { id, name } = deck;
  const cardCount = data.flashcards.filter(({ deckId }) => deckId === id).length;
  return {
    id,
    kind: 'Kasten',
    label: name,
    detail: joinDetail(subjectOf(deck, data)?.name, countOf(cardCount, 'Karte', 'Karten')),
    color: deckStyleColor(deck),
    target: `/karteikarten/${id}`,
  };
}

export function cardRow({ id, deckId, front, back }: Flashcard, data: SearchData): SearchResult {
  const deck = data.decks.find((other) => other.id === deckId);
  return {
    id,
    kind: 'Karte',
    label: front,
    detail: joinDetail(back, deck?.name),
    color: deck && deckStyleColor(deck),
    target: `/karteikarten/${deckId}`,
  };
}

export function friendRow({ userId, displayName, friendCode, status }: SearchFriend): SearchResult {
  return {
    id: userId,
    kind: 'Freund',
    label: displayName,
    detail: status || friendCode,
    target: `/freunde/${userId}`,
  };
}

export function holidayRow(holiday: Holiday, now: Date): SearchResult {
  const { when, days } = holidayTexts(holiday, now);
  return {
    id: holiday.id,
    kind: 'Ferien',
    label: holiday.name,
    detail: joinDetail(when, days),
    target: '/planen',
  };
}

function subjectOf({ subjectId }: { subjectId?: string }, data: SearchData): Subject | undefined {
  return data.subjects.find(({ id }) => id === subjectId);
}
