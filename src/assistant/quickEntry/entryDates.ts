import { dayStartMs } from '#/data/base/dates.ts';
import { nextSubjectLessonDates, previousSubjectLessonDates } from '#/data/calendar/scheduleNow.ts';
import type { WeekResolver } from '#/data/calendar/weekRotation.ts';
import type { Holiday, Lesson, LessonChange, Subject } from '#/data/model/records.ts';
import { findSubjectByShort } from '#/data/subjects/findSubject.ts';
import {
  DATE_JOINING_WORDS,
  DAY_UNIT_WORDS,
  type DateMatch,
  LESSON_SHORTCUT_TOKENS,
  type LessonReference,
  parseDatePhraseAt,
  parseDateToken,
  parseLessonPhraseAt,
} from '../language/dateTokens.ts';
import { dayStartPlus } from '../language/days.ts';
import type { DraftFields, DraftRanges, TokenRange } from './draft.ts';
import { consume, type Found, findWord, type TokenLine } from './tokenLine.ts';

/** What it takes to tell on which days a subject is taught. */
export interface LessonCalendar {
  lessons?: Lesson[];
  lessonChanges?: LessonChange[];
  holidays?: Holiday[];
  resolveWeek?: WeekResolver;
}

export type DraftDates = Pick<DraftFields, 'date' | 'endDate'> &
  Pick<DraftRanges, 'dateTokenRange' | 'endDateTokenRange'>;

/** A lesson has no day, and its words stay unconsumed, until the subject is known. */
type DateOrLesson = Found<number | LessonReference>;

const LONGEST_ABSENCE_DAYS = 30;

/** The one date or lesson of a line. Phrases win over single words, wherever they stand. */
export function takeDateOrLesson(
  line: TokenLine,
  subjects: Subject[],
  now: Date,
): DateOrLesson | null {
  const phrase = findWord(
    line,
    (_word, index) =>
      parseLessonPhraseAt(line.words, index) ?? parseDatePhraseAt(line.words, index, now),
  );
  if (phrase) {
    const {
      value,
      range: { start },
    } = phrase;
    const range = { start, end: start + value.length };
    return 'date' in value ? takeDate(line, value.date, range) : { value, range };
  }

  const single = findWord(line, (word) => {
    const lesson = LESSON_SHORTCUT_TOKENS.get(word);
    return lesson && !findSubjectByShort(word, subjects) ? lesson : parseDateToken(word, now);
  });
  return typeof single?.value === 'number' ? takeDate(line, single.value, single.range) : single;
}

/** The day of what `takeDateOrLesson` found; null for a lesson that the timetable does not have. */
export function resolveDate(
  line: TokenLine,
  { value, range }: DateOrLesson,
  subjectId: string | null | undefined,
  context: LessonCalendar & { now: Date },
): Found<number> | null {
  if (typeof value === 'number') return { value, range };
  const day = subjectId ? lessonDay(value, subjectId, context, context.now) : null;
  return day === null ? null : takeDate(line, day, range);
}

/** Local midnight of the lesson's day, which is never today. */
export function lessonDay(
  { direction, nth }: LessonReference,
  subjectId: string,
  { lessons = [], holidays, resolveWeek, lessonChanges }: LessonCalendar,
  now: Date,
): number | null {
  const lessonDates = direction === 'next' ? nextSubjectLessonDates : previousSubjectLessonDates;
  const dates = lessonDates(lessons, subjectId, nth, holidays, now, resolveWeek, lessonChanges);
  return dates.length < nth ? null : dayStartMs(dates[nth - 1]);
}

/** An absence starts today unless the line says otherwise. */
export function takeAbsenceDates(
  line: TokenLine,
  first: Found<number> | null,
  now: Date,
): DraftDates {
  const today = dayStartMs(now);
  const isEnd = first !== null && line.words[first.range.start] === 'bis';
  const start = isEnd ? takeStartBefore(line, first, now) : first;
  const date = start?.value ?? today;
  const end = isEnd ? first : (takeDateAfter(line, 'bis', now) ?? takeDuration(line, date));
  return { date, dateTokenRange: start?.range, endDate: end?.value, endDateTokenRange: end?.range };
}

/** Consumes a date together with the joining words before it, such as "bis zum". */
function takeDate(line: TokenLine, date: number, range: TokenRange): Found<number> {
  let { start } = range;
  // "bis" opens a phrase: in "AB bis Freitag" the word before it is a worksheet.
  while (line.words[start] !== 'bis' && isJoiningWord(line, start - 1)) start -= 1;
  return { value: date, range: consume(line, { start, end: range.end }) };
}

/** A phrase is read before any single word, so "bis nächsten Montag" leaves its start behind. */
function takeStartBefore(line: TokenLine, end: Found<number>, now: Date): Found<number> | null {
  const announced = takeDateAfter(line, 'ab', now, end.value);
  if (announced) return announced;
  const adjacent = findWord(line, (word, index) =>
    index === end.range.start - 1 ? parseDateToken(word, now) : null,
  );
  if (!adjacent || adjacent.value > end.value) return null;
  return takeDate(line, adjacent.value, adjacent.range);
}

function takeDateAfter(
  line: TokenLine,
  preposition: string,
  now: Date,
  latest = Infinity,
): Found<number> | null {
  const found = findWord(line, (word, index) => {
    if (word !== preposition) return null;
    let position = index + 1;
    while (isJoiningWord(line, position)) position += 1;
    const match = line.consumed.has(position) ? null : dateAt(line, position, now);
    return match && match.date <= latest
      ? { date: match.date, end: position + match.length }
      : null;
  });
  if (!found) return null;
  const { date, end } = found.value;
  return { value: date, range: consume(line, { start: found.range.start, end }) };
}

/** The last day of an absence of "3 Tage". */
function takeDuration(line: TokenLine, firstDay: number): Found<number> | null {
  const found = findWord(line, (word, index) => {
    if (!/^\d{1,2}$/.test(word) || !DAY_UNIT_WORDS.has(line.words[index + 1])) return null;
    const days = Number(word);
    return days >= 1 && days <= LONGEST_ABSENCE_DAYS ? dayStartPlus(firstDay, days - 1) : null;
  });
  if (!found) return null;
  const { start } = found.range;
  return { value: found.value, range: consume(line, { start, end: start + 2 }) };
}

function dateAt({ words }: TokenLine, index: number, now: Date): DateMatch | null {
  const phrase = parseDatePhraseAt(words, index, now);
  if (phrase) return phrase;
  const date = parseDateToken(words[index] ?? '', now);
  return date === null ? null : { date, length: 1 };
}

function isJoiningWord({ words, consumed }: TokenLine, index: number): boolean {
  return DATE_JOINING_WORDS.has(words[index]) && !consumed.has(index);
}
