import { useEffect, useState } from 'react';
import {
  type ClassJoinRequest,
  decideClassJoin,
  fetchClassJoinRequests,
  ignoreClassJoin,
} from '#/data/services/classRequestService.ts';
import { useAppStore } from '#/data/store/store.ts';

const NO_REQUESTS: ClassJoinRequest[] = [];

/** Who asks to join the pupil's class; read again whenever the pupil returns to the window. */
export function useClassJoinRequests() {
  const classId = useAppStore((state) => state.myKlasseId);
  const [requests, setRequests] = useState(NO_REQUESTS);

  useEffect(() => {
    if (!classId) return;
    const listening = new AbortController();
    const load = () =>
      fetchClassJoinRequests(classId).then(
        (open) => listening.signal.aborted || setRequests(open),
        (error) => console.warn('fetchClassJoinRequests error:', error),
      );
    void load();
    addEventListener('focus', load, { signal: listening.signal });
    return () => {
      listening.abort();
      setRequests(NO_REQUESTS);
    };
  }, [classId]);

  /** A no only hides the request: a classmate may still say yes. */
  async function decide(requestId: string, approve: boolean): Promise<void> {
    await (approve ? decideClassJoin(requestId, true) : ignoreClassJoin(requestId));
    setRequests((open) => open.filter(({ id }) => id !== requestId));
  }

  return { requests, decide };
}
