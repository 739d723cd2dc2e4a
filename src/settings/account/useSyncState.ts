import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';

export type SyncState = AppData['liveSync'] | 'offline' | 'syncing' | 'waiting' | 'partial';

/** The state of the live channel or, while it is open, whether device and account still differ. */
export function useSyncState(): SyncState {
  const isOnline = useIsOnline();
  return useAppStore(({ liveSync, syncStatus, hasRefusedRecords, largeRecord }) => {
    if (!isOnline) return 'offline';
    if (liveSync !== 'live') return liveSync;
    if (syncStatus === 'error') return 'waiting';
    if (syncStatus === 'syncing') return 'syncing';
    return hasRefusedRecords || largeRecord ? 'partial' : 'live';
  });
}
