import { regionNeedsSubdivision } from '#/data/calendar/holidays.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import type { ChosenSchool, InvitedClass, YearAnswers, YearChange } from './yearAnswers.ts';

/** The questions about a school year. */
export type YearStep =
  | 'school'
  | 'region'
  | 'schoolType'
  | 'grade'
  | 'fachrichtung'
  | 'klasse'
  | 'grading'
  | 'subjectsHow'
  | 'subjects'
  | 'look';

/** What a wizard passes to its steps. */
export interface YearSetup {
  answers: YearAnswers;
  /** Takes one of the functions of `yearAnswers.ts`, or any other that changes answers. */
  change(change: YearChange): void;
  /** Goes to the next step that applies to the latest answers. */
  next(): void;
  /** The open screen of a step with several screens, of which "choice" is the first. */
  mode: string;
  setMode(mode: string): void;
  /** Not read from the settings, because the first setup stores both only at its end. */
  person: { name: string; birthDate: string };
  /** The pupil's school before this year. */
  formerSchool?: ChosenSchool | null;
  /** The class to which a link has invited the pupil. */
  invitedClass?: InvitedClass | null;
  /** In class 10 of a Realschule, asks whether it ends with the final exams. */
  asksFinalYear?: boolean;
  /** Only the second year of the upper school is repeated, so subjects keep results of the first. */
  keepsResults?: boolean;
  /** Goes to the questions for the school and its type; absent when they are steps anyway. */
  askSchool?(): void;
}

/** Whether these answers leave the step something to ask. Each wizard adds its own conditions. */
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
