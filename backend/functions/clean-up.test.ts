import { afterAll, beforeAll, expect, test } from 'vitest';
import { SERVICE_KEY } from '../local/tokens.ts';
import { startTestBackend, type TestBackend } from '../testing/startTestBackend.ts';

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
});
afterAll(() => backend.close());

test('old events, shares that expired over a day ago and photos without a post are deleted', async () => {
  const { id } = await backend.signUp('ada@example.de', '2000-01-01');
  await backend.sql(`
    insert into public.app_events (level, source, message, created_at) values
      ('info', 'test', 'old event', now() - interval '91 days'),
      ('info', 'test', 'young event', now() - interval '89 days');
    insert into public.schedule_shares (code, owner_user_id, payload, expires_at) values
      ('GONE', '${id}', '{}', now() - interval '25 hours'),
      ('JUST', '${id}', '{}', now() - interval '23 hours');
    insert into public.social_posts (user_id, caption, photo_url) values
      ('${id}', '', '${id}/posted.jpg'),
      ('${id}', '', 'https://old.example/storage/v1/object/public/social-photos/${id}/public.jpg');
    insert into local.files (bucket, path, bytes, type, created_at)
      select 'social-photos', '${id}/' || name, '', 'image/jpeg', now() - age::interval
      from (values ('posted.jpg', '2 days'), ('public.jpg', '2 days'), ('stray.jpg', '2 days'),
        ('uploading.jpg', '1 hour')) as photo (name, age)`);

  const headers = { Authorization: `Bearer ${SERVICE_KEY}` };
  const { data } = await backend.newClient().functions.invoke('clean-up', { headers });

  expect(data).toEqual({ ok: true });
  const left = await backend.sql(`select message as name from public.app_events
    union all select code from public.schedule_shares
    union all select split_part(path, '/', 2) from local.files`);
  expect(left.map(({ name }) => name).sort()).toEqual([
    'JUST',
    'posted.jpg',
    'public.jpg',
    'uploading.jpg',
    'young event',
  ]);
});

test('a pupil cannot start the clean-up', async () => {
  const { client } = await backend.signUp('ben@example.de');
  const { error } = await client.functions.invoke('clean-up');
  expect(error.context.status).toBe(401);
});
