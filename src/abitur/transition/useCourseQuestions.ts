import { useEffect, useEffectEvent, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { backendFailureText, isConnectionFailure } from '#/data/clients/connectionFailure.ts';
import type { TransitionRequest } from './transitionRequest.ts';
import { type CourseQuestions, fetchCourseQuestions } from './transitionService.ts';
import { markTransitionPrompted } from './usePromptedTransitions.ts';

type Loading =
  | { state: 'loading' }
  | { state: 'offline' }
  | { state: 'failed'; error: string }
  | { state: 'loaded'; questions: CourseQuestions };

/** Loads the questions about the pupil's courses in the second year of the upper school. */
export function useCourseQuestions(
  request: TransitionRequest,
  onNothingToAsk: () => void,
  onOffline: () => void,
) {
  const [loading, setLoading] = useState<Loading>({ state: 'loading' });
  const passOn = useEffectEvent(() => {
    markTransitionPrompted(request);
    onNothingToAsk();
  });

  const waitForNetwork = useEffectEvent(() => {
    setLoading({ state: 'offline' });
    onOffline();
  });

  const isLoading = loading.state === 'loading';
  useEffect(() => {
    if (!isLoading) return;
    return takeAnswer(
      fetchCourseQuestions(request),
      (questions) => {
        if (questions) setLoading({ state: 'loaded', questions });
        else passOn();
      },
      (cause) => {
        const error = backendFailureText(cause, 'Der Kurswechsel konnte nicht geladen werden.');
        if (isConnectionFailure(error)) waitForNetwork();
        else setLoading({ state: 'failed', error });
      },
    );
  }, [request, isLoading]);

  const isOffline = loading.state === 'offline';
  useEffect(() => {
    if (!isOffline) return;
    const retry = () => setLoading({ state: 'loading' });
    addEventListener('online', retry);
    return () => removeEventListener('online', retry);
  }, [isOffline]);

  return { loading, retry: () => setLoading({ state: 'loading' }) };
}
