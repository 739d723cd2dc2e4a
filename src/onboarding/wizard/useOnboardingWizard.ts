import { useEffect, useEffectEvent, useState } from 'react';
import { now } from '#/data/base/clock.ts';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { isOnboardingRestarted } from '#/data/device/onboardingRestart.ts';
import type { Region } from '#/data/model/records.ts';
import { fetchHolidaysForYear } from '#/data/services/holidayService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { defaultSchoolYearStart, startYearOf } from '#/data/years/schoolYears.ts';
import type { YearSetup } from '#/schools/yearSetup/yearSteps.ts';
import { answersAfter, NO_ANSWERS, type OnboardingAnswers } from '../answers/answers.ts';
import { readOnboardingDraft, saveOnboardingDraft } from '../answers/onboardingDraft.ts';
import {
  goBack,
  goForward,
  openMode,
  openWizard,
  type WizardState,
  withAccount,
  withoutAccount,
} from '../answers/wizardState.ts';
import { useFinishOnboarding } from './useFinishOnboarding.ts';

/** What the frame offers to the steps. */
export interface Wizard extends YearSetup {
  answers: OnboardingAnswers;
  change(change: (answers: OnboardingAnswers) => OnboardingAnswers): void;

  /** The pupil came to sign in. */
  preferLogin: boolean;
  /** Signed in, and the account holds no planner yet. */
  accountReady(): void;
  skipAccount(): void;
  /** Before the sign-in leaves the page. */
  saveDraft(): void;

  finish: ReturnType<typeof useFinishOnboarding>;
}

interface WizardFrame extends Wizard {
  state: WizardState;
  back(): void;
}

export function useOnboardingWizard(preferLogin: boolean, onLeave: () => void): WizardFrame {
  const [state, setState] = useState(() => {
    const opened = openWizard(readOnboardingDraft(), firstAnswers());
    // A draft may be from before the summer.
    const startYear = startYearOf(defaultSchoolYearStart());
    return { ...opened, answers: { ...opened.answers, startYear } };
  });
  const isSignedIn = useAppStore((store) => store.authUser !== null);
  const { answers, step, resumeStep, isRestored } = state;

  useEffect(() => {
    // For a pupil who only looks at the account step, nothing is stored.
    if (isRestored || step !== 'account') saveOnboardingDraft(answers, resumeStep ?? step);
  }, [answers, step, resumeStep, isRestored]);

  function change(change: (answers: OnboardingAnswers) => OnboardingAnswers) {
    setState((current) => ({ ...current, answers: change(current.answers) }));
  }
  useStartYear(answers.region, (startYear) => change((current) => ({ ...current, startYear })));

  return {
    state,
    answers,
    mode: state.mode ?? 'choice',
    setMode: (mode) => setState((current) => openMode(current, mode === 'choice' ? null : mode)),
    change,
    person: answers,
    next: () => setState(goForward),
    back() {
      const earlier = goBack(state);
      // The account step would send the pupil forward again, so Back leads to the planner.
      const isWayOut = earlier?.step === 'account' && isSignedIn && isOnboardingRestarted();
      if (earlier && !isWayOut) setState(earlier);
      else onLeave();
    },
    preferLogin,
    accountReady: () => setState(withAccount),
    skipAccount: () => setState(withoutAccount),
    saveDraft: () => saveOnboardingDraft(answers, resumeStep ?? step),
    finish: useFinishOnboarding(answers),
  };
}

function firstAnswers(): OnboardingAnswers {
  const { settings } = useAppStore.getState();
  return settings && isOnboardingRestarted() ? answersAfter(settings) : NO_ANSWERS;
}

/** Reports the start of the school year that the setup means, where that depends on the holidays. */
function useStartYear(region: Region, onStartYear: (year: number) => void): void {
  const report = useEffectEvent(onStartYear);

  useEffect(() => {
    const today = new Date(now());
    const isJuneOrJuly = [5, 6].includes(today.getMonth());
    if (!isJuneOrJuly || !region.subdivision) return;
    return takeAnswer(fetchHolidaysForYear(region, today.getFullYear()), (holidays) =>
      report(startYearOf(defaultSchoolYearStart(now(), holidays))),
    );
  }, [region]);
}
