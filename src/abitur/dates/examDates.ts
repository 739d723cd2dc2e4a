import { calendarDaysBetween, dayKeyToMs, isoLocal } from '#/data/base/dates.ts';
import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import type { Subject } from '#/data/model/records.ts';

export interface AbiturExamDate {
  subjectId: string;
  subjectName: string;
  color: string;
  /** Local noon of the exam day. */
  date: number;
}

export type AbiturExamHero =
  | { kind: 'naechste'; exam: AbiturExamDate; daysUntil: number }
  | { kind: 'geschafft' | 'keine-termine' | 'keine-faecher' };

interface AbiturExamOverview {
  hero: AbiturExamHero;
  /** The other exams with a date: the coming exams, then the past exams. */
  rest: AbiturExamDate[];
  /** Exam subjects without a date, in the order in which the pupil chose them. */
  ohneTermin: Subject[];
}

type AbiturHomeCard =
  { kind: 'frage' } | { kind: 'countdown'; exam: AbiturExamDate; daysUntil: number };

type StoredAbitur = Partial<AbiturSettings> | undefined;

/** Earliest first. The stored date of a former exam subject does not count. */
export function abiturExamDates(subjects: Subject[], abitur: StoredAbitur): AbiturExamDate[] {
  const { examSubjectIds = [], examDates = {} } = abitur ?? {};
  return examSubjectIds
    .flatMap((subjectId) => {
      const subject = subjects.find(({ id }) => id === subjectId);
      const date = examDates[subjectId];
      if (!subject || !Number.isFinite(date)) return [];
      return { subjectId, subjectName: subject.name, color: subject.color, date };
    })
    .sort((a, b) => a.date - b.date);
}

/** An exam that takes place today is still the next one. */
function nextAbiturExam(dates: AbiturExamDate[], now: number): AbiturExamDate | null {
  return dates.find((exam) => calendarDaysBetween(exam.date, now) >= 0) ?? null;
}

export function abiturExamOverview(
  subjects: Subject[],
  abitur: StoredAbitur,
  now: number,
): AbiturExamOverview {
  const dates = abiturExamDates(subjects, abitur);
  const examIds = abitur?.examSubjectIds ?? [];
  const ohneTermin = examIds
    .filter((id) => !dates.some(({ subjectId }) => subjectId === id))
    .flatMap((id) => subjects.find((subject) => subject.id === id) ?? []);
  if (dates.length === 0) {
    const kind = examIds.length === 0 ? 'keine-faecher' : 'keine-termine';
    return { hero: { kind }, rest: [], ohneTermin };
  }

  const exam = nextAbiturExam(dates, now);
  if (!exam) {
    const kind = ohneTermin.length > 0 ? 'keine-termine' : 'geschafft';
    return { hero: { kind }, rest: dates, ohneTermin };
  }

  const index = dates.indexOf(exam);
  return {
    hero: { kind: 'naechste', exam, daysUntil: calendarDaysBetween(exam.date, now) },
    rest: [...dates.slice(index + 1), ...dates.slice(0, index)],
    ohneTermin,
  };
}

/** What the home page shows in the last half-year: the countdown, or the question for the dates. */
export function abiturHomeCard(question: {
  subjects: Subject[];
  abitur: StoredAbitur;
  isOberstufe: boolean;
  derivedTerm: number;
  now: number;
}): AbiturHomeCard | null {
  const { subjects, abitur, isOberstufe, derivedTerm, now } = question;
  if (!isOberstufe || derivedTerm < 4) return null;

  const dates = abiturExamDates(subjects, abitur);
  if (dates.length === 0) return abitur?.examDatesPromptDismissed ? null : { kind: 'frage' };

  const exam = nextAbiturExam(dates, now);
  return exam && { kind: 'countdown', exam, daysUntil: calendarDaysBetween(exam.date, now) };
}

/** YYYY-MM-DD, or empty without a date. */
export function examDateInputValue(time: number | undefined): string {
  return time ? isoLocal(time) : '';
}

/** Local noon, which stays on its day when the pupil changes the time zone. */
export function examDateFromInput(dayKey: string): number | undefined {
  return dayKey ? new Date(dayKeyToMs(dayKey)).setHours(12) : undefined;
}
