import type { GetState, SetState } from './types.ts';

export interface SyncActions {
  startAutoSync(): Promise<void>;
  stopAutoSync(): void;
  /** Answers whether anything arrived. */
  pullFromCloud(wantsDelta?: boolean): Promise<boolean>;
}

export function createSyncActions(_set: SetState, _get: GetState): SyncActions {
  return {
    async startAutoSync() {},
    stopAutoSync() {},
    async pullFromCloud() {
      return false;
    },
  };
}
