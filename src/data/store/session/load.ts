import { sameContent } from '../../base/sameContent.ts';
import { db, isDatabaseMissing, putUnstamped } from '../../clients/database.ts';
import { isDemoModeStarted } from '../../demo/demoModeService.ts';
import { isAppUser } from '../../device/appUser.ts';
import type { Lesson, SchoolPeriod, Subject, Task, Term } from '../../model/records.ts';
import {
  type ActiveView,
  RECORD_TABLE_NAMES,
  type RecordTableName,
  type RecordTypes,
} from '../../model/recordTables.ts';
import type { AppSettings } from '../../model/settings.ts';
import {
  normalizeSchoolYearsOnLoad,
  settlePeriods,
  upperTermsOf,
} from '../../services/schoolYearService.ts';
import { queueCopyDeletions, queueWrites } from '../../sync/syncQueue.ts';
import { periodForTerm } from '../../years/schoolPeriods.ts';
import { pruneUndoHistory } from '../actions/undoActions.ts';
import { changeRecords } from '../core/changeRecords.ts';
import { hasAccount } from '../core/hasAccount.ts';
import {
  listsFromTables,
  noteShownChanges,
  type StoredChanges,
  settingsFields,
  shownSinceReading,
  withChanges,
} from '../core/lists.ts';
import type { AppData, GetState, SetState } from '../core/types.ts';
import { recentUndoEntries } from '../core/undo.ts';
import { duplicateTasks, isMisfiled, migratedSubject, repairedSettings } from './repairs.ts';
import { startSession } from './session.ts';

export interface LoadActions {
  /** Rebuilds the state from the local database; never fails, see `loadFailed`. */
  load(): Promise<void>;
}

/** Photos are too large for the memory. */
type ReadTableName = Exclude<RecordTableName, 'photos'>;
type ReadTables = { [Name in ReadTableName]: RecordTypes[Name][] };

/** The largest first: the page looks through its rows while the device reads the others. */
const READ_TABLES = [...new Set<RecordTableName>(['flashcards', ...RECORD_TABLE_NAMES])].filter(
  (name) => name !== 'photos',
);

export function createLoadActions(set: SetState, get: GetState): LoadActions {
  let running: Promise<void> | null = null;
  let following: Promise<void> | null = null;

  async function run(): Promise<void> {
    if (!get().loaded) void skipWaitOnNewDevice(set);
    try {
      await rebuildState(set, get);
      inBackground(pruneUndoHistory(set, get));
    } catch (error) {
      console.error('Failed to load store from database:', error);
      set({ loaded: true, loadFailed: true });
    }
    running = null;
    startSession(set, get);
  }

  return {
    load() {
      if (!running) {
        running = run();
        return running;
      }
      // The running one may have read before the change that is to be loaded now.
      following ??= running.then(() => {
        following = null;
        return get().load();
      });
      return following;
    },
  };
}

/** Where no database is, the empty state is true already, and nobody waits for its creation. */
async function skipWaitOnNewDevice(set: SetState): Promise<void> {
  if (!isAppUser() && (await isDatabaseMissing())) set({ loaded: true });
}

async function rebuildState(set: SetState, get: GetState): Promise<void> {
  noteShownChanges();
  try {
    const [stored, tables] = await Promise.all([db.settings.get('app'), readTables(get)]);
    tables.subjects = migrateSubjects(tables.subjects);
    // Last, so that the page gets its turn between looking through the tables and sorting them.
    const friendTasks = await db.friendTasks.toArray();
    tables.undoHistory = recentUndoEntries(tables.undoHistory);
    const settings = stored && (await repairSettings(stored, currentLessons(tables), set, get));
    const view = await findActiveView(tables, settings ?? null, get);

    set((state) => {
      const rebuilt = {
        ...state,
        loaded: true,
        loadFailed: false,
        activeSchoolYearId: view.schoolYear?.id ?? null,
        activeSchoolPeriodId: view.schoolPeriod?.id ?? null,
        activeTerm: view.term,
        presentTerm: view.presentTerm,
        friendTasks: sameContent(state.friendTasks, friendTasks) ? state.friendTasks : friendTasks,
        ...settingsFields(state, settings ?? null),
        ...listsFromTables(state, tables, view),
      };
      return withLaterChanges(rebuilt, shownSinceReading());
    });
  } finally {
    shownSinceReading();
  }
}

/** Each table is looked through when it arrives, and the page gets its turn in between. */
async function readTables(get: GetState): Promise<ReadTables> {
  const yearIds = readYearIds();
  const rows = await Promise.all(
    READ_TABLES.map((name) =>
      name === 'tasks' ? readTasks(yearIds, get) : readTable(name, yearIds),
    ),
  );
  inBackground(
    db.photos
      .where('id')
      .anyOf('app', ...(await yearIds))
      .delete(),
  );
  return Object.fromEntries(READ_TABLES.map((name, index) => [name, rows[index]])) as ReadTables;
}

async function readYearIds(): Promise<Set<string>> {
  const rows = await db.schoolYears.toArray();
  const years = rows.filter((row) => !isMisfiled('schoolYears', row, new Set()));
  return new Set(years.map(({ id }) => id));
}

/** Without the rows that are no records of their table, which are deleted. */
async function readTable(
  name: ReadTableName,
  yearIdsRead: Promise<Set<string>>,
): Promise<{ id: string }[]> {
  const reading: PromiseLike<{ id: string }[]> = db.table(name).toArray();
  const [rows, yearIds] = await Promise.all([reading, yearIdsRead]);
  const misfiled = rows.filter((row) => isMisfiled(name, row, yearIds));
  if (misfiled.length === 0) return rows;
  inBackground(db.table(name).bulkDelete(misfiled.map(({ id }) => id)));
  return rows.filter((row) => !misfiled.includes(row));
}

async function readTasks(yearIdsRead: Promise<Set<string>>, get: GetState): Promise<Task[]> {
  return removeDuplicates((await readTable('tasks', yearIdsRead)) as Task[], get);
}

function migrateSubjects(subjects: Subject[]): Subject[] {
  return subjects.map((subject) => {
    const migrated = migratedSubject(subject);
    if (migrated !== subject) inBackground(storeMigrated(subject, migrated));
    return migrated;
  });
}

/** A change that the pupil made meanwhile stays; the next load migrates that. */
async function storeMigrated(subject: Subject, migrated: Subject): Promise<void> {
  await db.transaction('rw', db.subjects, async () => {
    const stored = await db.subjects.get(subject.id);
    if (sameContent(stored, subject)) await putUnstamped('subjects', [migrated]);
  });
}

function removeDuplicates(tasks: Task[], get: GetState): Task[] {
  const duplicates = duplicateTasks(tasks);
  if (duplicates.length === 0) return tasks;
  inBackground(
    mergeStoredTasks(
      duplicates.flatMap(({ id, keptId }) => [id, keptId]),
      get,
    ),
  );
  const droppedIds = new Set(duplicates.map(({ id }) => id));
  return tasks.filter(({ id }) => !droppedIds.has(id));
}

/**
 * Deletes those that are duplicates still, in the account, too: else the next pull would bring them
 * back, also after the pupil has deleted the one that stays. Their photos go to that one.
 */
async function mergeStoredTasks(ids: string[], get: GetState): Promise<void> {
  await db.transaction('rw', db.tasks, db.photos, db.syncQueue, async () => {
    const tasks = await db.tasks.where('id').anyOf(ids).toArray();
    const duplicates = duplicateTasks(tasks);
    const droppedIds = new Set(duplicates.map(({ id }) => id));
    const photoIds = await db.photos
      .where('refId')
      .anyOf([...droppedIds])
      .primaryKeys();
    for (const { id, keptId } of duplicates) {
      await db.photos.where({ refId: id }).modify({ refId: keptId });
    }
    await db.tasks.bulkDelete([...droppedIds]);
    if (!hasAccount(get())) return;
    const photos = (await db.photos.bulkGet(photoIds)).filter((photo) => photo !== undefined);
    await queueWrites({ photos });
    await queueCopyDeletions(
      'tasks',
      tasks.filter(({ id }) => droppedIds.has(id)),
    );
  });
  await get().sendChanges();
}

/**
 * The lessons that the rotation must know the weeks of. Those of earlier years may name weeks that
 * are gone for good, and a look back must not put them into today's timetable.
 */
function currentLessons({ schoolYears, lessons }: ReadTables): Lesson[] {
  const activeYear = schoolYears.find(({ active }) => active);
  if (!activeYear) return lessons;
  if (schoolYears.some(({ startDate }) => startDate > activeYear.startDate)) return [];
  return lessons.filter(({ schoolYearId }) => schoolYearId === activeYear.id);
}

async function repairSettings(
  stored: AppSettings,
  lessons: Lesson[],
  set: SetState,
  get: GetState,
): Promise<AppSettings> {
  // While the demo runs, the session clears its records first and then the mark.
  const endsDemo = get().authUser !== null && !isDemoModeStarted();
  const repaired = repairedSettings(stored, lessons, endsDemo);
  const keys = ['system', 'weekRotation', 'demo', 'scheduleShareDefaultMigrated'] as const;
  if (keys.every((key) => sameContent(stored[key], repaired[key]))) return repaired;

  await changeRecords(set, get, [], async () => {
    const current = await db.settings.get('app');
    if (!current) return null;
    return {
      settings: repairedSettings(current, lessons, endsDemo),
      // The account may hold newer settings, which a mere repair must not replace.
      sendsSettings: current.onboarded && !current.scheduleShareDefaultMigrated,
      reactions: current.scheduleShareDefaultMigrated ? [] : ['republishSchedule'],
    };
  });
  return repaired;
}

interface LoadedView extends ActiveView {
  term: Term;
  /** Where the pupil is now, whatever is shown. */
  schoolPeriod: SchoolPeriod | null;
  presentTerm: Term;
}

/** Settles the school years with their periods, and finds what is active. */
async function findActiveView(
  tables: ReadTables,
  settings: AppSettings | null,
  get: GetState,
): Promise<LoadedView> {
  const { subjects, grades, tasks, lessons } = tables;
  const { schoolYears, activeSchoolYearId } = await normalizeSchoolYearsOnLoad(
    tables.schoolYears,
    subjects,
    grades,
    tasks,
    lessons,
    settings,
  );
  const periods = await settlePeriods(schoolYears, tables.schoolPeriods);
  tables.schoolYears = schoolYears;
  tables.schoolPeriods = periods;

  const { viewedSchoolYearId } = get();
  const presentYear = schoolYears.find(({ id }) => id === activeSchoolYearId) ?? null;
  const schoolYear = schoolYears.find(({ id }) => id === viewedSchoolYearId) ?? presentYear;
  const [shown, present] = await Promise.all([
    upperTermsOf(schoolYear, settings),
    upperTermsOf(presentYear, settings),
  ]);
  return {
    schoolYear,
    term: shown.shown,
    schoolPeriod: periodForTerm(presentYear, periods, present.present),
    presentTerm: present.present,
  };
}

/** What was stored and shown since the tables were read stays visible. */
function withLaterChanges<State extends AppData>(state: State, changes: StoredChanges[]): State {
  let later = state;
  for (const change of changes) later = { ...later, ...withChanges(later, change) };
  return later;
}

/** For repairs that the next load would do as well. */
function inBackground(work: PromiseLike<unknown>): void {
  work.then(undefined, (error) => console.warn('load repair error:', error));
}
