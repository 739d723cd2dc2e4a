import { afterAll, afterEach, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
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

test('a pupil who cannot be let into a class keeps nobody else out', async () => {
  const pupils = ['ada', 'ben', 'cem'].map((name) => backend.signUp(`${name}@example.de`));
  const [ada, ben, cem] = (await Promise.all(pupils)).map(({ id }) => id);
  const id = crypto.randomUUID();
  await backend.sql(`
    insert into schools (id, name) values ('${id}', 'Schule');
    insert into groups (id, school_id, kind, name) values ('${id}', '${id}', 'klasse', '8b');
    insert into school_periods (id, user_id, school_year_id, school_id, kind, created_at, updated_at)
      select u.id, u.id, 'year', '${id}', 'regular', now(), now() from auth.users u;
    insert into school_period_memberships values ('${ada}', '${id}', '${ada}');
    insert into class_join_requests (group_id, school_period_id, user_id, created_at)
      select '${id}', u, u, now() - interval '4 days' from unnest('{${ben}, ${cem}}'::uuid[]) u;
    alter table school_period_memberships add constraint refused check (user_id <> '${ben}')`);
  onTestFinished(() =>
    backend.sql('alter table school_period_memberships drop constraint refused').then(() => {}),
  );
  const [{ failure }] = await backend.sql('select admit_unanswered() as failure');
  expect(failure).toContain('refused');
  expect(
    await backend.sql(`select from school_period_memberships where user_id = '${cem}'`),
  ).toHaveLength(1);
});

test('a pupil cannot start the clean-up', async () => {
  const { client } = await backend.signUp('ben@example.de');
  const { error } = await client.functions.invoke('clean-up');
  expect(error.context.status).toBe(401);
});
