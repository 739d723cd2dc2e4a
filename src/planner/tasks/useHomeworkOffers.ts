import { useMemo } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { type HomeworkOffer, homeworkOffers } from './homeworkOffers.ts';

/** `today` is local midnight. */
export function useHomeworkOffers(today: number): HomeworkOffer[] {
  const friendTasks = useAppStore((state) => state.friendTasks);
  const dismissedIds = useAppStore((state) => state.dismissedFriendTaskIds);
  const tasks = useAppStore((state) => state.tasks);
  const subjects = useAppStore((state) => state.subjects);
  return useMemo(
    () => homeworkOffers(friendTasks, dismissedIds, tasks, subjects, today),
    [friendTasks, dismissedIds, tasks, subjects, today],
  );
}
