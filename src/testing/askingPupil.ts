/*
 * Provides a fixed pupil, a fixed time and a short way to ask the assistant a question. `answerTo`
 * builds the query, places the given records in an otherwise nearly empty context and composes the
 * answer as of `NOW`, so results do not depend on the day of the test run.
 */
import type { AssistantContext } from '#/assistant/questions/answer.ts';
import { composeAnswer } from '#/assistant/questions/composeAnswers.ts';
import { type AssistantIntent, type AssistantQuery, queryOf } from '#/assistant/questions/query.ts';
import { noWeekResolver } from '#/data/calendar/dayTimeline.ts';
import { buildSubject } from './buildRecords.ts';
import { BAVARIAN_GRADING } from './gradingSettings.ts';

// A pupil for the tests of the assistant's rules.

/** A Wednesday. */
export const NOW = new Date(2026, 0, 14, 10);

export const maths = buildSubject({
  name: 'Mathematik',
  short: 'M',
  color: '#3B82F6',
  teacher: 'Frau Kern',
  room: '101',
});
export const german = buildSubject({ name: 'Deutsch', short: 'D' });
const english = buildSubject({ name: 'Englisch', short: 'E', color: '#10b981' });
export const biology = buildSubject({ name: 'Biologie', short: 'B' });
const choir = buildSubject({ name: 'Chor', short: 'C+', isCustom: true });
export const MY_SUBJECTS = [maths, german, choir, english, biology];

/** Local midnight of that day of January 2026. */
export function january(day: number): number {
  // Days outside the month roll over: 32 gives 1 February, and 0 gives 31 December 2025.
  return new Date(2026, 0, day).getTime();
}

/**
 * Grades and absences given for the context also serve as those of the whole year, unless the test
 * passes separate ones. The given fields are spread last, so they win over every default.
 */
export function buildContext(fields: Partial<AssistantContext> = {}): AssistantContext {
  return {
    subjects: MY_SUBJECTS,
    tasks: [],
    grades: [],
    allYearGrades: fields.grades ?? [],
    lessons: [],
    lessonChanges: [],
    holidays: [],
    resolveWeek: noWeekResolver,
    config: BAVARIAN_GRADING,
    digits: 2,
    shown: [],
    decks: [],
    flashcards: [],
    focusSessions: [],
    allFocusSessions: [],
    absences: [],
    allYearAbsences: fields.absences ?? [],
    entries: new Map(),
    undoHistory: [],
    ...fields,
  };
}

export function answerTo(
  intent: AssistantIntent,
  fields: Partial<AssistantQuery>,
  records?: Partial<AssistantContext>,
) {
  return composeAnswer(queryOf(intent, fields), buildContext(records), NOW);
}
