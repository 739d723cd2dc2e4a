import { useEffect, useRef, useState } from 'react';
import { dayKeyToMs } from '#/data/base/dates.ts';
import { newId } from '#/data/base/newId.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { withSystem } from '../yearSetup/yearAnswers.ts';
import { groupsOf, yearContentOf } from '../yearSetup/yearInput.ts';
import { stepBeside } from '../yearSetup/yearSteps.ts';
import { readLastYear } from './lastYearService.ts';
import {
  firstNewYearAnswers,
  NEW_YEAR_STEPS,
  type NewYearAnswers,
  type NewYearStep,
  newYearStepApplies,
  type RepeatVariant,
  type TransitionMode,
  withProposedClass,
  withTransition,
} from './newYearAnswers.ts';
import { useOwnSchoolYear, useSchoolSituation } from './useSchoolSituation.ts';
import { useYearAvailability } from './useYearAvailability.ts';
import { useYearSaving, type YearRequest, type YearSavingOptions } from './useYearSaving.ts';
import { readYearDraft, writeYearDraft } from './yearDraft.ts';

interface WizardState {
  answers: NewYearAnswers;
  step: NewYearStep;
  /** The open screen of the step. */
  mode: string;
  direction: 'forward' | 'back';
}

/** What the frame offers to the steps, those of the year setup among them. */
export type YearWizard = ReturnType<typeof useYearWizard>;

export function useYearWizard(options: YearSavingOptions & { saving: boolean }) {
  // As it was on opening: the finish makes another year the active one.
  const [activeYear] = useState(useOwnSchoolYear());
  const [requestId] = useState(newId);
  const settings = useAppStore((store) => store.settings) ?? DEFAULT_SETTINGS;
  const { isSignedIn, schoolId, previousLetter } = useSchoolSituation();
  const { attempt, clearError, ...endings } = useYearSaving(options);

  const [state, setState] = useState<WizardState>(() => {
    const first = firstNewYearAnswers(activeYear, settings, (isSignedIn && schoolId) || '');
    const answers = { ...first, ...readYearDraft(activeYear?.id) };
    const step = answers.transitionMode ? 'details' : 'transition';
    return { answers, step, mode: 'choice', direction: 'forward' };
  });
  const answers = withProposedClass(state.answers, previousLetter);
  useEffect(() => writeYearDraft(activeYear?.id, state.answers), [activeYear, state.answers]);
  const { availability, availabilityLoading } = useYearAvailability(
    answers.region,
    answers.startYear,
    (startDate) =>
      change((current) => (current.isStartDateByHand ? current : { ...current, startDate })),
  );

  function change(change: (answers: NewYearAnswers) => NewYearAnswers) {
    setState((current) => ({ ...current, answers: change(current.answers) }));
  }

  function applies(step: NewYearStep, given: NewYearAnswers): boolean {
    if (step === 'transition') return activeYear !== undefined;
    // Without an account, subjects and lessons come from nowhere else.
    if (step === 'subjectsHow' && !isSignedIn) return false;
    return newYearStepApplies(step, given);
  }

  function moved(from: WizardState, direction: 'forward' | 'back'): WizardState {
    const step = stepBeside(NEW_YEAR_STEPS, from.step, direction, (other) =>
      applies(other, from.answers),
    );
    return { ...from, step: step ?? from.step, mode: 'choice', direction };
  }

  const choiceCount = useRef(0);
  async function takeAlong(mode: TransitionMode, variant: RepeatVariant | null) {
    const choice = ++choiceCount.current;
    if (!activeYear || mode === 'extra') return;
    try {
      const content = await readLastYear(activeYear.id, variant);
      if (choice !== choiceCount.current) return;
      // From the last year's grading system to the new one.
      change((current) => withSystem({ ...current, ...content }, current.system));
    } catch (error) {
      console.warn('Vorjahresdaten konnten nicht vorgeladen werden:', error);
    }
  }

  function request(): YearRequest {
    if (attempt) return attempt;
    const content = yearContentOf(answers);
    return {
      input: {
        ...content,
        requestId,
        name: answers.name.trim() || content.name,
        startDate: new Date(dayKeyToMs(answers.startDate)).setHours(12),
        releaseDate: availability.releaseDate,
        schoolId,
        sourceGrades: answers.sourceGrades,
      },
      groups: answers.schoolId ? groupsOf(answers) : undefined,
    };
  }

  const hasEarlierScreen = state.mode !== 'choice' || moved(state, 'back').step !== state.step;
  return {
    ...endings,
    saving: options.saving,
    putOff: options.onPutOff,
    activeYear,
    availability,
    availabilityLoading,
    request,
    step: state.step,
    direction: state.direction,
    steps: NEW_YEAR_STEPS.filter((step) => step !== 'transition' && applies(step, answers)),

    answers,
    change,
    mode: state.mode,
    setMode: (mode: string) =>
      setState({ ...state, mode, direction: mode === 'choice' ? 'back' : 'forward' }),
    person: { name: settings.name ?? '', birthDate: settings.birthDate ?? '' },
    next: () => setState((current) => moved(current, 'forward')),
    askSchoolType: answers.asksSchoolType
      ? undefined
      : () =>
          setState((current) => ({
            ...current,
            answers: { ...current.answers, asksSchoolType: true },
            step: 'schoolType',
            direction: 'back',
          })),
    /** Absent on the first screen, and once the backend may have the year. */
    back:
      hasEarlierScreen && !attempt
        ? () =>
            setState((current) =>
              current.mode === 'choice'
                ? moved(current, 'back')
                : { ...current, mode: 'choice', direction: 'back' },
            )
        : undefined,
    chooseMode(mode: TransitionMode, variant: RepeatVariant | null = null) {
      clearError();
      setState((current) => {
        const chosen = withTransition(current.answers, activeYear, mode, variant);
        return moved({ ...current, answers: chosen }, 'forward');
      });
      void takeAlong(mode, variant);
    },
  };
}
