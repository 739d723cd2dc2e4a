import type { GradingSystem, Subject, Tendency } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { findSubjectByShort, findSubjectByWord } from '#/data/subjects/findSubject.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { isOrdinaryWord } from '#/data/subjects/subjectNicknames.ts';
import {
  ABSENCE_KIND_WORDS,
  ABSENCE_STATUS_WORDS,
  gradeKindFromToken,
} from '../language/entryWords.ts';
import {
  type DraftFields,
  type DraftRanges,
  finalizeDraft,
  isAfterToday,
  type QuickEntryDraft,
  type TokenRange,
} from './draft.ts';
import {
  type DraftDates,
  type LessonCalendar,
  resolveDate,
  takeAbsenceDates,
  takeDateOrLesson,
} from './entryDates.ts';
import {
  consume,
  findWord,
  type TokenLine,
  takeWord,
  textOutside,
  tokenLine,
  unconsumedText,
} from './tokenLine.ts';

export interface QuickEntryContext extends LessonCalendar {
  text: string;
  subjects: Subject[];
  system: GradingSystem;
  config: GradingConfig;
  now: Date;
  /** The subject of the running lesson, for a line that names none. */
  activeSubjectId?: string | null;
}

type ReadFields = Omit<DraftFields, 'kind'> & DraftRanges;

/**
 * Reads a line such as "Mathe Ex 2+". The order of the passes decides what a word means: "fr" is
 * Friday before it is French, and "Sportfest" is an absence before it is the subject Sport.
 */
export function parseQuickEntry(context: QuickEntryContext): QuickEntryDraft {
  const { subjects, now } = context;
  const line = tokenLine(context.text);

  const when = takeDateOrLesson(line, subjects, now);
  const byShort = takeWord(line, (word) =>
    isOrdinaryWord(word) ? null : findSubjectByShort(word, subjects),
  );
  const kinds = takeKindWords(line, context.config);
  const byName = byShort ? null : takeSubjectWord(line, subjects);
  const subject = byShort ?? byName?.subject;
  if (byName && !kinds.absenceKind && !kinds.taskKind) {
    kinds.gradeKind ??= gradeKindFromToken(byName.rest, context.config) ?? undefined;
  }
  const date =
    when && resolveDate(line, when, subject?.value.id ?? context.activeSubjectId, context);
  const dates: DraftDates = kinds.absenceKind
    ? takeAbsenceDates(line, date, now)
    : { date: date?.value, dateTokenRange: date?.range };

  const isAboutLesson = !subject && kinds.taskKind !== 'termin';
  const running = isAboutLesson
    ? subjects.find(({ id }) => id === context.activeSubjectId)
    : undefined;
  const read: ReadFields = {
    ...kinds,
    ...dates,
    subjectId: (subject?.value ?? running)?.id,
    subjectTokenRange: subject?.range,
  };
  const fields = { ...read, ...takeKindAndValue(line, read, context) };
  return finalizeDraft(
    { ...fields, ...titles(line, fields), subjectFromContext: Boolean(running) },
    now,
  );
}

/** A compound such as "Physiktest" names its subject and stays in the title. */
function takeSubjectWord(line: TokenLine, subjects: Subject[]) {
  const withoutShorts = subjects.map((subject) => ({ ...subject, short: '' }));
  const found =
    findWord(line, (word) => findSubjectByWord(word, withoutShorts)) ??
    // "In 2+" and "Ex In 2" are about Informatik, "Buch in die Tasche" is not.
    findWord(line, (word, index) => {
      const isName = index === 0 || /^\p{Lu}/u.test(line.tokens[index]);
      return isName ? findSubjectByWord(word, subjects) : null;
    });
  if (!found) return null;
  const { subject: value, rest } = found.value;
  const range = rest ? undefined : consume(line, found.range);
  return { subject: { value, range }, rest };
}

/** "Termin" counts only before the grade kind, and either of them rules out an absence. */
function takeKindWords(line: TokenLine, config: GradingConfig): ReadFields {
  let appointment: TokenRange | undefined;
  const gradeKind = takeWord(line, (word, index) => {
    if (word !== 'termin') return gradeKindFromToken(word, config);
    appointment = consume(line, { start: index, end: index + 1 });
    return null;
  });
  if (gradeKind || appointment) {
    return {
      gradeKind: gradeKind?.value,
      gradeKindTokenRange: gradeKind?.range,
      taskKind: appointment && 'termin',
      taskKindTokenRange: appointment,
    };
  }

  const absenceKind = takeWord(line, (word) => ABSENCE_KIND_WORDS.get(word));
  if (!absenceKind) return {};
  const status = takeWord(line, (word) => ABSENCE_STATUS_WORDS.get(word));
  return {
    absenceKind: absenceKind.value,
    absenceKindTokenRange: absenceKind.range,
    absenceStatus: status?.value ?? 'offen',
    absenceStatusTokenRange: status?.range,
  };
}

/** Only a grade has a value; in a task or an absence the number stays text. */
function takeKindAndValue(
  line: TokenLine,
  read: ReadFields,
  { system, now }: QuickEntryContext,
): DraftFields & DraftRanges {
  if (read.absenceKind) return { kind: 'absence' };
  if (read.taskKind) return { kind: 'task' };

  const mark = findWord(line, (word) => parseMark(word, system));
  const isLoneMark = mark !== null && line.consumed.size === line.words.length - 1;
  const isGrade = read.gradeKind !== undefined || (isLoneMark && !isAfterToday(read.date, now));
  if (!isGrade) return { kind: 'task' };
  if (!mark) return { kind: 'grade' };
  return { kind: 'grade', ...mark.value, valueTokenRange: consume(line, mark.range) };
}

/** Points have no tendency: their sign is accepted and dropped. */
function parseMark(
  word: string,
  system: GradingSystem,
): Pick<DraftFields, 'value' | 'tendency'> | null {
  const [isMark, digits, sign] = /^(\d{1,2})([+-])?$/.exec(word) ?? [];
  const { min, max, goodIsLow } = gradeScale(system);
  const value = Number(digits);
  if (!isMark || value < min || value > max) return null;
  return { value, tendency: goodIsLow ? (sign as Tendency | undefined) : undefined };
}

function titles(line: TokenLine, fields: DraftFields & DraftRanges) {
  const fallback = fields.taskKind === 'termin' ? 'Termin' : '';
  const neverInTitle = [
    fields.subjectTokenRange,
    fields.dateTokenRange,
    fields.endDateTokenRange,
    fields.taskKindTokenRange,
    fields.absenceStatusTokenRange,
  ];
  const titleForAbsence = textOutside(line, [...neverInTitle, fields.absenceKindTokenRange]);
  return {
    title: fields.kind === 'absence' ? titleForAbsence : unconsumedText(line) || fallback,
    titleForTask: textOutside(line, neverInTitle) || fallback,
    titleForAbsence,
  };
}
