import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import {
  GRANTED_CODE,
  type ImitatedTask,
  imitatedTask,
  startImitatedGoogle,
} from '../../testing/imitatedGoogle.ts';
import {
  startTestBackend,
  type TestBackend,
  type TestUser,
} from '../../testing/startTestBackend.ts';
import { GRANT_ENDED } from './googleApi.ts';

const APP = 'http://localhost:5173';
const MARCH_9 = Date.parse('2027-03-09T00:00:00+01:00');

let google: Awaited<ReturnType<typeof startImitatedGoogle>>;
let backend: TestBackend;
let ada: TestUser;

beforeAll(async () => {
  google = await startImitatedGoogle();
  backend = await startTestBackend({ googleSettings: google.settings });
});
beforeEach(async () => {
  google.reset();
  await backend.reset();
  ada = await backend.signUp('ada@example.de');
});
afterAll(async () => {
  google.close();
  await backend.close();
});

async function startGrant(origin = APP): Promise<string> {
  const state = { token: crypto.randomUUID(), user_id: ada.id, origin };
  await ada.client.from('google_tasks_oauth_state').insert(state).throwOnError();
  return state.token;
}

async function returnFromGoogle(state: string, answer = `code=${GRANTED_CODE}`) {
  const url = `${backend.url}/functions/v1/google-tasks-oauth-callback?state=${state}&${answer}`;
  const { status, headers } = await fetch(url, { redirect: 'manual' });
  return headers.get('location') ?? status;
}

/** What the app does with the address to which the pupil is redirected. */
async function finish(address: string | number, pupil = ada) {
  const query = new URL(String(address)).searchParams;
  const body = { state: query.get('google_tasks_state'), code: query.get('google_tasks_code') };
  const name = 'google-tasks-oauth-callback';
  const { data, error } = await pupil.client.functions.invoke(name, { body });
  return data ?? error.context.json();
}

async function sync() {
  const { data, error } = await ada.client.functions.invoke('google-tasks-sync', { body: {} });
  return data ?? error.context.json();
}

async function writeTask(id: string, fields: object = {}) {
  const data = { id, title: id, kind: 'hausaufgabe', done: false, updatedAt: 1, ...fields };
  await ada.client.from('tasks').upsert({ id, user_id: ada.id, data }).throwOnError();
}

async function appTasks() {
  const { data } = await ada.client.from('tasks').select('data').order('id').throwOnError();
  return data.map((row) => row.data);
}

const twins = () => google.account.lists[0].tasks.filter(({ deleted }) => !deleted);
const titles = (tasks: { title: string }[]) => tasks.map(({ title }) => title).sort();

function changeTwin(title: string, fields: Partial<ImitatedTask>) {
  const twin = twins().find((one) => one.title === title) as ImitatedTask;
  Object.assign(twin, { updated: new Date().toISOString() }, fields);
}

async function connectWith(...ids: string[]) {
  for (const id of ids) await writeTask(id);
  await finish(await returnFromGoogle(await startGrant()));
  expect(await sync()).toEqual({ connected: true });
}

test('a consent can be used once, and the pupil cannot read the tokens', async () => {
  const state = await startGrant();
  const address = await returnFromGoogle(state);
  expect(address).toBe(
    `${APP}/einstellungen?section=integrations&google_tasks_state=${state}&google_tasks_code=${GRANTED_CODE}`,
  );
  expect(await sync()).toEqual({ connected: false });
  expect(await finish(address)).toEqual({ connected: true });
  expect(await sync()).toEqual({ connected: true });
  expect(await finish(address)).toEqual({ error: expect.stringContaining('gilt nicht mehr') });
  expect(await returnFromGoogle(state)).toBe(400);
  const { error } = await ada.client.from('google_tasks_connections').select('refresh_token');
  expect(error?.code).toBe('42501');
});

test('whoever agrees to a connection that another pupil has started connects neither account', async () => {
  const ben = await backend.signUp('ben@example.de');
  const address = await returnFromGoogle(await startGrant());
  const signedOut = { ...ben, client: backend.newClient() };
  expect(await finish(address, signedOut)).toEqual({ error: 'Nicht angemeldet.' });
  expect(await finish(address, ben)).toEqual({ error: expect.stringContaining('anderen Konto') });
  expect(await finish(address)).toEqual({ error: expect.stringContaining('gilt nicht mehr') });
  expect(await backend.sql('select user_id from google_tasks_connections')).toEqual([]);
});

test.each([
  ['example.pultino.app://google-tasks', 'example.pultino.app://google-tasks?section=integrations'],
  ['https://evil.example', '400'],
  ['http://localhost.evil.example', '400'],
  ['http://localhost:1@evil.example', '400'],
])('for the origin %s, the callback returns %s', async (origin, answer) => {
  expect(String(await returnFromGoogle(await startGrant(origin))).split('&')[0]).toBe(answer);
});

test('an expired state, a refused consent and a wrong code do not connect the account', async () => {
  const old = await startGrant();
  await backend.sql(`update google_tasks_oauth_state set created_at = now() - interval '11 min'`);
  expect(await returnFromGoogle(old)).toBe(400);
  const refused = await returnFromGoogle(await startGrant(), 'error=access_denied');
  expect(refused).toContain('google_tasks=error');
  const wrong = await returnFromGoogle(await startGrant(), 'code=wrong');
  expect(await finish(wrong)).toEqual({ error: expect.stringContaining('gilt nicht mehr') });
  expect(await sync()).toEqual({ connected: false });
});

test('tasks with a title are copied both ways with their due day, and a second run writes nothing', async () => {
  await writeTask('Vokabeln', { description: 'S. 88', dueDate: MARCH_9 });
  await connectWith();
  expect(twins()).toMatchObject([{ notes: 'S. 88', due: '2027-03-09T00:00:00.000Z' }]);

  const { tasks } = google.account.lists[0];
  tasks.push(imitatedTask({ title: 'Plakat', due: '2027-06-01T00:00:00.000Z' }), imitatedTask({}));
  await sync();
  const synced = await appTasks();
  expect(titles(synced)).toEqual(['Plakat', 'Vokabeln']);
  expect(synced.map(({ dueDate }) => dueDate)).toContain(Date.parse('2027-06-01T00:00:00+02:00'));

  google.account.intercept = async ({ method }) =>
    method === 'GET' ? undefined : Response.json({}, { status: 500 });
  expect(await sync()).toEqual({ connected: true });
  expect(await appTasks()).toEqual(synced);
});

test('a text from Google stays shared only if it is plainly for everybody', async () => {
  await connectWith();
  const adult = { user_id: ada.id, data: { birthDate: '2000-01-01' } };
  await ada.client.from('user_settings').upsert(adult).throwOnError();
  for (const id of ['a', 'b']) {
    const [title, kind] = [`S. 1${id}`, 'hausaufgabe'];
    await writeTask(id, { title, shared: true });
    const copy = { id, owner_user_id: ada.id, title, kind, created_at: Date.now() };
    await ada.client.from('shared_tasks').insert(copy).throwOnError();
  }
  await sync();
  changeTwin('S. 1a', { notes: 'ich kann nicht mehr' });
  changeTwin('S. 1b', { notes: 'Vokabeln' });
  await sync();
  expect(await appTasks()).toMatchObject([{ shared: false }, { shared: true }]);
  expect(await backend.sql('select id from shared_tasks')).toEqual([{ id: 'b' }]);
});

test('changes of both sides are merged; if both changed a field, the task changed last wins', async () => {
  await connectWith('a', 'b');
  await writeTask('a', { title: 'a, alt', description: 'Notiz', priority: 3, updatedAt: 2 });
  changeTwin('a', { title: 'a, neu', status: 'completed' });
  changeTwin('b', { title: 'b, alt' });
  await writeTask('b', { title: 'b, neu', updatedAt: Date.now() + 1000 });
  await sync();

  expect(await appTasks()).toMatchObject([
    { title: 'a, neu', description: 'Notiz', priority: 3, done: true },
    { title: 'b, neu' },
  ]);
  expect(twins()).toMatchObject([{ title: 'a, neu', notes: 'Notiz' }, { title: 'b, neu' }]);
});

test('deletions are applied both ways, unless the task was changed or restored afterwards', async () => {
  await connectWith('a', 'b', 'c');
  const tombstone = { user_id: ada.id, table_name: 'tasks', row_id: 'a', deleted_at: Date.now() };
  await ada.client.from('sync_tombstones').insert(tombstone).throwOnError();
  changeTwin('b', { deleted: true });
  changeTwin('c', { deleted: true });
  await writeTask('c', { title: 'c, neu', updatedAt: Date.now() + 1000 });
  await sync();
  expect([titles(await appTasks()), titles(twins())]).toEqual([['c, neu'], ['c, neu']]);
  expect(await backend.sql('select row_id from sync_tombstones order by 1')).toEqual([
    { row_id: 'a' },
    { row_id: 'b' },
  ]);

  await writeTask('a', { updatedAt: Date.now() + 1000 });
  await sync();
  expect(titles(twins())).toEqual(['a', 'c, neu']);
});

test.each<[string, () => unknown]>([
  ['the list was deleted', () => google.reset()],
  ['Google has forgotten a task', () => google.account.lists[0].tasks.shift()],
  [
    'the pupil connected again',
    async () => {
      await ada.client.from('google_tasks_connections').delete().eq('user_id', ada.id);
      await finish(await returnFromGoogle(await startGrant()));
    },
  ],
  [
    'a later page could not be read',
    async () => {
      google.account.intercept = async ({ url }) =>
        url.includes('pageToken') ? Response.json({}, { status: 503 }) : undefined;
      expect((await sync()).error).toContain('nicht erreichbar');
      google.account.intercept = undefined;
    },
  ],
])('nothing is lost or duplicated after %s', async (_event, happen) => {
  await connectWith('a', 'b', 'c');
  await happen();
  expect(await sync()).toEqual({ connected: true });
  expect([titles(await appTasks()).join(''), titles(twins()).join('')]).toEqual(['abc', 'abc']);
});

test('a task that Google refuses holds up no other, and the pupil is told', async () => {
  await connectWith();
  for (const id of ['a', 'b', 'c']) await writeTask(id);
  google.account.intercept = async (request) =>
    (await request.clone().text()).includes('"a"') ? Response.json({}, { status: 400 }) : undefined;
  expect(await sync()).toEqual({ connected: true, error: 'Google hat eine Aufgabe abgelehnt.' });
  expect(titles(twins())).toEqual(['b', 'c']);
});

test('once access to Google is revoked, every run reports the same error to the app and stores it', async () => {
  await connectWith('a');
  google.account.isRevoked = true;
  // In the first run Google refuses the stored access token, in the second the refresh token.
  for (const _ of [1, 2]) expect(await sync()).toEqual({ connected: true, error: GRANT_ENDED });
  const { data } = await ada.client.from('google_tasks_connections').select('last_sync_error');
  expect(data).toEqual([{ last_sync_error: GRANT_ENDED }]);
  expect(await appTasks()).toHaveLength(1);
});

test('a second run cannot start during a run, and a device’s changes during it are kept', async () => {
  await connectWith('a');
  await writeTask('a', { description: 'eins', updatedAt: 2 });
  changeTwin('a', { status: 'completed' });
  let requestsMeanwhile = 0;
  google.account.intercept = async ({ method }) => {
    if (method !== 'PATCH') return;
    google.account.intercept = async () => void requestsMeanwhile++;
    await writeTask('a', { description: 'eins', title: 'neu', updatedAt: 3 });
    await sync();
    google.account.intercept = undefined;
  };
  await sync();
  await sync();
  expect(requestsMeanwhile).toBe(0);
  expect(await appTasks()).toMatchObject([{ title: 'neu', description: 'eins', done: true }]);
});
