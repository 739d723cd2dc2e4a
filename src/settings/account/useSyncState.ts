import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';

export type SyncState = AppData['liveSync'] | 'offline' | 'syncing' | 'waiting' | 'partial';

/** Combines several states, because device and account can differ even with a live channel. */
export function useSyncState(): SyncState {
  const isOnline = useIsOnline();
  return useAppStore(({ liveSync, syncStatus, hasRefusedRecords }) => {
    if (!isOnline) return 'offline';
    if (liveSync !== 'live') return liveSync;
    if (syncStatus === 'error') return 'waiting';
    if (syncStatus === 'syncing') return 'syncing';
    return hasRefusedRecords ? 'partial' : 'live';
  });
}
