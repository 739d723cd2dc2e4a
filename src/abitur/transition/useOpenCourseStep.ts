import { useEffect, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { useAppStore } from '#/data/store/store.ts';
import { secondYearRequest, type TransitionRequest } from './transitionRequest.ts';
import { fetchCourseQuestions } from './transitionService.ts';
import { markTransitionPrompted, useWasTransitionPrompted } from './usePromptedTransitions.ts';

/** The step into the second year, as long as the pupil has courses to decide about. */
export function useOpenCourseStep(): TransitionRequest | null {
  const today = useToday();
  const request = useAppStore(
    useShallow((state) =>
      state.activeTerm >= 3 ? secondYearRequest(state, state.activeTerm, today) : null,
    ),
  );
  const wasPrompted = useWasTransitionPrompted(request);
  const [open, setOpen] = useState<TransitionRequest | null>(null);

  useEffect(() => {
    if (!request || wasPrompted) return;
    return takeAnswer(
      fetchCourseQuestions(request),
      (questions) => {
        if (questions) setOpen(request);
        else markTransitionPrompted(request);
      },
      // Tried again when the pupil next opens the home page, which uses this hook.
      (error) => console.warn('fetchCourseQuestions error:', error),
    );
  }, [request, wasPrompted]);

  return open === request && !wasPrompted ? open : null;
}
