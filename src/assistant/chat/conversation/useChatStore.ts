import { useCallback } from 'react';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import { useWeekResolver } from '#/data/hooks/useWeekResolver.ts';
import { type AppState, useAppStore } from '#/data/store/store.ts';
import { useNotificationStatus } from '#/shell/hooks/useNotificationStatus.ts';
import { usePresenceStore } from '#/social/presence/usePresenceStore.ts';
import type { ChatData } from './answerService.ts';

/** The data from which the chat computes its answers, and the store's actions. */
export type ChatStore = ChatData & AppState;

/**
 * Returns a function that reads the store on request, so that the chat does not render at every
 * change.
 */
export function useChatStore(): () => ChatStore {
  const holidays = useRegionHolidays();
  const resolveWeek = useWeekResolver();
  const [notificationStatus] = useNotificationStatus();
  return useCallback(() => {
    const { presence, schedules } = usePresenceStore.getState();
    const ofDevice = { holidays, resolveWeek, notificationStatus };
    return { ...useAppStore.getState(), ...ofDevice, presence, schedules };
  }, [holidays, resolveWeek, notificationStatus]);
}
