import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { SERVICE_KEY } from '../local/tokens.ts';
import { startTestBackend, type TestBackend } from '../testing/startTestBackend.ts';

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
});
afterAll(() => backend.close());

afterEach(() => backend.reset());

const ofOperator = { Authorization: `Bearer ${SERVICE_KEY}` };

test.each<[who: string, headers: Record<string, string>]>([
  ['the pupil', {}],
  ['an operator', ofOperator],
])('an account that %s deletes leaves neither rows nor files', async (_who, headers) => {
  const ada = await backend.signUp('ada@example.de', '2000-01-01');
  const ben = await backend.signUp('ben@example.de', '2000-01-01');
  const body = headers.Authorization ? { userId: ada.id } : {};
  const photo = new Blob([new Uint8Array(3)], { type: 'image/jpeg' });
  for (const user of [ada, ben]) {
    const grade = { id: `grade-${user.id}`, user_id: user.id, data: {} };
    await user.client.from('grades').insert(grade).throwOnError();
    for (const bucket of ['avatars', 'photos', 'social-photos']) {
      const { error } = await user.client.storage.from(bucket).upload(`${user.id}/x.jpg`, photo);
      expect(error).toBeNull();
    }
  }

  // The second call is the one that an app makes after it lost the first response.
  for (const _ of [1, 2]) {
    const { data } = await ada.client.functions.invoke('delete-account', { headers, body });
    expect(data).toEqual({ ok: true });
  }
  const left = await backend.sql(`select 'users' as kind, count(*)::int as count from auth.users
    union all select 'grades', count(*)::int from public.grades
    union all select 'settings', count(*)::int from public.user_settings
    union all select 'files', count(*)::int from local.files where path like '${ben.id}/%'
    union all select 'lost files', count(*)::int from local.files where path like '${ada.id}/%'`);
  expect(left.map(({ kind, count }) => `${count} ${kind}`)).toEqual([
    '1 users',
    '1 grades',
    '1 settings',
    '3 files',
    '0 lost files',
  ]);
});

test('a request without a sign-in deletes nobody', async () => {
  const { error } = await backend.newClient().functions.invoke('delete-account', { body: {} });
  expect(error.context.status).toBe(401);
  expect(await error.context.json()).toEqual({ error: 'Nicht angemeldet.' });
});
