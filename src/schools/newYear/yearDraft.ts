import { sessionStore } from '#/data/device/deviceStorage.ts';
import type { NewYearAnswers } from './newYearAnswers.ts';

// The answers outlast a reload and nothing else: closing the wizard drops them.

const YEAR_DRAFT_KEY = 'merkheft:new_year_answers';

/** Empty without answers that were given after this school year. */
export function readYearDraft(activeYearId = ''): Partial<NewYearAnswers> {
  const stored: { activeYearId?: string; answers?: NewYearAnswers } = Object(
    sessionStore.readStoredJson(YEAR_DRAFT_KEY),
  );
  return stored.activeYearId === activeYearId ? { ...stored.answers } : {};
}

export function writeYearDraft(activeYearId = '', answers: NewYearAnswers): void {
  // The content of a repeated year is read from the database when the pupil chooses that again.
  const kept =
    answers.repeatVariant === 'q2-only'
      ? { ...answers, transitionMode: null, subjects: [], lessons: [], sourceGrades: [] }
      : answers;
  sessionStore.writeStoredJson(YEAR_DRAFT_KEY, { activeYearId, answers: kept });
}

export function clearYearDraft(): void {
  sessionStore.removeStored(YEAR_DRAFT_KEY);
}
