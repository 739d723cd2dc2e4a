import type Dexie from 'dexie';
import type { Transaction } from 'dexie';
import { RECORD_TABLE_NAMES, RECORD_TABLES } from './recordTables.ts';

interface SchemaVersion {
  /** Tables that are new or differ from the version before: the key, then the indexes. */
  tables?: Record<string, string>;
  upgrade?: (transaction: Transaction) => Promise<void>;
}

/** Every schema that devices may still hold, oldest first. What stands here never changes again. */
const OLDER_VERSIONS: SchemaVersion[] = [
  {
    tables: {
      subjects: 'id, name, system, category, createdAt',
      grades: 'id, subjectId, date, kind, isPending',
      tasks: 'id, subjectId, dueDate, done, kind, priority, createdAt',
      lessons: 'id, subjectId, weekday, start',
      settings: 'id',
    },
  },
  {},
  { tables: { photos: 'id, refId, refType, createdAt' } },
  { tables: { schoolYears: 'id, active, startDate, createdAt' } },
  {
    tables: {
      subjects: 'id, name, system, category, schoolYearId, createdAt',
      grades: 'id, subjectId, schoolYearId, date, kind, isPending',
      tasks: 'id, subjectId, schoolYearId, dueDate, done, kind, priority, createdAt',
      lessons: 'id, subjectId, schoolYearId, weekday, start',
    },
  },
  { tables: { holidays: 'id, cacheKey, startDate, endDate' } },
  { tables: { friendTasks: 'id, ownerUserId, dueDate, fetchedAt' } },
  { tables: { focusSessions: 'id, subjectId, gradeId, schoolYearId, startedAt' } },
  {
    tables: {
      decks: 'id, subjectId, schoolYearId, position, createdAt',
      cardTopics: 'id, deckId, position, createdAt',
      flashcards: 'id, deckId, topicId, box, schoolYearId, createdAt',
    },
  },
  {
    tables: {
      deckFolders: 'id, schoolYearId, position, createdAt',
      decks: 'id, subjectId, folderId, schoolYearId, position, createdAt',
    },
  },
  { tables: { syncQueue: 'key, queuedAt' } },
  {},
  {},
  {},
  {},
  { tables: { undoHistory: 'id, createdAt, entityType, entityId' } },
  {
    tables: {
      schoolYears: 'id, active, archived, cohort, startDate, createdAt',
      schoolPeriods: 'id, schoolYearId, kind, gradeLevel, cohort, updatedAt, createdAt',
      deckFolders: 'id, position, createdAt',
      decks: 'id, subjectId, folderId, position, createdAt',
      flashcards: 'id, deckId, topicId, box, createdAt',
    },
  },
  { tables: { absences: 'id, schoolYearId, startDate, status, createdAt' } },
  { tables: { subjectNotes: 'id, subjectId, createdAt' } },
];

/**
 * Declares the schema of today, version 20, and the way there from every older one. When a table
 * or index changes, today's schema joins the older versions above.
 */
export function declareVersions(database: Dexie): void {
  for (const [index, { tables = {}, upgrade }] of OLDER_VERSIONS.entries()) {
    const version = database.version(index + 1).stores(tables);
    if (upgrade) version.upgrade(upgrade);
  }
  database.version(OLDER_VERSIONS.length + 1).stores(currentTables());
}

function currentTables(): Record<string, string> {
  const records = RECORD_TABLE_NAMES.map((name) => [name, `id, ${RECORD_TABLES[name].indexes}`]);
  return {
    ...Object.fromEntries(records),
    settings: 'id',
    holidays: 'id, cacheKey, startDate, endDate',
    friendTasks: 'id, ownerUserId, dueDate, fetchedAt',
    syncQueue: 'key, queuedAt',
  };
}
