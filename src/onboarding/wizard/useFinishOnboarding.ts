import { useRef } from 'react';
import { requestPersistentStorage } from '#/data/device/persistentStorage.ts';
import { react } from '#/data/store/core/reactions.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { isUpperSchool, type OnboardingAnswers } from '../answers/answers.ts';
import {
  finishFailureText,
  type OnboardingYearMemo,
  prepareOnboardingYear,
  storeOnboardingYear,
} from '../answers/onboardingYearService.ts';

/** Turns the answers into the planner. It goes on when the app opens before it has ended. */
export function useFinishOnboarding(answers: OnboardingAnswers) {
  const memo = useRef<OnboardingYearMemo | null>(null);

  async function finishOnboarding() {
    const state = useAppStore.getState();
    const year = await prepareOnboardingYear(answers, state, memo.current);
    memo.current = year;
    await storeOnboardingYear(year, state.authUser !== null);
    memo.current = null;
    void requestPersistentStorage();

    await state.load();
    react('republishSchedule');
    const isSecondYear = year.prepared.currentPeriod.kind === 'upper-13';
    if (isUpperSchool(answers)) await state.setActiveTerm(isSecondYear ? 3 : 1);
  }

  return useAction(async () => {
    try {
      await finishOnboarding();
    } catch (cause) {
      throw new Error(finishFailureText(cause), { cause });
    }
  });
}
