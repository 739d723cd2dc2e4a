import { createClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { sendAiRequest } from './testing/aiRequests.ts';
import { startTestBackend, type TestBackend, type TestUser } from './testing/startTestBackend.ts';

const ENOUGH = 'Für heute ist das genug.';

let backend: TestBackend;
let mia: TestUser;
let limitedAtFirst: unknown[];

beforeAll(async () => {
  backend = await startTestBackend();
  limitedAtFirst = (await backend.sql('select what from daily_limits')).map(({ what }) => what);
});
beforeEach(async () => {
  await backend.reset();
  mia = await backend.signUp('mia@example.de', '2000-01-01');
});
afterAll(() => backend.close());

const network = (address: string) =>
  createClient(backend.url, backend.anonKey, {
    auth: { persistSession: false },
    global: { headers: { 'x-forwarded-for': address } },
  });

async function sendFeedback(client: TestUser['client'], count: number) {
  const rows = Array.from({ length: count }, () => ({ type: 'idee', title: 'Mehr Farben' }));
  return (await client.from('feedback').insert(rows)).error?.message ?? 'sent';
}

const setLimit = (what: string, most: number) =>
  backend.sql(`insert into daily_limits (what, most) values ('${what}', ${most})`);

test('a whole school can give feedback from one address, but no script can fill the table', async () => {
  const school = network('198.51.100.7');
  expect(await sendFeedback(school, 900)).toBe('sent');
  expect(await sendFeedback(school, 101)).toContain(ENOUGH);
  expect(await sendFeedback(network('198.51.100.8'), 1)).toBe('sent');
  expect([await sendFeedback(mia.client, 50), await sendFeedback(mia.client, 1)]).toEqual([
    'sent',
    expect.stringContaining(ENOUGH),
  ]);
});

test('operators limit what the whole deployment takes in a day, and see how much it was', async () => {
  await setLimit('feedback', 3);
  await setLimit('feedback without account', 2);
  expect(await sendFeedback(mia.client, 4)).toContain(ENOUGH);
  expect(await sendFeedback(network('198.51.100.7'), 2)).toBe('sent');
  expect(await sendFeedback(network('198.51.100.8'), 1)).toContain(ENOUGH);
  expect(await sendFeedback(mia.client, 3)).toBe('sent');
  expect(await backend.sql('select what, used from daily_limits order by 1')).toEqual([
    { what: 'feedback', used: 3 },
    { what: 'feedback without account', used: 2 },
  ]);
  await backend.sql('update daily_limits set day = day - 1');
  expect(await sendFeedback(mia.client, 3)).toBe('sent');
});

test('no limit for the whole deployment ends the reports or keeps new pupils from entering their school', () => {
  expect(limitedAtFirst).toContain('feedback');
  for (const what of ['reports', 'schools']) expect(limitedAtFirst).not.toContain(what);
});

test('events beyond the limit of a network are dropped, and those of accounts are still stored', async () => {
  const school = network('198.51.100.7');
  const log = (client: TestUser['client'], text: string) =>
    client
      .rpc('log_app_event', { p_level: 'info', p_source: text, p_message: text, p_meta: { text } })
      .throwOnError();
  await log(school, 'x'.repeat(3000));
  await backend.sql('update daily_counts set used = 20000000 - 500');
  await log(school, 'short');
  await log(school, 'x'.repeat(3000));
  await log(mia.client, 'x'.repeat(3000));
  const events = await backend.sql(
    'select user_id is null as anonymous, length(message) from app_events',
  );
  expect(events).toEqual([
    { anonymous: true, length: 3000 },
    { anonymous: true, length: 5 },
    { anonymous: false, length: 3000 },
  ]);
});

test('one pupil cannot fill the list of proposed schools', async () => {
  const propose = (name: string) =>
    mia.client.rpc('propose_school', {
      p_name: name,
      p_region_subdivision: 'DE-BY',
      p_city: 'Passau',
      p_postal_code: '94032',
    });
  for (let index = 0; index < 20; index++) await propose(`Schule ${index}`).throwOnError();
  expect((await propose('Noch eine')).error?.message).toContain(ENOUGH);
  // An existing school is found again.
  await propose('Schule 0').throwOnError();
});

test.each(['reply', 'speech'] as const)(
  '%s, which uses no quota, has a daily limit',
  async (kind) => {
    expect((await sendAiRequest(backend, mia, kind)).status).toBe(200);
    await backend.sql('update daily_counts set used = 1000');
    const refused = await sendAiRequest(backend, mia, kind);
    expect([refused.status, (await refused.json()).error]).toEqual([
      429,
      expect.stringContaining(ENOUGH),
    ]);
  },
);

test('an account keeps the 20 browsers that subscribed last', async () => {
  const subscribe = (p_endpoint: string) =>
    mia.client
      .rpc('save_push_subscription', {
        p_endpoint,
        p_p256dh: 'key',
        p_auth: 'auth',
        p_user_agent: '',
      })
      .throwOnError();
  for (let index = 0; index < 20; index++) await subscribe(`browser ${index}`);
  await subscribe('browser 0');
  await subscribe('new');
  const stored = await backend.sql('select endpoint from push_subscriptions');
  expect(stored).toHaveLength(20);
  expect(stored.map(({ endpoint }) => endpoint)).toEqual(
    expect.arrayContaining(['new', 'browser 0', 'browser 2']),
  );
});
