import { useEffect, useEffectEvent, useState } from 'react';
import type { TransitionRequest } from './transitionRequest.ts';
import {
  type CourseQuestions,
  fetchCourseQuestions,
  markTransitionPrompted,
} from './transitionService.ts';

type Loading =
  | { state: 'loading' }
  | { state: 'failed'; error: string }
  | { state: 'loaded'; questions: CourseQuestions };

/** Calls `onNothingToAsk` in place of an answer. An answer that comes too late changes nothing. */
export function useCourseQuestions(request: TransitionRequest, onNothingToAsk: () => void) {
  const [loading, setLoading] = useState<Loading>({ state: 'loading' });
  const passOn = useEffectEvent(() => {
    markTransitionPrompted(request);
    onNothingToAsk();
  });

  const isLoading = loading.state === 'loading';
  useEffect(() => {
    if (!isLoading) return;
    let isCurrent = true;
    fetchCourseQuestions(request).then(
      (questions) => {
        if (!isCurrent) return;
        if (questions) setLoading({ state: 'loaded', questions });
        else passOn();
      },
      (cause: unknown) => {
        const error =
          cause instanceof Error ? cause.message : 'Der Kurswechsel konnte nicht geladen werden.';
        if (isCurrent) setLoading({ state: 'failed', error });
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [request, isLoading]);

  return { loading, retry: () => setLoading({ state: 'loading' }) };
}
