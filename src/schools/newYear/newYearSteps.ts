import { regionNeedsSubdivision } from '#/data/calendar/holidays.ts';
import { stepBeside, yearStepApplies } from '../yearSetup/yearSteps.ts';
import { type NewYearAnswers, withSchoolAsked } from './newYearAnswers.ts';

/** In the order in which the pupil meets them. */
const NEW_YEAR_STEPS = [
  'transition',
  'details',
  'school',
  'region',
  'schoolType',
  'grade',
  'fachrichtung',
  'klasse',
  'grading',
  'subjectsHow',
  'subjects',
  'look',
  'summary',
] as const;

export type NewYearStep = (typeof NEW_YEAR_STEPS)[number];

/** Where the pupil is in the wizard. */
interface WizardState {
  answers: NewYearAnswers;
  step: NewYearStep;
  /** The open screen of a step with several screens, of which "choice" is the first. */
  mode: string;
  direction: 'forward' | 'back';
}

/** The facts that decide, together with the answers, which steps there are. */
interface WizardPupil {
  hasLastYear: boolean;
  isSignedIn: boolean;
}

export function openWizard(answers: NewYearAnswers): WizardState {
  // For a pupil without a last year, `firstNewYearAnswers` has answered the first step.
  const isFirstStepAnswered = answers.transitionMode !== null;
  const step = isFirstStepAnswered ? 'details' : 'transition';
  return { answers, step, mode: 'choice', direction: 'forward' };
}

/** Shows the summary of proposed answers at once; null if the school or its branch is unknown. */
export function openProposal(proposed: NewYearAnswers, pupil: WizardPupil): WizardState | null {
  const isUnknown = (step: NewYearStep) => stepApplies(step, proposed, pupil);
  if (isUnknown('schoolType') || isUnknown('fachrichtung')) return null;
  return { answers: proposed, step: 'summary', mode: 'choice', direction: 'forward' };
}

export function stepsOf(answers: NewYearAnswers, pupil: WizardPupil): NewYearStep[] {
  return NEW_YEAR_STEPS.filter((step) => stepApplies(step, answers, pupil));
}

export function goForward(state: WizardState, pupil: WizardPupil): WizardState {
  return moved(state, 'forward', pupil) ?? state;
}

/** Null on the first screen. */
export function goBack(state: WizardState, pupil: WizardPupil): WizardState | null {
  return state.mode === 'choice' ? moved(state, 'back', pupil) : openMode(state, 'choice');
}

export function openMode(state: WizardState, mode: string): WizardState {
  return { ...state, mode, direction: mode === 'choice' ? 'back' : 'forward' };
}

export function openSchool(state: WizardState, pupil: WizardPupil): WizardState {
  const details: WizardState = {
    ...state,
    answers: withSchoolAsked(state.answers),
    step: 'details',
  };
  return { ...goForward(details, pupil), direction: 'back' };
}

function moved(state: WizardState, direction: WizardState['direction'], pupil: WizardPupil) {
  const applies = (step: NewYearStep) => stepApplies(step, state.answers, pupil);
  const step = stepBeside(NEW_YEAR_STEPS, state.step, direction, applies);
  return step && { ...state, step, mode: 'choice', direction };
}

function stepApplies(step: NewYearStep, answers: NewYearAnswers, pupil: WizardPupil): boolean {
  const { asksSchool, repeatVariant, fachrichtung } = answers;
  switch (step) {
    case 'transition':
      return pupil.hasLastYear;
    case 'school':
      return asksSchool && pupil.isSignedIn;
    case 'region':
      // Known from the step before, unless the chosen school has none.
      return regionNeedsSubdivision(answers.region);
    case 'schoolType':
      return asksSchool;
    case 'grade':
      return repeatVariant === null;
    case 'fachrichtung':
      return yearStepApplies(step, answers) && (asksSchool || fachrichtung === '');
    case 'klasse':
      return yearStepApplies(step, answers) && pupil.isSignedIn;
    case 'subjectsHow':
      // Without an account, subjects can only be chosen from the list.
      return pupil.isSignedIn;
    default:
      return yearStepApplies(step, answers);
  }
}
