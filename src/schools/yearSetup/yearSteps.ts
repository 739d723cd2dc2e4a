import { regionNeedsSubdivision } from '#/data/calendar/holidays.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import type { YearAnswers, YearChange } from './yearAnswers.ts';

/** The questions about a school year. */
export type YearStep =
  | 'region'
  | 'schoolType'
  | 'grade'
  | 'fachrichtung'
  | 'klasse'
  | 'grading'
  | 'subjectsHow'
  | 'subjects'
  | 'look';

/** What a wizard offers to the steps. */
export interface YearSetup {
  answers: YearAnswers;
  /** Takes one of the functions of `yearAnswers.ts`, or any other that changes answers. */
  change(change: YearChange): void;
  /** To the next step that applies, judged by the answers of that moment. */
  next(): void;
  /** The open screen of a step that has several, "choice" for its first one. */
  mode: string;
  setMode(mode: string): void;
  /** In the first setup, the settings do not know these before the end. */
  person: { name: string; birthDate: string };
  /** Asks for the school type, where the wizard has taken it as known. */
  askSchoolType?(): void;
}

/** Whether a step of a wizard has something to ask; its own steps always have. */
export function yearStepApplies(step: string, { schoolId, region, schoolType }: YearAnswers) {
  switch (step) {
    case 'region':
      return !schoolId || regionNeedsSubdivision(region);
    case 'fachrichtung':
      return isBeruflichSchoolType(schoolType);
    case 'klasse':
      return schoolId !== '';
    default:
      return true;
  }
}

/** The nearest step in that direction that applies, or null. */
export function stepBeside<Step>(
  steps: readonly Step[],
  step: Step,
  direction: 'forward' | 'back',
  applies: (step: Step) => boolean,
): Step | null {
  const place = steps.indexOf(step);
  return direction === 'forward'
    ? (steps.slice(place + 1).find(applies) ?? null)
    : (steps.slice(0, place).findLast(applies) ?? null);
}
