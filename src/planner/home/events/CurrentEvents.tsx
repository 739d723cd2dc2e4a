import { useState } from 'react';
import { HomeEventsColumn } from '../cards/HomeEventsColumn.tsx';
import { useEventActions } from './useEventActions.ts';
import { type HomeEventSources, useHomeEvents } from './useHomeEvents.ts';
import { useClassJoinRequests, useFriendRequests } from './useSocialSources.ts';

export function CurrentEvents(props: Pick<HomeEventSources, 'now' | 'holiday' | 'streak'>) {
  const friends = useFriendRequests();
  const classJoins = useClassJoinRequests();
  const [showsAllHomework, setShowsAllHomework] = useState(false);
  const events = useHomeEvents({
    ...props,
    showsAllHomework,
    friendRequests: friends.requests,
    classJoinRequests: classJoins.requests,
  });
  const actions = {
    ...useEventActions(),
    onAcceptFriend: friends.accept,
    onDeclineFriend: friends.decline,
    onDecideClassJoin: classJoins.decide,
    onShowAllHomework: () => setShowsAllHomework(true),
  };
  return <HomeEventsColumn events={events} actions={actions} />;
}
