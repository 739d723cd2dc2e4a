import { lessonCount } from '../calendar/lessonCount.ts';
import { type BackendClient, recordTable } from '../clients/backend.ts';
import { db } from '../clients/database.ts';
import type { SchoolYear, Subject, SyncedRecord } from '../model/records.ts';
import { RECORD_TABLE_NAMES, RECORD_TABLES, type RecordTableName } from '../model/recordTables.ts';
import type { AppSettings } from '../model/settings.ts';
import { type CloudSettings, cloudRecords, readSettingsRow } from '../sync/cloudRead.ts';
import { localTableFor } from '../sync/cloudRows.ts';
import { heldChanges } from '../sync/heldChanges.ts';
import { SETTINGS_KEY } from '../sync/syncQueue.ts';

/** What a planner contains; "setup" means only the school year and subjects from its setup. */
export type Holding = 'nothing' | 'setup' | 'entries';

/** How many records a planner has. An account's grades and tasks are counted up to 1000 each. */
export interface PlannerCounts {
  subjects: number;
  grades: number;
  tasks: number;
}

export interface PlannerContents {
  holds: Holding;
  years: SchoolYear[];
  subjects: Subject[];
  counts: PlannerCounts;
}

export interface AccountPlanner extends PlannerContents {
  settings: CloudSettings | null;
}

/** The setup creates all of its records at once; nobody enters anything within the next second. */
const SETUP_MS = 1000;

/** Tables whose records count as entries, also the lessons of a timetable from the setup. */
const ENTRY_TABLES = RECORD_TABLE_NAMES.filter(
  (name) => RECORD_TABLES[name].cloud && !['schoolYears', 'subjects', 'undoHistory'].includes(name),
);

export async function devicePlanner(): Promise<PlannerContents> {
  const [years, subjects, settings, ...entries] = await Promise.all([
    db.schoolYears.toArray(),
    db.subjects.toArray(),
    db.settings.get('app'),
    ...ENTRY_TABLES.map((name) => db.table(name).count()),
  ]);
  return contentsOf(years, subjects, Boolean(settings?.onboarded), entries);
}

/** Counts what a school year has, without announced tests. */
export async function yearContents(
  schoolYearId: string,
): Promise<PlannerCounts & { lessons: number }> {
  const [subjects, grades, tasks, lessons] = await Promise.all([
    db.subjects.where({ schoolYearId }).count(),
    db.grades
      .where({ schoolYearId })
      .filter(({ isPending }) => !isPending)
      .count(),
    db.tasks.where({ schoolYearId }).count(),
    db.lessons.where({ schoolYearId }).toArray(),
  ]);
  return { subjects, grades, tasks, lessons: lessonCount(lessons) };
}

/** Reads what the account contains; throws when a request fails. */
export async function accountPlanner(
  backend: BackendClient,
  userId: string,
): Promise<AccountPlanner> {
  const read = async <T extends SyncedRecord>(table: string) =>
    [...(await cloudRecords(backend, table, userId)).values()] as T[];
  const [years, { data: settings, error }] = await Promise.all([
    read<SchoolYear>('school_years'),
    readSettingsRow(backend, userId),
  ]);
  if (error) throw error;
  const isOnboarded = Boolean(settings?.data.onboarded);
  if (years.length === 0 && !isOnboarded) {
    return (await waitingPlanner(userId)) ?? { ...contentsOf([], [], false, []), settings };
  }

  const countOwn = async (name: string) => {
    const rows = recordTable(backend, name).select('id').eq('user_id', userId);
    return (await rows.throwOnError()).data.length;
  };
  const memberships = backend.from('school_period_memberships').select('group_id');
  const [subjects, joined, ...entries] = await Promise.all([
    read<Subject>('subjects'),
    memberships.eq('user_id', userId).throwOnError(),
    ...ENTRY_TABLES.map((name) => countOwn(RECORD_TABLES[name].cloud ?? '')),
  ]);
  const contents = contentsOf(years, subjects, isOnboarded, entries);
  // Joined classes count as entries. Without entries, the account's school years are deleted when a
  // device with entries signs in, and the memberships with them.
  const holds = joined.data.length > 0 ? 'entries' : contents.holds;
  return { ...contents, holds, settings };
}

/** The planner of an emptied account, if all of it waits on this device. */
async function waitingPlanner(userId: string): Promise<AccountPlanner | null> {
  const changes = await heldChanges(userId);
  const recordsOf = (name: RecordTableName) =>
    changes.filter(({ table, op }) => localTableFor(table) === name && op === 'upsert');
  const years = recordsOf('schoolYears').map(({ data }) => data as SchoolYear);
  const settings = changes.find(({ key }) => key === SETTINGS_KEY)?.data as AppSettings | undefined;
  if (years.length === 0 || !settings?.onboarded) return null;

  const subjects = recordsOf('subjects').map(({ data }) => data as Subject);
  const entries = ENTRY_TABLES.map((name) => recordsOf(name).length);
  const updatedAt = new Date(settings.updatedAt ?? 0).toISOString();
  return {
    ...contentsOf(years, subjects, true, entries),
    holds: 'entries',
    settings: { data: settings, updated_at: updatedAt },
  };
}

function contentsOf(
  years: SchoolYear[],
  subjects: Subject[],
  isOnboarded: boolean,
  entryCounts: number[],
): PlannerContents {
  const countIn = (name: RecordTableName) => entryCounts[ENTRY_TABLES.indexOf(name)] ?? 0;
  const counts = { subjects: subjects.length, grades: countIn('grades'), tasks: countIn('tasks') };
  if (years.length === 0 && !isOnboarded) return { holds: 'nothing', years, subjects, counts };

  const setUpAt = Math.max(...years.map(({ createdAt }) => createdAt));
  const hasEntries =
    entryCounts.some((count) => count > 0) ||
    years.some(({ abitur }) => abitur) ||
    subjects.some(({ updatedAt = 0 }) => updatedAt > setUpAt + SETUP_MS);
  return { holds: hasEntries ? 'entries' : 'setup', years, subjects, counts };
}
