import Dexie, { type DBCorePutRequest, type DBCoreTable, type Table } from 'dexie';
import { now, timeAfter } from '../base/clock.ts';
import { sameContent } from '../base/sameContent.ts';
import { noteOwnWrite } from '../device/otherTabs.ts';
import type {
  Absence,
  CardTopic,
  Deck,
  DeckFolder,
  Flashcard,
  FocusSession,
  FriendTask,
  Grade,
  Holiday,
  Lesson,
  LessonChange,
  Photo,
  SchoolPeriod,
  SchoolYear,
  Subject,
  SubjectNote,
  SyncedRecord,
  SyncQueueEntry,
  Task,
  UndoEntry,
} from '../model/records.ts';
import {
  RECORD_TABLE_NAMES,
  type RecordTableName,
  type RecordTypes,
} from '../model/recordTables.ts';
import type { AppSettings } from '../model/settings.ts';
import { declareVersions } from './databaseUpgrades.ts';

/** Everything the pupil enters, on this device. */
export class LocalDatabase extends Dexie {
  declare subjects: Table<Subject, string>;
  declare grades: Table<Grade, string>;
  declare tasks: Table<Task, string>;
  declare lessons: Table<Lesson, string>;
  declare lessonChanges: Table<LessonChange, string>;
  declare absences: Table<Absence, string>;
  declare schoolYears: Table<SchoolYear, string>;
  declare schoolPeriods: Table<SchoolPeriod, string>;
  declare focusSessions: Table<FocusSession, string>;
  declare subjectNotes: Table<SubjectNote, string>;
  declare deckFolders: Table<DeckFolder, string>;
  declare decks: Table<Deck, string>;
  declare cardTopics: Table<CardTopic, string>;
  declare flashcards: Table<Flashcard, string>;
  declare photos: Table<Photo, string>;
  declare undoHistory: Table<UndoEntry, string>;
  /** Contains a single record, with the id "app". */
  declare settings: Table<AppSettings, string>;
  declare holidays: Table<Holiday, string>;
  declare friendTasks: Table<FriendTask, string>;
  declare syncQueue: Table<SyncQueueEntry, string>;

  constructor(name = 'merkheft') {
    super(name);
    declareVersions(this);
    registerUpdatedAtHooks(this);
    announceWrites(this);
  }
}

/** Records read or written at a time, so that the page can respond to taps in between. */
export const RECORDS_AT_A_TIME = 125;

/** Records that are stored with the `updatedAt` they have, for `putUnstamped`. */
const unstamped = new WeakSet<object>();

/** Sets `updatedAt` at every change of a record, unless the caller sets it. */
function registerUpdatedAtHooks(database: Dexie): void {
  database.use({
    stack: 'dbcore',
    name: 'updatedAt',
    create: (core) => ({
      ...core,
      table(name) {
        const table = core.table(name);
        return RECORD_TABLE_NAMES.includes(name as RecordTableName) ? withStamps(table) : table;
      },
    }),
  });
}

export const db = new LocalDatabase();

/**
 * Stores records, such as those of another device, without changing their `updatedAt`. A plain put
 * sets a new time if the stored record has the same `updatedAt` but other content. The record would
 * then count as changed on this device, and be sent to the other devices again.
 */
export async function putUnstamped<Name extends RecordTableName>(
  name: Name,
  records: RecordTypes[Name][],
): Promise<void> {
  const copies = records.map((record) => ({ ...record }));
  for (const copy of copies) unstamped.add(copy);
  await db.table(name).bulkPut(copies);
}

/** Whether there is no database on this device yet; false where the browser cannot tell. */
export async function isDatabaseMissing(): Promise<boolean> {
  try {
    const databases = await indexedDB.databases();
    return databases.every(({ name }) => name !== db.name);
  } catch {
    return false;
  }
}

/** Checks that the database works, and opens it again if not; returns false when that fails. */
export async function repairDatabase(): Promise<boolean> {
  try {
    await db.settings.get('app');
    return true;
  } catch {
    return reopenDatabase();
  }
}

async function reopenDatabase(): Promise<boolean> {
  try {
    db.close({ disableAutoOpen: false });
    await db.open();
    return true;
  } catch (error) {
    console.warn('Lokale Datenbank konnte nicht neu geöffnet werden:', error);
    return false;
  }
}

/** Notes writes for the other tabs, which load again when the pupil returns to them. */
function announceWrites(database: Dexie): void {
  database.use({
    stack: 'dbcore',
    name: 'otherTabs',
    create: (core) => ({
      ...core,
      table(name) {
        const table = core.table(name);
        if (name === 'syncQueue' || name === 'holidays') return table;
        return {
          ...table,
          mutate(request) {
            noteOwnWrite();
            return table.mutate(request);
          },
        };
      },
    }),
  });
}

function withStamps(table: DBCoreTable): DBCoreTable {
  return {
    ...table,
    mutate(request) {
      if (request.type === 'add') {
        return table.mutate({ ...request, values: request.values.map(withStamp) });
      }
      if (request.type !== 'put') return table.mutate(request);
      if (request.values.every((record) => unstamped.has(record))) {
        return table.mutate({ ...request, values: request.values.map(withStamp) });
      }

      const keys = request.values.map(({ id }) => id);
      return table
        .getMany({ trans: request.trans, keys, cache: 'immutable' })
        .then((stored: (SyncedRecord | undefined)[]) => {
          const values = request.values.map((record, index) =>
            stampedAfter(stored[index], record, request.changeSpec),
          );
          return table.mutate({ ...request, values });
        });
    },
  };
}

function withStamp(record: SyncedRecord): SyncedRecord {
  return record.updatedAt == null ? { ...record, updatedAt: now() } : record;
}

/** The record with the `updatedAt` that it gets when it replaces the stored version. */
function stampedAfter(
  stored: SyncedRecord | undefined,
  record: SyncedRecord,
  namedFields: DBCorePutRequest['changeSpec'],
): SyncedRecord {
  if (!stored?.updatedAt || record.updatedAt == null || unstamped.has(record)) {
    return withStamp(record);
  }
  const keepsStamp = namedFields
    ? 'updatedAt' in namedFields || Object.keys(namedFields).length === 0
    : record.updatedAt !== stored.updatedAt || sameContent(record, stored);
  if (keepsStamp) return record;

  return { ...record, updatedAt: timeAfter(stored.updatedAt) };
}
