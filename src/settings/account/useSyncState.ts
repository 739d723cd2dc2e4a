import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';

export type SyncState = AppData['liveSync'] | 'offline' | 'syncing' | 'waiting' | 'partial';

/** A live channel alone does not mean that device and account agree. */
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
