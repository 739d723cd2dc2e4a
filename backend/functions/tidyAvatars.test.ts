import { afterAll, beforeAll, expect, test } from 'vitest';
import { SERVICE_KEY } from '../local/tokens.ts';
import { startTestBackend, type TestBackend, type TestUser } from '../testing/startTestBackend.ts';

let backend: TestBackend;
let ada: TestUser;

beforeAll(async () => {
  backend = await startTestBackend();
  ada = await backend.signUp('ada@example.de', '2000-01-01');
});
afterAll(() => backend.close());

test('a profile picture at an address that can be guessed is moved, and unused pictures are deleted', async () => {
  const files = ada.client.storage.from('avatars');
  for (const name of ['avatar.jpg', 'earlier.jpg', 'uploading.jpg']) {
    const jpeg = new Blob([name], { type: 'image/jpeg' });
    expect((await files.upload(`${ada.id}/${name}`, jpeg)).error).toBeNull();
  }
  await backend.sql(`update local.files set updated_at = now() - interval '2 days'
    where path like '%/earlier.jpg'`);
  const guessable = files.getPublicUrl(`${ada.id}/avatar.jpg`).data.publicUrl;
  const avatar_url = `${guessable}?t=1`;
  const profile = { user_id: ada.id, display_name: 'Ada', friend_code: 'ADA', avatar_url };
  await ada.client.from('user_profiles').insert(profile).throwOnError();
  const sent = { user_id: ada.id, data: { avatarUrl: avatar_url, name: 'Ada' } };
  const updated_at = '2026-10-14T12:00:00Z';
  await ada.client
    .from('user_settings')
    .upsert({ ...sent, updated_at })
    .throwOnError();

  const headers = { Authorization: `Bearer ${SERVICE_KEY}` };
  await backend.newClient().functions.invoke('clean-up', { headers });

  const { data } = await ada.client.from('user_profiles').select('avatar_url').single();
  expect(await (await fetch(data?.avatar_url)).text()).toBe('avatar.jpg');
  expect((await fetch(guessable)).ok).toBe(false);
  const stored = await files.list(ada.id);
  const names = stored.data?.map(({ name }) => name).sort();
  expect(names).toEqual([data?.avatar_url.split('/').at(-1), 'uploading.jpg'].sort());
  // The pupil's devices take over settings that are later than their own.
  const settings = await ada.client.from('user_settings').select('data, updated_at').single();
  expect(settings.data?.data).toEqual({ avatarUrl: data?.avatar_url, name: 'Ada' });
  expect(Date.parse(settings.data?.updated_at)).toBe(Date.parse(updated_at) + 1);
});
