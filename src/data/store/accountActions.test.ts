import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { buildSubject, buildTask } from '#/testing/buildRecords.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { startTestBackend, type TestBackend } from '../../../backend/testing/startTestBackend.ts';
import { db } from '../database.ts';
import { loadDemoData } from '../demoService.ts';
import { useAppStore } from './store.ts';

const account = vi.hoisted(() => ({ client: null as unknown }));

vi.mock('../backend.ts', () => ({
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
}, 60_000);
afterAll(async () => {
  store().stopAutoSync();
  await vi.waitFor(() => expect(store().syncStatus).not.toBe('syncing'));
  await backend.close();
});

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  if (store().authUser) await store().signOut();
  await backend.reset();
  await startWithYear();
});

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
  await loadDemoData({ asDemoMode: true });
  await store().load();
  await store().signUp(EMAIL, PASSWORD);
  expect(await cloudIds('subjects')).toEqual([]);
});

test('a failed upload is no success', async () => {
  await db.subjects.add(buildSubject());
  await backend.dev('answers', { target: 'tables/subjects', times: 9, status: 500, json: {} });
  await store().signUp(EMAIL, PASSWORD);
  expect(store()).toMatchObject({ syncStatus: 'error', lastSyncedAt: null });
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

test('emptying the cloud keeps the device and signs out', async () => {
  await db.subjects.add(buildSubject());
  await store().signUp(EMAIL, PASSWORD);
  expect(await store().wipeCloud()).toMatchObject({ files: 0 });
  expect(await cloudIds('subjects')).toEqual([]);
  expect(await db.subjects.count()).toBe(1);
  expect(store().authUser).toBeNull();
});

test('an account that cannot be deleted leaves the device as it is', async () => {
  await db.subjects.add(buildSubject());
  await store().signUp(EMAIL, PASSWORD);
  await backend.dev('answers', { target: 'functions/delete-account', status: 500, json: {} });
  expect(await store().deleteAccount()).toContain('konnte nicht gelöscht werden');
  expect(store().authUser).not.toBeNull();
  expect(await db.subjects.count()).toBe(1);
});
