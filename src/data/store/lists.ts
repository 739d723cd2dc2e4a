import { type ActiveView, RECORD_TABLES, type RecordTableName } from '../recordTables.ts';
import type { SyncedRecord } from '../records.ts';
import type { RecordIds, RecordLists } from './changeRecords.ts';
import type { AppData } from './types.ts';

export function activeView(state: AppData): ActiveView {
  const schoolYear = state.schoolYears.find(({ id }) => id === state.activeSchoolYearId) ?? null;
  return { schoolYear, term: state.activeTerm };
}

/**
 * The lists of the state after records were written and removed. Each list keeps its own filter
 * and order; a list that nothing touches stays the same array.
 */
export function applyToLists(
  state: AppData,
  written: RecordLists,
  removed: RecordIds,
): Partial<AppData> {
  const view = activeView(state);
  const changed: Record<string, unknown> = {};
  const names = new Set([...Object.keys(written), ...Object.keys(removed)]) as Set<RecordTableName>;
  for (const name of names) {
    const records = (written[name] ?? []) as SyncedRecord[];
    const gone = new Set([...(removed[name] ?? []), ...records.map(({ id }) => id)]);
    for (const list of RECORD_TABLES[name].lists) {
      const current = state[list.name as keyof AppData] as SyncedRecord[];
      const shows = (list.shows ?? (() => true)) as (row: SyncedRecord, view: ActiveView) => boolean;
      const shown = records.filter((record) => shows(record, view));
      if (shown.length === 0 && !current.some(({ id }) => gone.has(id))) continue;
      changed[list.name] = mergeInto(current, shown, gone, list.compare as Compare | undefined);
    }
  }
  return changed as Partial<AppData>;
}

type Compare = (a: SyncedRecord, b: SyncedRecord) => number;

/** Replaces records in their place and appends new ones, then restores the list's order. */
function mergeInto(
  current: SyncedRecord[],
  shown: SyncedRecord[],
  gone: Set<string>,
  compare: Compare | undefined,
): SyncedRecord[] {
  const incoming = new Map(shown.map((record) => [record.id, record]));
  const merged: SyncedRecord[] = [];
  for (const record of current) {
    const replacement = incoming.get(record.id);
    incoming.delete(record.id);
    if (replacement) merged.push(replacement);
    else if (!gone.has(record.id)) merged.push(record);
  }
  merged.push(...incoming.values());
  return compare ? merged.sort(compare) : merged;
}
