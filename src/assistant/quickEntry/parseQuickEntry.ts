import { dayStartMs } from '#/data/base/dates.ts';
import type { AbsenceKind, GradingSystem, Subject } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { ABSENCE_STATUS_WORDS } from '../language/entryWords.ts';
import { isAppointmentAt, isCalledOff, isTestVerb, MARK_FILLERS } from '../language/todoWords.ts';
import {
  type DraftFields,
  type DraftOverrides,
  type DraftRanges,
  finalizeDraft,
  isAfterToday,
  type QuickEntryDraft,
  type TokenRange,
} from './draft.ts';
import { type LessonCalendar, takeAbsenceDates, takeDay } from './entryDates.ts';
import { isTodo } from './isTodo.ts';
import { findKindWords, type KindWords, namesForeignSubject } from './kindWords.ts';
import {
  findMarks,
  markSystem,
  type Numbers,
  parseMark,
  readNumbers,
  SPOKEN_MARKS,
  SPOKEN_SIGNS,
} from './lineNumbers.ts';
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

const NUMBER = /^[\d.,+\-–=]+$/;
const SURE_MARK = /^\d{1,2}[+-]$|^[a-z]+=\d|^[a-z]{3,}\d[+-]?$/;

/**
 * Reads a line such as "Mathe Ex 2+". The order of the steps decides what an ambiguous word means:
 * "fr" is Friday before it is French, and "Sportfest" an absence before it is Sport.
 */
export function parseQuickEntry(context: QuickEntryContext): QuickEntryDraft {
  const { subjects, now } = context;
  const line = tokenLine(context.text);
  const numbers = readNumbers(line, context);
  const words = findKindWords(line, numbers, context);
  const isTask = isTodo(line, words);
  const kind = takeKind(line, words, numbers, isTask);

  const { subject } = words;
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
    ? readAbsence(line, numbers, read.absenceKind, now)
    : readTaskOrGrade(line, numbers, read, isTask, context);
  const fields = { ...read, ...entry };
  return finalizeDraft(
    {
      ...fields,
      ...titles(line, fields),
      doubt: namesSeveralEntries(line, numbers, context) ? 'several-entries' : entry.doubt,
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
  if (isPlanned && (hasTime || isNamed)) return { taskKind: 'termin' };
  if (!absenceKind) return {};

  const absenceKindTokenRange = consume(line, absenceKind.range);
  const status = findWord(line, (word) => ABSENCE_STATUS_WORDS.get(word));
  return {
    absenceKind: absenceKind.value,
    absenceKindTokenRange,
    absenceStatus: status?.value ?? 'offen',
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
  now: Date,
): ReadEntry {
  const named = dates.length > 0 ? dates : periods;
  const fields = takeAbsenceDates(line, named, absenceKind, now);
  dropFillers(line);
  return { kind: 'absence', ...fields };
}

function readTaskOrGrade(
  line: TokenLine,
  numbers: Numbers,
  read: ReadFields,
  isTask: boolean,
  context: QuickEntryContext,
): ReadEntry {
  const { now, overrides } = context;
  const system = markSystem(overrides?.subjectId ?? read.subjectId, context);
  const subjectId = read.subjectId ?? context.activeSubjectId;
  const when = takeDay(line, numbers.dates, subjectId, context);
  const dated = { date: when?.day, dateTokenRange: when?.range };
  const dayDoubt = when?.isDoubtful ? 'unclear-day' : undefined;
  if (read.taskKind) {
    const isToday = !when && numbers.times.positions.size > 0;
    const date = isToday ? dayStartMs(now) : dated.date;
    return { kind: 'task', ...dated, date, doubt: dayDoubt };
  }

  const marks = isTask ? [] : findMarks(line, numbers, system);
  // In a line with a future day, no number is a mark.
  const hasMark = marks.length > 0 && !isAfterToday(when?.nearest, now);
  const left = unconsumedPositions(line);
  const isLoneMark =
    hasMark && left.every((index) => index === marks[0] || isMarkFiller(line, index));
  const isCalledMark =
    hasMark && [marks[0] - 1, marks[0] + 1].some((index) => line.words[index] === 'note');
  if (!read.gradeKind && !isLoneMark && !isCalledMark) {
    const isUnclear =
      when?.isProbablyPast || hasMark || saysNothing(line) || hasSureMark(line, numbers);
    return { kind: 'task', ...dated, doubt: isUnclear ? 'unclear' : dayDoubt };
  }
  if (!hasMark) {
    const isUnclear = hasSureMark(line, numbers) || line.words.some(isCalledOff);
    dropFillers(line);
    // A test that was written recently keeps its past date, and its mark is still missing.
    const date = when?.isProbablyPast ? when.nearest : when?.day;
    return { kind: 'grade', ...dated, date, doubt: isUnclear ? 'unclear' : dayDoubt };
  }

  const [mark] = marks;
  // "Test 5 Gebote" may have no mark, "Test 2+ Brüche" has one.
  const isBeforeWord = left.includes(mark + 1) && !isMarkFiller(line, mark + 1);
  const isCount = isBeforeWord && !SURE_MARK.test(line.words[mark]);
  const isOfReport = line.words.some((word) => word.includes('zeugnis'));
  const doubtOfPast = when?.nearest === when?.day ? dayDoubt : undefined;
  const end = SPOKEN_SIGNS.has(line.words[mark + 1]) ? mark + 2 : mark + 1;
  const valueTokenRange = consume(line, { start: mark, end });
  dropFillers(line);
  return {
    kind: 'grade',
    ...dated,
    date: when?.nearest,
    ...parseMark(line, mark, system),
    valueTokenRange,
    doubt: marks.length > 1 || isCount || isOfReport ? 'unclear' : doubtOfPast,
  };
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

/** Whether only numbers and fillers are left, as in "7", "2-3" or "schreiben wir". */
function saysNothing(line: TokenLine): boolean {
  const left = unconsumedPositions(line);
  const isNumber = (word: string) => NUMBER.test(word) || SPOKEN_MARKS.includes(word);
  const isEmptyWord = (index: number) =>
    isMarkFiller(line, index) || isTestVerb(line.words[index]) || isNumber(line.words[index]);
  return left.length > 0 && left.every(isEmptyWord);
}

/** Whether the line contains a word that is certainly a mark: "2+", "Mathe=2" or "Mathe2". */
function hasSureMark(line: TokenLine, { places }: Numbers): boolean {
  return unconsumedPositions(line).some(
    (index) => !places.has(index) && SURE_MARK.test(line.words[index]),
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
