import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { SERVICE_KEY } from '../backend/local/tokens.ts';
import { startTestBackend, type TestBackend } from '../backend/testing/startTestBackend.ts';
import { deletePupil, exportPupil } from './pupilData.ts';

let backend: TestBackend;
const folder = mkdtempSync(join(tmpdir(), 'pupil-'));

beforeAll(async () => {
  backend = await startTestBackend();
});
afterAll(async () => {
  rmSync(folder, { recursive: true });
  await backend.close();
});

test('operators export and delete all that is stored about one pupil, with photos and feedback', async () => {
  const admin = createClient(backend.url, SERVICE_KEY);
  const [mia, ben] = await Promise.all(
    ['mia', 'ben'].map((name) => backend.signUp(`${name}@example.de`, '2010-01-01')),
  );
  const jpeg = new Blob(['picture'], { type: 'image/jpeg' });
  for (const { id, client } of [mia, ben]) {
    await client
      .from('grades')
      .insert({ id, user_id: id, data: { id, value: 2 } })
      .throwOnError();
    await client.storage.from('photos').upload(`${id}/photo.jpg`, jpeg);
  }
  await backend.sql(`
    update user_settings set data = data || '{"name": "Mia", "school": "Gymnasium"}' where user_id = '${mia.id}';
    insert into user_blocks values ('${ben.id}', '${mia.id}');
    insert into reports (reporter_id, kind, reported_user_id, details) values
      ('${ben.id}', 'member', '${mia.id}', '{"reason": "written by Ben"}'),
      ('${mia.id}', 'content', null, '{"text": "written by Ben", "reason": "written by Mia"}');
    insert into feedback (type, title, email, name, school) values
      ('idee', 'by address', 'Mia@example.de', null, null),
      ('idee', 'by name', null, 'Mia', 'Gymnasium'),
      ('idee', 'of another Mia', 'mia2@example.de', 'Mia', 'Gymnasium'),
      ('idee', 'without a sender', null, null, null)`);

  await exportPupil(admin, 'Mia@example.de', folder);
  const text = readFileSync(join(folder, 'data.json'), 'utf8');
  const data = JSON.parse(text);
  expect(data).toMatchObject({ id: mia.id, grades: [{ data: { value: 2 } }] });
  expect(data['reports.reported_user_id']).toHaveLength(1);
  expect(data.feedback.map(({ title }: { title: string }) => title)).toEqual([
    'by address',
    'by name',
  ]);
  expect(data['reports.reporter_id']).toMatchObject([{ details: { reason: 'written by Mia' } }]);
  for (const others of ['written by Ben', ben.id]) expect(text).not.toContain(others);
  expect(readdirSync(join(folder, 'photos'))).toEqual(['photo.jpg']);

  await deletePupil(admin, 'mia@example.de');
  const left = await backend.sql(`select title as name from feedback union all select id from grades
    union all select split_part(path, '/', 1) from local.files`);
  expect(left.map(({ name }) => name).sort()).toEqual(
    [ben.id, ben.id, 'of another Mia', 'without a sender'].sort(),
  );
  await expect(deletePupil(admin, 'mia@example.de')).rejects.toThrow('Nothing is stored');
});

test('operators can delete a pupil for whom others have planted any amount of feedback', async () => {
  const admin = createClient(backend.url, SERVICE_KEY);
  await backend.signUp('kim@example.de');
  // Over many days, since there is a limit for each.
  await backend.sql(`alter table feedback disable trigger daily_limit;
    insert into feedback (type, title, email)
      select 'idee', 'planted', 'Kim@example.de' from generate_series(1, 12000)`);
  await deletePupil(admin, 'kim@example.de');
  expect(await backend.sql("select title from feedback where title = 'planted'")).toEqual([]);
  expect(await backend.sql("select email from auth.users where email = 'kim@example.de'")).toEqual(
    [],
  );
});

test('pupils can neither read nor delete the data of others', async () => {
  const { client } = await backend.signUp('eve@example.de');
  for (const procedure of ['pupil_data', 'delete_feedback_of']) {
    const { error } = await client.rpc(procedure, { p_email: 'ben@example.de' });
    expect(error?.code).toBe('42501');
  }
});
