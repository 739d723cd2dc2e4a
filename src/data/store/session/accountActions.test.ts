import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { buildGrade, buildSubject, buildTask } from '#/testing/buildRecords.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { startWithYear, TEST_YEAR } from '#/testing/testStore.ts';
import { createIdentityToken } from '../../../../backend/local/tokens.ts';
import {
  startTestBackend,
  type TestBackend,
} from '../../../../backend/testing/startTestBackend.ts';
import { now } from '../../base/clock.ts';
import { db } from '../../clients/database.ts';
import { loadDemoData } from '../../demo/demoService.ts';
import { connectDeviceCleanup } from '../../device/deviceCleanup.ts';
import { forgetPlannerOwner } from '../../device/plannerOwner.ts';
import { noteUncheckedImport } from '../../device/uncheckedImport.ts';
import type { SyncedRecord } from '../../model/records.ts';
import { pullsEnded } from '../../sync/pull.ts';
import { useAppStore } from '../store.ts';

const account = vi.hoisted(() => ({ client: null as unknown }));

vi.mock('../../clients/backend.ts', async (original) => ({
  ...(await original()),
  isBackendConfigured: true,
  mayHaveSession: () => false,
  openBackend: async () => account.client,
}));

const EMAIL = 'mia@schule.example';
const PASSWORD = 'Geheim-123';
const store = useAppStore.getState;

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
  // The store listens to the one client for as long as the app runs.
  account.client = backend.newClient();
});
afterAll(async () => {
  store().stopAutoSync();
  await vi.waitFor(() => expect(store().syncStatus).not.toBe('syncing'), 20_000);
  await backend.close();
});

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  if (store().authUser) await store().signOut();
  await pullsEnded();
  await backend.reset();
  noteUncheckedImport(false);
  forgetPlannerOwner();
  await startWithYear();
});

afterEach(() => vi.unstubAllGlobals());

const cloudIds = async (table: string) =>
  (await backend.sql<{ id: string }>(`select id from ${table} order by id`)).map(({ id }) => id);

test('a new account gets what the device holds', async () => {
  await db.subjects.add(buildSubject({ id: 'maths' }));
  expect(await store().signUp(EMAIL, PASSWORD)).toBeNull();
  expect(await cloudIds('subjects')).toEqual(['maths']);
  expect(store()).toMatchObject({ authUser: { email: EMAIL }, syncStatus: 'idle' });
  expect(store().lastSyncedAt).not.toBeNull();
});

test('a weak password never reaches the backend', async () => {
  expect(await store().signUp(EMAIL, 'geheim')).toContain('Dem Passwort fehlt noch');
  expect(await backend.dev('requests')).toEqual([]);
});

test('an address that must be confirmed signs nobody in yet', async () => {
  await backend.dev('sign-up', { confirm: true });
  expect(await store().signUp(EMAIL, PASSWORD)).toContain('Bitte bestätige zuerst die E-Mail');
  expect(store().authUser).toBeNull();
});

test('the demo stays out of the account that is made in it', async () => {
  await db.delete({ disableAutoOpen: false });
  await loadDemoData({ asDemoMode: true });
  await store().load();
  await store().signUp(EMAIL, PASSWORD);
  expect(await cloudIds('subjects')).toEqual([]);
});

test('a failed upload is no success', async () => {
  await db.subjects.add(buildSubject());
  // The read of the pull succeeds, the writes after it fail.
  await backend.dev('answers', { target: 'tables/subjects', json: [] });
  await backend.dev('answers', { target: 'tables/subjects', times: 99, status: 500, json: {} });
  await store().signUp(EMAIL, PASSWORD);
  expect(store().syncStatus).not.toBe('idle');
  expect(store().lastSyncedAt).toBeNull();
});

test('the cloud is not replaced by a device that could not read it', async () => {
  const { id, client } = await backend.signUp(EMAIL);
  const data = buildSubject({ id: 'elsewhere' });
  await client.from('subjects').upsert({ id: data.id, user_id: id, data }).throwOnError();
  await backend.dev('answers', { target: 'tables/tasks', times: 99, status: 500, json: {} });
  await store().signIn(EMAIL, PASSWORD);
  await store().startAutoSync();
  await db.subjects.clear();

  expect(await store().replaceCloud()).toBe(false);
  expect(await cloudIds('subjects')).toEqual(['elsewhere']);
});

test('what changed while signed out arrives, also when the first pull fails', async () => {
  await store().signUp(EMAIL, PASSWORD);
  await expect.poll(() => store()).toMatchObject({ liveSync: 'live', syncStatus: 'idle' });
  await store().signOut();
  await db.subjects.add(buildSubject({ id: 'meanwhile' }));

  await backend.dev('answers', { target: 'tables/subjects', status: 500, json: {} });
  await store().signIn(EMAIL, PASSWORD);
  await expect.poll(() => cloudIds('subjects')).toEqual(['meanwhile']);
});

test('Google on Android: the half-made settings of a phone leave the account alone', async () => {
  const { id, client } = await backend.signUp(EMAIL);
  const data = { id: 'app', onboarded: true, name: 'Mia' };
  await client.from('user_settings').upsert({ user_id: id, data }).throwOnError();
  await store().setGradingConfig({ customKinds: [] });
  const signIn = async () => ({ idToken: createIdentityToken('google', EMAIL) });
  pretendNativeShell('android', { GoogleSignIn: { signIn } });

  await store().signInWithGoogle();
  expect(store().lastSyncedAt).not.toBeNull();
  expect(store().settings).toMatchObject(data);
  expect(await backend.sql('select data from user_settings')).toMatchObject([{ data }]);
});

test.each<[provider: 'Google' | 'Apple', 'android' | 'ios', failure: object, alerts: string[]]>([
  ['Google', 'android', { code: 'CANCELLED' }, []],
  ['Google', 'android', { message: 'Kaputt' }, ['Anmeldung über Google fehlgeschlagen: Kaputt']],
  ['Apple', 'ios', { code: '1001' }, []],
  ['Apple', 'ios', { code: '1000' }, [expect.stringContaining('über Apple fehlgeschlagen. Bitte')]],
])('%s on %s ends with %o', async (provider, platform, failure, alerts) => {
  const fail = () => Promise.reject(failure);
  const plugins = { GoogleSignIn: { signIn: fail }, AppleSignIn: { authorize: fail } };
  const alert = vi.fn();
  pretendNativeShell(platform, plugins);
  vi.stubGlobal('alert', alert);
  await store()[`signInWith${provider}`]();
  expect(alert.mock.calls.flat()).toEqual(alerts);
});

test('an old device takes what is newer in the account', async () => {
  const { id, client } = await backend.signUp(EMAIL);
  const data = buildTask({ id: 'task', title: 'Neu', updatedAt: 200 });
  await client.from('tasks').upsert({ id: 'task', user_id: id, data }).throwOnError();
  await db.tasks.add(buildTask({ id: 'task', title: 'Alt', updatedAt: 100 }));

  expect(await store().signIn(EMAIL, 'Falsch-123')).not.toBeNull();
  expect(await store().signIn(EMAIL, PASSWORD)).toBeNull();
  await Promise.all([store().startAutoSync(), store().startAutoSync()]);
  expect(store().tasks).toMatchObject([{ title: 'Neu' }]);
  const reads = await backend.dev<{ method: string }[]>('requests?target=tables/tasks');
  expect(reads.filter(({ method }) => method === 'GET')).toHaveLength(1);
});

test('after signing out the records stay on the device', async () => {
  await store().signUp(EMAIL, PASSWORD);
  await store().addTask({ title: 'Lesen', kind: 'todo', done: false, priority: 2 });
  await store().signOut();
  expect(store()).toMatchObject({ authUser: null, liveSync: 'off', tasks: [{ title: 'Lesen' }] });
});

test('signing out without a network and in again loses no deletion and no setting', async () => {
  await db.subjects.bulkAdd([buildSubject({ id: 'before' }), buildSubject({ id: 'after' })]);
  await store().setSettings({ onboarded: true, name: 'Mia' });
  await store().signUp(EMAIL, PASSWORD);
  await expect.poll(() => store()).toMatchObject({ liveSync: 'live', syncStatus: 'idle' });

  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('fetch failed')));
  await store().deleteSubject('before');
  await store().setSettings({ name: 'Mia M.' });
  await store().signOut();
  await store().deleteSubject('after');
  vi.unstubAllGlobals();
  // Another device sends its settings later.
  await backend.sql(`update user_settings set updated_at = now() + interval '1 minute',
    data = data || '{ "customHue": 200 }'`);

  await signInAndSettle();
  expect(await cloudIds('subjects')).toEqual([]);
  expect(store()).toMatchObject({ subjects: [], settings: { name: 'Mia M.', customHue: 200 } });
});

test('records of an earlier account stay on the device, are told of, and move once it lets go', async () => {
  await db.subjects.add(buildSubject({ id: 'maths' }));
  await store().signUp(EMAIL, PASSWORD);
  await expect.poll(() => store()).toMatchObject({ liveSync: 'live', syncStatus: 'idle' });
  await store().signOut();
  await db.subjects.add(buildSubject({ id: 'own' }));

  await store().signUp('ben@schule.example', PASSWORD);
  await expect.poll(() => store()).toMatchObject({ liveSync: 'live', syncStatus: 'idle' });
  expect(store().hasRefusedRecords).toBe(true);
  expect(store().subjects).toHaveLength(2);
  expect(await cloudIds('subjects')).toEqual(['maths', 'own']);

  await backend.sql(`delete from auth.users where email = '${EMAIL}'`);
  await pullsEnded();
  await store().syncNow();
  expect(store().hasRefusedRecords).toBe(false);
  expect(await cloudIds('subjects')).toEqual(['maths', 'own']);
});

/** Mia has signed out on this device, and Ben has a planner in his account. */
async function leaveDeviceToBen() {
  await db.subjects.add(buildSubject({ id: 'mias' }));
  await store().setSettings({ onboarded: true, name: 'Mia' });
  await backend.signUp(EMAIL);
  await signInAndSettle();
  await store().signOut();
  const { id, client, email } = await backend.signUp('ben@schule.example');
  const data = { id: 'app', onboarded: true, name: 'Ben' };
  await client.from('user_settings').upsert({ user_id: id, data }).throwOnError();
  return () => store().signIn(email, PASSWORD);
}

test.each([false, true])(
  'an account with its own planner waits for an answer; something is unsent: %s',
  async (hasUnsent) => {
    const signInBen = await leaveDeviceToBen();
    if (hasUnsent) await store().addGrade(buildGrade({ subjectId: 'mias' }));
    await signInBen();
    await store().syncNow();
    expect(store()).toMatchObject({
      authUser: null,
      accountQuestion: { kind: 'two-planners', hasUnsent },
    });
    expect(await cloudIds('grades')).toEqual([]);

    await store().signOut();
    expect(store()).toMatchObject({ accountQuestion: null, settings: { name: 'Mia' } });
    await signInAndSettle();
    expect(await cloudIds('grades')).toHaveLength(hasUnsent ? 1 : 0);
  },
);

test('an account that cannot be looked into is not taken for an empty one', async () => {
  const signInBen = await leaveDeviceToBen();
  await backend.dev('answers', { target: 'tables/user_settings', status: 500, json: {} });
  await signInBen();
  expect(store()).toMatchObject({ authUser: null, accountQuestion: { kind: 'unchecked' } });
  await store().checkAccountAgain();
  expect(store().accountQuestion?.kind).toBe('two-planners');
});

/** Mia has maths with a 4 in her account; this device has imported a subject of her friend's. */
async function importFriendsSubject() {
  const [friend, mia] = [await backend.signUp('ben@schule.example'), await backend.signUp(EMAIL)];
  const send = ({ id, client }: typeof mia, table: string, record: SyncedRecord) => {
    const data = { ...record, schoolYearId: TEST_YEAR.id };
    return client.from(table).upsert({ id: data.id, user_id: id, data }).throwOnError();
  };
  const subject = buildSubject({ id: 'friends', name: 'Latein' });
  const grade = buildGrade({ id: 'own', subjectId: 'maths', value: 4, updatedAt: 100 });
  await send(friend, 'subjects', subject);
  await send(mia, 'subjects', buildSubject({ id: 'maths' }));
  await send(mia, 'grades', grade);

  await db.subjects.add(subject);
  await db.grades.add(buildGrade({ subjectId: subject.id, value: 3 }));
  noteUncheckedImport(true);
  const sendFromLaptop = (table: string, data: SyncedRecord) => send(mia, table, data);
  return { subject, grade, sendFromLaptop };
}

async function signInAndSettle(): Promise<void> {
  await store().signIn(EMAIL, PASSWORD);
  await store().startAutoSync();
  await expect.poll(() => store()).toMatchObject({ liveSync: 'live', syncStatus: 'idle' });
  // The channel's own pull may be about to begin.
  await store().syncNow();
}

const cloudGrades = () =>
  backend.sql(`select s.data ->> 'name' as subject, g.data -> 'value' as value from grades g
    left join subjects s on s.id = g.data ->> 'subjectId' and s.user_id = g.user_id order by 2`);

test.each<[when: string, holdsOwn: boolean, failsFirst: boolean]>([
  ['at the sign-in', false, false],
  ['beside records of the account', true, false],
  ['after a first try that failed', false, true],
])(
  "a friend's records get new ids %s, and no other device loses work",
  async (_, holdsOwn, failsFirst) => {
    const { grade, sendFromLaptop } = await importFriendsSubject();
    if (holdsOwn) await db.subjects.add(buildSubject({ id: 'maths' }));
    if (failsFirst)
      await backend.dev('answers', { target: 'tables/subjects', status: 500, json: {} });
    await signInAndSettle();

    // The laptop has been without a network since before the import.
    await sendFromLaptop('grades', buildGrade({ ...grade, value: 1, updatedAt: 200 }));
    await sendFromLaptop('grades', buildGrade({ ...grade, id: 'new', value: 2, updatedAt: 200 }));
    await pullsEnded();
    await store().syncNow();

    expect(await cloudGrades()).toEqual([
      { subject: 'Mathematik', value: 1 },
      { subject: 'Mathematik', value: 2 },
      { subject: 'Latein', value: 3 },
    ]);
    expect(
      store()
        .grades.map(({ value }) => value)
        .sort(),
    ).toEqual([1, 2, 3]);
    expect(store()).toMatchObject({ hasRefusedRecords: false, subjects: { length: 2 } });
    expect(await backend.sql('select from sync_tombstones')).toEqual([]);
  },
);

test('a link that follows a new id does not undo a later change from elsewhere', async () => {
  const { sendFromLaptop } = await importFriendsSubject();
  const task = buildTask({ subjectId: 'friends', title: 'Alt', updatedAt: 100 });
  await db.tasks.add(task);
  await sendFromLaptop('tasks', buildTask({ ...task, title: 'Neu', updatedAt: 200 }));
  await signInAndSettle();
  expect(store().tasks).toMatchObject([{ title: 'Neu' }]);
});

test("a friend's file that is imported again makes no doubles", async () => {
  const { subject } = await importFriendsSubject();
  await signInAndSettle();
  await store().signOut();
  await startWithYear();
  await db.subjects.add(subject);
  noteUncheckedImport(true);
  await signInAndSettle();
  expect(store().subjects).toMatchObject([{ name: 'Latein' }, { name: 'Mathematik' }]);
});

test('an imported text that the backend cannot store does not keep the account away', async () => {
  await importFriendsSubject();
  await db.tasks.add(buildTask({ title: 'Null\0' }));
  await store().signIn(EMAIL, PASSWORD);
  await store().startAutoSync();
  expect(store().subjects).toMatchObject([{ name: 'Latein' }, { name: 'Mathematik' }]);
});

test('a backup brings back a year that the account has deleted', async () => {
  const { id, client } = await backend.signUp(EMAIL);
  const tombstone = { table_name: 'school_years', row_id: 'year', deleted_at: now() - 1000 };
  await client
    .from('sync_tombstones')
    .insert({ user_id: id, ...tombstone })
    .throwOnError();
  noteUncheckedImport(true);
  await signInAndSettle();
  expect(await cloudIds('school_years')).toEqual(['year']);
  expect(store().activeSchoolYearId).toBe('year');
});

test.each<[failing: string, table: string, isImport: boolean, left: string[]]>([
  ['the check of an import', 'subjects', true, ['year', 'maths', 'own']],
  ['the upload', 'user_settings', false, ['year', 'maths', 'own']],
  ['a deletion', 'sync_tombstones', false, ['year', 'maths']],
])('a replacement orphans nothing when %s fails', async (_failing, table, isImport, left) => {
  await db.subjects.add(buildSubject({ id: 'maths' }));
  await db.grades.add(buildGrade({ id: 'own', subjectId: 'maths' }));
  await store().setSettings({ onboarded: true });
  await backend.signUp(EMAIL);
  await signInAndSettle();
  await Promise.all([db.schoolYears.clear(), db.subjects.clear(), db.grades.clear()]);
  await db.subjects.add(buildSubject({ id: 'new', schoolYearId: 'other' }));
  noteUncheckedImport(isImport);
  const target = `tables/${table}`;
  if (table === 'sync_tombstones') await backend.dev('answers', { target, json: [] });
  await backend.dev('answers', { target, status: 500, json: {} });

  expect(await store().replaceCloud()).toBe(false);
  const held = await Promise.all(['school_years', 'subjects', 'grades'].map(cloudIds));
  expect(held.flat().filter((id) => id !== 'new')).toEqual(left);
});

test('a pull waits for the replacement that is under way', async () => {
  await db.subjects.add(buildSubject({ id: 'maths' }));
  await backend.signUp(EMAIL);
  await signInAndSettle();
  await db.subjects.clear();
  await backend.dev('answers', { target: 'tables/sync_tombstones', delayMs: 500 });

  const replacing = store().replaceCloud();
  await vi.waitUntil(() => store().syncStatus === 'syncing');
  await Promise.all([replacing, store().syncNow()]);
  expect(await cloudIds('subjects')).toEqual([]);
});

test('emptying the cloud keeps the device and signs out', async () => {
  await db.subjects.add(buildSubject());
  await store().signUp(EMAIL, PASSWORD);
  expect(await store().wipeCloud()).toMatchObject({ files: 0 });
  expect(await cloudIds('subjects')).toEqual([]);
  expect(await db.subjects.count()).toBe(1);
  expect(store().authUser).toBeNull();
});

test('after a wipe that fails halfway, the account is whole and live again', async () => {
  await db.subjects.add(buildSubject({ id: 'maths' }));
  await store().signUp(EMAIL, PASSWORD);
  await expect.poll(() => store()).toMatchObject({ liveSync: 'live', syncStatus: 'idle' });
  await backend.dev('answers', { target: 'tables/tasks', status: 500, json: {} });
  await backend.dev('answers', { target: 'tables/subjects', delayMs: 500 });

  expect(await store().wipeCloud()).toBeNull();
  await expect.poll(() => store()).toMatchObject({ liveSync: 'live', syncStatus: 'idle' });
  expect(await cloudIds('subjects')).toEqual(['maths']);
  expect(store().subjects).toHaveLength(1);
});

test('a deleted account leaves nothing, in the cloud or on the device', async () => {
  const [replace, endReminders] = [vi.fn(), vi.fn(async () => {})];
  await db.subjects.add(buildSubject());
  await store().signUp(EMAIL, PASSWORD);
  connectDeviceCleanup([endReminders]);
  vi.stubGlobal('location', Object.assign(new URL('http://localhost'), { replace }));

  expect(await store().deleteAccount()).toBeNull();
  expect(await backend.sql('select id from auth.users')).toEqual([]);
  expect(await indexedDB.databases()).toEqual([]);
  expect(localStorage).toHaveLength(0);
  expect(endReminders).toHaveBeenCalledOnce();
  expect(replace).toHaveBeenCalledWith('/');
});

test('an account that cannot be deleted leaves the device as it is', async () => {
  await db.subjects.add(buildSubject());
  await store().signUp(EMAIL, PASSWORD);
  await backend.dev('answers', { target: 'functions/delete-account', status: 500, json: {} });
  expect(await store().deleteAccount()).toContain('konnte nicht gelöscht werden');
  expect(store().authUser).not.toBeNull();
  expect(await db.subjects.count()).toBe(1);
  await expect.poll(() => store().liveSync).toBe('live');
});
