import { useEffect, useState } from 'react';
import {
  type ClassJoinRequest,
  decideClassJoin,
  fetchClassJoinRequests,
  ignoreClassJoin,
} from '#/data/services/classRequestService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { HomeEventsColumn } from '../cards/HomeEventsColumn.tsx';
import { useEventActions } from './useEventActions.ts';
import { type HomeEventSources, useHomeEvents } from './useHomeEvents.ts';
import { useFriendRequests } from './useSocialSources.ts';

const NO_REQUESTS: ClassJoinRequest[] = [];

/** The column of events with its data and its actions. */
export function CurrentEvents(props: Pick<HomeEventSources, 'now' | 'holiday' | 'streak'>) {
  const friends = useFriendRequests();
  const classJoins = useClassJoinRequests();
  const events = useHomeEvents({
    ...props,
    friendRequests: friends.requests,
    classJoinRequests: classJoins.requests,
  });
  const actions = {
    ...useEventActions(),
    onAcceptFriend: friends.accept,
    onDeclineFriend: friends.decline,
    onDecideClassJoin: classJoins.decide,
  };
  return <HomeEventsColumn events={events} actions={actions} />;
}

/** Who asks to join the pupil's class; read again whenever the pupil returns to the window. */
function useClassJoinRequests() {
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
