import { useRef, useState } from 'react';
import { sendNudge } from '../presence/presenceService.ts';

export type NudgeState = 'idle' | 'sending' | 'sent' | 'undelivered' | 'error';

export interface Nudges {
  stateOf(userId: string): NudgeState;
  /** Resolves to whether the nudge arrived. */
  nudge(userId: string, message?: string): Promise<boolean>;
}

const OUTCOME_SHOWN_MS = 2400;

/** Sends nudges and keeps each friend's outcome for a moment. */
export function useNudges(): Nudges {
  const [states, setStates] = useState<Record<string, NudgeState>>({});
  // The timers are not cleared in an effect's cleanup: React also runs that when the page is only
  // hidden, and the outcome would then stay forever.
  const timers = useRef(new Map<string, ReturnType<typeof setTimeout>>());

  async function nudge(userId: string, message?: string) {
    const show = (state: NudgeState) => setStates((others) => ({ ...others, [userId]: state }));
    clearTimeout(timers.current.get(userId));
    show('sending');
    const outcome = await sendNudge(userId, message).then(
      ({ delivered }) => (delivered > 0 ? 'sent' : 'undelivered'),
      () => 'error' as const,
    );
    show(outcome);
    timers.current.set(
      userId,
      setTimeout(() => show('idle'), OUTCOME_SHOWN_MS),
    );
    return outcome === 'sent';
  }

  return { stateOf: (userId) => states[userId] ?? 'idle', nudge };
}
