import { dayStartMs, dayStartPlus } from '#/data/base/dates.ts';
import type { AbsenceKind, GradingSystem, Subject } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { periodsFrom, usualAbsenceStatus } from '#/planner/absences/absenceForm.ts';
import { ABSENCE_STATUS_WORDS } from '../language/entryWords.ts';
import { parsePeriods } from '../language/lessonWords.ts';
import { isSchoolWord } from '../language/schoolWords.ts';
import { isAppointmentAt, isCalledOff, isTestVerb, MARK_FILLERS } from '../language/todoWords.ts';
import { withoutFullStop } from '../language/words.ts';
import {
  type DraftFields,
  type DraftOverrides,
  type DraftRanges,
  finalizeDraft,
  isAfterToday,
  type QuickEntryDraft,
  type TokenRange,
} from './draft.ts';
import {
  dueDates,
  type EntryDay,
  isDeadline,
  type LessonCalendar,
  takeAbsenceDates,
  takeDay,
} from './entryDates.ts';
import { isTodo } from './isTodo.ts';
import { findKindWords, type KindWords, namesForeignSubject } from './kindWords.ts';
import { markSystem, type Numbers, readNumbers, SPOKEN_MARKS } from './lineNumbers.ts';
import { findMarks, type Mark } from './marks.ts';
import { looksLikeSchoolwork } from './schoolwork.ts';
import { namesSeveralEntries } from './severalEntries.ts';
import {
  consume,
  findWord,
  settle,
  type TokenLine,
  tokenLine,
  unconsumedPositions,
  unconsumedText,
} from './tokenLine.ts';

export interface QuickEntryContext extends LessonCalendar {
  text: string;
  subjects: Subject[];
  /** The grading system of the school year; a subject can have another one. */
  system: GradingSystem;
  config: GradingConfig;
  now: Date;
  /** The subject of the running lesson, for schoolwork that names none. */
  activeSubjectId?: string | null;
  /** What the pupil has picked by hand. Marks are read on the scale of a picked subject. */
  overrides?: DraftOverrides;
  /** For a search: "2.10." means the nearest 2 October, past or future, instead of the next. */
  looksBack?: boolean;
}

type ReadFields = Omit<DraftFields, 'kind'> & DraftRanges;
type ReadEntry = DraftFields & DraftRanges & Pick<QuickEntryDraft, 'doubt'>;

/**
 * With a time of day, these stay absences: "Krank ab 10 Uhr". Any other absence becomes an
 * appointment, unless the time is a deadline.
 */
const UNPLANNED: AbsenceKind[] = ['krank', 'sonstiges'];

/** A test is seldom announced earlier. */
const NEAR_DAYS = 60;

const NUMBER = /^[\d.,+\-–=]+$/;
/** "2,5" and "2-3" */
const BETWEEN_MARKS = /^[1-6][.,]\d{1,2}$|^[1-5][+-]?[-/][2-6][+-]?$/;
const WRITTEN_MARK = /^[eg]?\d{1,2}[+-]$|^[eg][1-6]$|^[a-z]+=\d|^[a-z]{3,}\d[+-]?$/;

/**
 * Reads a line such as "Mathe Ex 2+". The order of the steps decides what an ambiguous word means:
 * "fr" is Friday before it is French, and "Sportfest" an absence before it is Sport.
 */
export function parseQuickEntry(context: QuickEntryContext): QuickEntryDraft {
  const { subjects, now } = context;
  const line = tokenLine(context.text);
  const numbers = readNumbers(line, context);
  const words = findKindWords(line, numbers, context);
  const { subject } = words;
  const marked =
    context.overrides?.subjectId ?? subject?.value.subject.id ?? context.activeSubjectId;
  const system = markSystem(marked, context);
  const marks = findMarks(line, numbers, system);
  const isTask = isTodo(line, words, numbers, marks);
  const kind = takeKind(line, words, numbers, isTask, context);

  const isAboutLesson =
    !subject &&
    kind.taskKind !== 'termin' &&
    !namesForeignSubject(line) &&
    looksLikeSchoolwork(line, numbers, words);
  const running = isAboutLesson ? context.activeSubjectId : undefined;
  const read: ReadFields = {
    ...kind,
    subjectId: subject?.value.subject.id ?? subjects.find(({ id }) => id === running)?.id,
    subjectTokenRange:
      subject && subject.value.rest === '' ? takeSubject(line, subject.range, words) : undefined,
  };
  const entry = read.absenceKind
    ? readAbsence(line, numbers, read.absenceKind, read.periods, now)
    : readTaskOrGrade(line, numbers, read, isTask ? [] : marks, context);
  const fields = { ...read, ...entry };
  // An absence can last several days.
  const dates = read.absenceKind ? [] : numbers.dates;
  const isSeveral = namesSeveralEntries(line, { ...numbers, dates }, context);
  return finalizeDraft(
    {
      ...fields,
      ...titles(line, fields),
      doubt: isSeveral ? 'several-entries' : entry.doubt,
      subjectFromContext: Boolean(!subject && read.subjectId),
    },
    now,
  );
}

/** In a to-do, the words for a test or an absence stay in the title. */
function takeKind(
  line: TokenLine,
  words: KindWords,
  { dates, times }: Numbers,
  isTask: boolean,
  { lessons = [], now }: QuickEntryContext,
): ReadFields {
  const { appointment, gradeKind, isCompound, absenceKind } = words;
  if (appointment) {
    const taskKindTokenRange = settle(line, appointment);
    const range = gradeKind && consume(line, gradeKind.range);
    return {
      taskKind: 'termin',
      taskKindTokenRange,
      gradeKind: gradeKind?.value,
      gradeKindTokenRange: range ?? undefined,
    };
  }
  if (isTask) return {};
  if (gradeKind) {
    const range = isCompound ? undefined : consume(line, gradeKind.range);
    return { gradeKind: gradeKind.value, gradeKindTokenRange: range };
  }

  const hasTime = times.positions.size > 0 && !times.isDeadline;
  const isPlanned = !absenceKind || !UNPLANNED.includes(absenceKind.value);
  const isNamed =
    dates.length > 0 && line.words.some((_word, index) => isAppointmentAt(line.words, index));
  const day = (dates.at(0)?.from ?? now).getTime();
  const missed =
    absenceKind && absenceKind.value !== 'schulveranstaltung' && times.start !== undefined
      ? periodsFrom(times.start, day, lessons)
      : [];
  if (isPlanned && (hasTime || isNamed) && missed.length === 0) return { taskKind: 'termin' };
  if (!absenceKind) return {};

  const absenceKindTokenRange = consume(line, absenceKind.range);
  const status = findWord(line, (word) => ABSENCE_STATUS_WORDS.get(word));
  return {
    absenceKind: absenceKind.value,
    absenceKindTokenRange,
    periods: missed.length > 0 ? missed : undefined,
    absenceStatus: status?.value ?? usualAbsenceStatus(absenceKind.value),
    absenceStatusTokenRange: status ? settle(line, status.range) : undefined,
  };
}

/**
 * The subject leaves the title together with its preposition: "in Bio", "für Mathe". "Mathe und
 * Bio" stay in the title, and so does the "für" of "für Mathe Test lernen".
 */
function takeSubject(
  line: TokenLine,
  { start, end }: TokenRange,
  { gradeKind }: KindWords,
): TokenRange | undefined {
  const isOneOfTwo = /^(?:und|u|&|\+|oder|bzw\.?)$/;
  if (isOneOfTwo.test(line.words[end]) || isOneOfTwo.test(line.words[start - 1])) return undefined;
  const isOccasion = gradeKind?.range.start === end && !line.consumed.has(end);
  const isJoined =
    /^(?:in|fuer)$/.test(line.words[start - 1]) && !line.consumed.has(start - 1) && !isOccasion;
  return settle(line, { start: isJoined ? start - 1 : start, end });
}

function readAbsence(
  line: TokenLine,
  { dates, periods }: Numbers,
  absenceKind: AbsenceKind,
  missed: number[] | undefined,
  now: Date,
): ReadEntry {
  const named = dates.length > 0 ? dates : periods;
  const fields = takeAbsenceDates(line, named, absenceKind, now);
  const isDay = fields.endDate === undefined;
  dropFillers(line);
  return {
    kind: 'absence',
    ...fields,
    periods: isDay ? (parsePeriods(line.words) ?? missed) : undefined,
  };
}

function readTaskOrGrade(
  line: TokenLine,
  numbers: Numbers,
  read: ReadFields,
  marks: Mark[],
  context: QuickEntryContext,
): ReadEntry {
  const { now } = context;
  const subjectId = read.subjectId ?? context.activeSubjectId;
  const isHomework = !read.taskKind && !read.gradeKind && marks.length === 0;
  const dates = isHomework ? dueDates(line, numbers.dates, now) : numbers.dates;
  const when = takeDay(line, dates, subjectId, context);
  const dated = { date: when?.day, dateTokenRange: when?.range };
  const dayDoubt = when?.isDoubtful ? 'unclear-day' : undefined;
  if (read.taskKind) {
    const isToday = !when && numbers.times.positions.size > 0;
    const date = isToday ? dayStartMs(now) : dated.date;
    return { kind: 'task', ...dated, date, doubt: dayDoubt };
  }

  const { times } = numbers;
  if (isHomework && !when && times.positions.size > 0 && !times.isDeadline) {
    return { kind: 'task', date: dayStartMs(now) };
  }

  // In a line with a future day, no number is a mark.
  const isAhead = isAfterToday(when?.nearest, now) || dates.some((date) => isDeadline(line, date));
  const mark = isAhead ? undefined : marks.at(0);
  const left = unconsumedPositions(line);
  // "Geschichte Wiederholung 2 gestern": homework is never due in the past.
  const isOver = when !== null && when.nearest < dayStartMs(now);
  const isClear = mark !== undefined && (isOver || isClearMark(line, read, mark));
  if (!read.gradeKind && !isClear) {
    return { ...dated, doubt: dayDoubt, ...readUnclear(line, numbers, read, mark, when, now) };
  }
  if (!mark) {
    const isUnclear = hasWrittenMark(line, numbers) || line.words.some(isCalledOff);
    const isDecimal = when?.range && isPerhapsDecimal(line, when.range, when.day, now);
    dropFillers(line);
    // A test that was written recently keeps its past date, and its mark is still missing.
    const date = when?.isProbablyPast ? when.nearest : when?.day;
    const doubtOfTest = when?.isOpen ? 'unclear-day' : dayDoubt;
    return {
      kind: 'grade',
      ...dated,
      date,
      doubt: isUnclear || isDecimal ? 'unclear' : doubtOfTest,
    };
  }

  // "Test 5 Gebote" may have no mark, "Test 2+ Brüche" has one.
  const isBeforeWord = left.includes(mark.end) && !isMarkFiller(line, mark.end);
  const isCount = isBeforeWord && !isClear;
  const isOfReport = line.words.some((word) => word.includes('zeugnis'));
  const doubtOfPast = when?.nearest === when?.day ? dayDoubt : undefined;
  const valueTokenRange = consume(line, { start: mark.start, end: mark.end });
  dropFillers(line);
  return {
    kind: 'grade',
    ...dated,
    date: when?.nearest,
    value: mark.value,
    tendency: mark.tendency,
    valueTokenRange,
    doubt: marks.length > 1 || isCount || isOfReport ? 'unclear' : doubtOfPast,
  };
}

/**
 * A line with a number that may be a mark, or with nothing but numbers: "Mappe 1", "Mathe 2,5". The
 * pupil decides in the editor for grades, unless a day ahead speaks against a mark.
 */
function readUnclear(
  line: TokenLine,
  numbers: Numbers,
  { subjectId }: ReadFields,
  mark: Mark | undefined,
  when: EntryDay | null,
  now: Date,
): Pick<ReadEntry, 'kind' | 'doubt' | 'value' | 'tendency' | 'valueTokenRange'> {
  const left = unconsumedPositions(line);
  if (mark && (subjectId || left.length <= 2)) {
    const { start, end, value, tendency } = mark;
    const valueTokenRange = consume(line, { start, end });
    return { kind: 'grade', value, tendency, valueTokenRange, doubt: 'unclear' };
  }
  const isDecimal =
    left.length === 0 && when?.range && isPerhapsDecimal(line, when.range, when.day, now);
  const saysNothing = left.length > 0 && left.every((index) => isEmptyWord(line, index));
  const isMark =
    isDecimal ||
    hasWrittenMark(line, numbers) ||
    (saysNothing && left.some((index) => BETWEEN_MARKS.test(line.tokens[index])));
  if (!isMark && !saysNothing && !when?.isProbablyPast) return { kind: 'task' };
  const isAhead = !isDecimal && isAfterToday(when?.nearest, now);
  return { kind: isMark && subjectId && !isAhead ? 'grade' : 'task', doubt: 'unclear' };
}

/** Whether a number in a line without a test is certainly a mark: "Bio 2", "Note 2", "Aufsatz 2+". */
function isClearMark(
  line: TokenLine,
  { subjectTokenRange }: ReadFields,
  { start, end, isSure }: Mark,
): boolean {
  const isLone = unconsumedPositions(line).every(
    (index) => (index >= start && index < end) || isMarkFiller(line, index),
  );
  // "Weitsprung 2 in Sport" and "Musik 2 fürs Singen", but not "Mathe 3 im Buch"
  const isInSubject = /^(?:in|im)$/.test(line.words[end]) && subjectTokenRange?.start === end;
  const isForWork =
    subjectTokenRange?.end === start &&
    /^(?:im|in|fuers?|beim?|auf|geschrieben|zurueck.*)$/.test(line.words[end]) &&
    !line.words.some((word) => isSchoolWord(withoutFullStop(word)));
  // "Sport 2 Weitsprung", but not "Musik 2 Lieder"
  const rest = line.words.slice(end);
  const isForOne =
    subjectTokenRange?.end === start &&
    rest.length === 1 &&
    /^[a-z]{4,}(?<!en|er|e|s|n)$/.test(rest[0]) &&
    !isSchoolWord(rest[0]);
  const isCalled = line.words[start - 1] === 'note' || line.words[end] === 'note';
  return isSure || isLone || isCalled || isInSubject || isForWork || isForOne;
}

/** "Prüfung 5.5" can have a Swiss mark or be on a day that is still far away. */
function isPerhapsDecimal(
  { words }: TokenLine,
  { start, end }: TokenRange,
  day: number,
  now: Date,
) {
  const isBare = end - start === 1 && /^[1-6]\.\d{1,2}$/.test(words[start]);
  return isBare && day > dayStartPlus(now, NEAR_DAYS);
}

/** Removes the fillers at both ends of the title: "hab die verhauen" becomes "verhauen". */
function dropFillers(line: TokenLine) {
  const isSpare = (index: number) => isMarkFiller(line, index) || isTestVerb(line.words[index]);
  const left = unconsumedPositions(line);
  const first = left.findIndex((index) => !isSpare(index));
  const last = left.findLastIndex((index) => !isSpare(index));
  const spare = first < 0 ? left : [...left.slice(0, first), ...left.slice(last + 1)];
  for (const start of spare) consume(line, { start, end: start + 1 });
}

function isMarkFiller({ words }: TokenLine, index: number): boolean {
  return MARK_FILLERS.has(words[index]) || !/[\p{L}\p{N}]/u.test(words[index]);
}

/** A number or a filler: a line of nothing else, such as "2-3" or "schreiben wir", says nothing. */
function isEmptyWord(line: TokenLine, index: number): boolean {
  const word = line.words[index];
  const isNumber = NUMBER.test(word) || SPOKEN_MARKS.includes(word);
  return isNumber || isMarkFiller(line, index) || isTestVerb(word);
}

/** Whether the line contains a word that is certainly a mark: "2+", "Mathe=2" or "Mathe2". */
function hasWrittenMark(line: TokenLine, { places }: Numbers): boolean {
  return unconsumedPositions(line).some(
    (index) => !places.has(index) && WRITTEN_MARK.test(line.words[index]),
  );
}

function titles(line: TokenLine, { kind, taskKind }: DraftFields) {
  const fallback = taskKind === 'termin' ? 'Termin' : '';
  const title = unconsumedText(line);
  const fullTitle = unconsumedText({ ...line, consumed: line.settled });
  return {
    title: title || (kind === 'absence' ? '' : fallback),
    titleForTask: fullTitle || fallback,
    titleForAbsence: kind === 'absence' ? title : fullTitle,
  };
}
