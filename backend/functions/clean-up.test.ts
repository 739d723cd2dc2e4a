import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { SERVICE_KEY } from '../local/tokens.ts';
import { startTestBackend, type TestBackend } from '../testing/startTestBackend.ts';

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
});
afterEach(() => backend.reset());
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
        ('uploading.jpg', '1 hour')) as photo (name, age)
      -- An operator can put a file anywhere.
      union all select 'social-photos', 'example/file.jpg', ''::bytea, 'image/jpeg', now() - interval '2 days'`);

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

test('the file of a deleted photo is removed, unless another record uses it', async () => {
  const { id } = await backend.signUp('ada@example.de');
  await backend.sql(`
    insert into public.sync_tombstones (user_id, table_name, row_id, deleted_at)
      select '${id}', 'photos', name, 1 from unnest('{gone,imported}'::text[]) name;
    insert into public.photos (id, user_id, data)
      values ('copy', '${id}', '{"storagePath": "${id}/imported.jpg"}');
    insert into local.files (bucket, path, bytes, type)
      select 'photos', '${id}/' || name || '.jpg', '', 'image/jpeg'
      from unnest('{gone,imported,uploading}'::text[]) name`);
  const headers = { Authorization: `Bearer ${SERVICE_KEY}` };
  await backend.newClient().functions.invoke('clean-up', { headers });
  expect(await backend.sql('select path from local.files order by path')).toEqual([
    { path: `${id}/imported.jpg` },
    { path: `${id}/uploading.jpg` },
  ]);
});

test('a step that fails stops no other, and operators see which one it was', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await backend.dev('answers', {
    target: 'tables/schedule_shares',
    status: 500,
    json: { message: 'No' },
  });
  await backend.sql(
    "insert into app_events (level, source, message, created_at) values ('info', '', '', '2020-01-01')",
  );

  const headers = { Authorization: `Bearer ${SERVICE_KEY}` };
  const { error } = await backend.newClient().functions.invoke('clean-up', { headers });

  expect(error.context.status).toBe(500);
  expect(await backend.sql('select from app_events')).toEqual([]);
  const steps = await backend.sql(
    'select step, done_at is null as "isOld", failure from clean_up_steps',
  );
  expect(steps).toHaveLength(8);
  expect(steps.filter(({ isOld, failure }) => isOld || failure)).toEqual([
    { step: 'schedule_shares', isOld: true, failure: 'No' },
  ]);
});

test('a pupil cannot start the clean-up', async () => {
  const { client } = await backend.signUp('ben@example.de');
  const { error } = await client.functions.invoke('clean-up');
  expect(error.context.status).toBe(401);
});
