import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest';
import { call, createPupils } from './testing/pupils.ts';
import { startTestBackend, type TestBackend } from './testing/startTestBackend.ts';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startTestBackend();
});
afterAll(() => backend.close());

test('what others decide about a pupil is reported live to that pupil alone, without what it was', async () => {
  const { anna, sara, schoolId } = await createPupils(backend);
  const heard: object[] = [];
  for (const { client } of [sara, anna]) {
    const channel = client
      .channel('decisions')
      .on('postgres_changes', { event: '*', schema: 'public', table: 'decisions' }, (change) =>
        heard.push(change.new),
      );
    onTestFinished(async () => void (await client.removeChannel(channel)));
    await new Promise((subscribed) => channel.subscribe(subscribed));
  }
  const row = { user_id: sara.id, decided_at: expect.any(String) };

  await backend.sql(`update parent_consents set status = 'granted', parent_email = 'mama@example.de'
    where user_id = '${sara.id}'`);
  await expect.poll(() => heard).toEqual([row]);

  const place = { p_school_id: schoolId, p_grade_level: 8, p_letter: 'b', p_school_type: null };
  const request = await call(sara, 'request_class_access', place);
  await call(anna, 'decide_class_join', { p_request_id: request, p_approve: true });
  // The answer to the request, and the new membership.
  await expect.poll(() => heard).toEqual([row, row, row]);

  // Its memberships are deleted with it, when there is nobody left to tell.
  await backend.sql(`delete from auth.users where id = '${sara.id}'`);
  expect(await backend.sql('select user_id from decisions')).toEqual([]);
});
