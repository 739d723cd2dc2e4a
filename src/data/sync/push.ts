import type { SyncedRecord, SyncQueueEntry } from '../records.ts';
import type { AppSettings } from '../settings.ts';

type Written = Record<string, SyncedRecord[] | undefined>;
type Removed = Record<string, string[] | undefined>;

/** What the cloud must learn of these changes, as entries of the queue. */
export function queueEntries(
  _written: Written,
  _removed: Removed,
  _settings?: AppSettings,
): SyncQueueEntry[] {
  return [];
}

export async function pushRows(
  _table: string,
  _records: SyncedRecord[],
  _userId: string,
): Promise<void> {}

export async function pushDeletes(_table: string, _ids: string[], _userId: string): Promise<void> {}

export async function pushSettings(_settings: AppSettings, _userId: string): Promise<void> {}
