import { now } from '../base/clock.ts';
import type { SyncedRecord } from '../model/records.ts';
import { RECORD_TABLE_NAMES, RECORD_TABLES, type RecordTableName } from '../model/recordTables.ts';

/** A row of a record table in the backend. */
export interface CloudRow {
  id: string;
  user_id: string;
  data: SyncedRecord;
  /** ISO time of sending; the record's own change time is in `data`. */
  updated_at: string;
}

const LOCAL_TABLES = new Map<string, RecordTableName>();
for (const name of RECORD_TABLE_NAMES) {
  const { cloud } = RECORD_TABLES[name];
  if (cloud) LOCAL_TABLES.set(cloud, name);
}

/** The backend tables that mirror local ones. */
export const SYNCED_TABLES = [...LOCAL_TABLES.keys()];

/** Decks belong to no school year: a `schoolYearId` that earlier versions stored is removed. */
const DECK_TABLES_WITHOUT_YEAR = ['deck_folders', 'decks', 'flashcards'];

export function localTableFor(table: string): RecordTableName | undefined {
  return LOCAL_TABLES.get(table);
}

export function buildCloudRow(
  table: string,
  id: string,
  userId: string,
  record: SyncedRecord,
): CloudRow {
  const data = stripDeckSchoolYear(table, record);
  return { id, user_id: userId, data, updated_at: new Date(now()).toISOString() };
}

export function hasDeckSchoolYear(table: string, record: object): boolean {
  return DECK_TABLES_WITHOUT_YEAR.includes(table) && Object.hasOwn(record, 'schoolYearId');
}

export function stripDeckSchoolYear<T extends object>(table: string, record: T): T {
  if (!hasDeckSchoolYear(table, record)) return record;
  const copy: T & { schoolYearId?: unknown } = { ...record };
  delete copy.schoolYearId;
  return copy;
}

/** Whether a photo's picture is stored only on this device. Such a photo is never synchronised. */
export function isDevicePhoto(record: unknown): boolean {
  const { localPath, isOnDeviceOnly } = (record ?? {}) as Record<string, unknown>;
  return isOnDeviceOnly === true || (typeof localPath === 'string' && localPath !== '');
}
