import { type ReactNode, useCallback, useState } from 'react';
import { now } from '#/data/base/clock.ts';
import { newId } from '#/data/base/newId.ts';
import type { Term } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { CourseTransitionDialog } from './CourseTransitionDialog.tsx';
import { type TransitionRequest, transitionRequest } from './transitionRequest.ts';
import { wasTransitionPrompted } from './usePromptedTransitions.ts';

interface TermSwitchGuardProps {
  children: (requestTermSwitch: (term: Term) => Promise<void>) => ReactNode;
}

/**
 * Asks what becomes of the pupil's courses before the first switch into the second year of the
 * upper school. Offline, it switches at once and asks later.
 */
export function TermSwitchGuard({ children }: TermSwitchGuardProps) {
  const setActiveTerm = useAppStore((state) => state.setActiveTerm);
  const periodId = useAppStore((state) => state.activeSchoolPeriodId);
  const [pending, setPending] = useState<{ id: string; request: TransitionRequest } | null>(null);
  const { fromPeriodId, toPeriodId } = pending?.request ?? {};
  // After an offline switch, the new period is already active, but the question still has to come.
  const hasOpenedOtherYear = periodId !== fromPeriodId && periodId !== toPeriodId;
  if (pending && hasOpenedOtherYear) setPending(null);

  const requestTermSwitch = useCallback(
    async (term: Term) => {
      const request = transitionRequest(useAppStore.getState(), term, now());
      const asks = request !== null && !wasTransitionPrompted(request);
      setPending(asks ? { id: newId(), request } : null);
      if (!asks) await setActiveTerm(term);
    },
    [setActiveTerm],
  );

  async function complete(term: Term) {
    setPending(null);
    await setActiveTerm(term);
  }

  return (
    <>
      {children(requestTermSwitch)}
      {pending && (
        <CourseTransitionDialog
          key={pending.id}
          requestId={pending.id}
          request={pending.request}
          onClose={() => setPending(null)}
          onOffline={() => void setActiveTerm(pending.request.targetTerm)}
          onCompleted={() => complete(pending.request.targetTerm)}
        />
      )}
    </>
  );
}
