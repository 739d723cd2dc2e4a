/*
 * Sends real requests to a test backend and checks who is admitted or refused, how uses are
 * counted, and when a quota starts, resets and expires. The backend starts once for the whole run,
 * but it is reset before each test, and a pupil born in 2000 is signed up anew as `ada`. Tests
 * prepare their case by writing rows with the SQL helpers at the end. They then look at the
 * outcome from outside, through the HTTP answer or through database functions called as the
 * signed-in pupil.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { type AiRequestKind, eventsOf, sendAiRequest } from '../../testing/aiRequests.ts';
import {
  startTestBackend,
  type TestBackend,
  type TestUser,
} from '../../testing/startTestBackend.ts';

const SWITCHED_OFF = [403, 'Diese KI-Funktion ist gerade abgeschaltet.'];
const TOO_YOUNG = [403, 'Die KI ist erst ab 13 erlaubt.'];

let backend: TestBackend;
let ada: TestUser;

beforeAll(async () => {
  backend = await startTestBackend();
});
beforeEach(async () => {
  await backend.reset();
  ada = await backend.signUp('ada@example.de', '2000-01-01');
});
afterAll(() => backend.close());

// Proves the order of the checks as well as their presence. Several obstacles are set up at once
// and then removed one by one, so each expected message shows which check comes first among those
// that still fail. Swapping two checks in the procedure would change a message here.
test.each<[kind: AiRequestKind, feature: string]>([
  ['homework', 'ai_homework'],
  ['scribble', 'ai_scribble'],
  ['timetable', 'ai_schedule'],
  ['timetableEdit', 'ai_schedule'],
  ['deck', 'ai_cards'],
  ['cardsEdit', 'ai_cards'],
  ['exam', 'ai_test'],
  ['grading', 'ai_grade'],
  ['steps', 'ai_assistant'],
])('%s: refused until every requirement is met, then logged as %s', async (kind, feature) => {
  expect(await refusal(kind, null)).toEqual([401, 'Nicht angemeldet.']);

  // From here on the flag, the age, the consent and the quota all stand in the way. The consent
  // needs no line of its own, because signing up does not grant it.
  await setFlag('ki', false);
  await setAge('12 years');
  await setQuota('personal', 0);
  expect(await refusal(kind)).toEqual(SWITCHED_OFF);
  await setFlag('ki', true);
  // The `ai_assistant` row goes without this step, so for the assistant the test covers `ki` as
  // the one switch.
  if (feature !== 'ai_assistant') {
    await setFlag(feature, false);
    expect(await refusal(kind)).toEqual(SWITCHED_OFF);
    await setFlag(feature, true);
  }
  expect(await refusal(kind)).toEqual(TOO_YOUNG);
  await setAge('13 years');
  expect(await refusal(kind)).toEqual([403, 'Dafür müssen deine Eltern erst zustimmen.']);
  await backend.sql(`update parent_consents set status = 'granted'`);
  expect(await refusal(kind)).toEqual([429, 'Dein KI-Kontingent ist aufgebraucht.']);

  // Without the personal row of 0 uses, the monthly quota applies and the request gets through.
  await backend.sql('delete from ai_quotas');
  const response = await sendAiRequest(backend, ada, kind);
  expect(response.status).toBe(200);
  // A streamed answer can still fail after its status 200 has been sent, so the text has to be
  // searched for an error too.
  expect(await response.text()).not.toContain('"error"');
  // Comparing the whole table also proves that none of the refused requests above left a use
  // behind.
  expect(await backend.sql('select feature from ai_uses')).toEqual([{ feature }]);
});

test('reading aloud needs the age and the consent, but no flag', async () => {
  // Stays off to the end of the test, so the audio at the end shows that speech ignores this flag.
  await setFlag('ki', false);
  expect(await refusal('speech', null)).toEqual([401, 'Nicht angemeldet.']);
  await setAge('12 years');
  expect(await refusal('speech')).toEqual(TOO_YOUNG);
  await setAge('13 years');
  expect(await refusal('speech')).toEqual([403, 'Dafür müssen deine Eltern erst zustimmen.']);
  await backend.sql(`update parent_consents set status = 'granted'`);
  const sound = await sendAiRequest(backend, ada, 'speech');
  expect(sound.headers.get('content-type')).toBe('audio/mpeg');
});

// A missing date counts like an age below 13, so an incomplete account is refused rather than let
// through.
test('a pupil without a birth date is refused as too young', async () => {
  const kim = await backend.signUp('kim@example.de');
  expect(await refusal('reply', kim)).toEqual(TOO_YOUNG);
});

// These requests fail while the body is read, before the procedure that counts a use is called.
// That is why the quota stays at 0 without anything being given back. 2026-02-30 has the right
// format, so a check of the pattern alone would accept it.
test.each<[fault: string, kind: AiRequestKind, fields: object, status: number]>([
  ['no file', 'homework', { files: [] }, 400],
  ['a day that does not exist', 'homework', { today: '2026-02-30' }, 400],
  ['neither text nor file', 'deck', { text: ' ', files: [] }, 400],
  ['a blank instruction', 'timetableEdit', { instruction: ' ' }, 400],
  ['over 20 MB', 'deck', { text: 'x'.repeat(21 * 1024 * 1024) }, 413],
])('a request with %s is refused and uses no quota', async (_fault, kind, fields, status) => {
  expect((await sendAiRequest(backend, ada, kind, fields)).status).toBe(status);
  expect(await quota()).toMatchObject({ used: 0 });
});

// Checking the quota and counting the use must be one atomic step. If they were separate, several
// of the ten requests could see the same free use, and more than three would succeed.
test('ten requests at once never exceed the quota', async () => {
  await setQuota('personal', 3);
  const requests = Array.from({ length: 10 }, () => sendAiRequest(backend, ada, 'exam'));
  const statuses = (await Promise.all(requests)).map(({ status }) => status);

  // The answers may finish in any order, hence the sorting. The default sort compares as text,
  // which suits numbers of equal length: three times 200, then seven times 429.
  expect(statuses.sort()).toEqual([200, 200, 200, ...Array(7).fill(429)]);
  expect(await quota()).toMatchObject({ used: 3, remaining: 0 });
});

// One chat message can cause two requests, `steps` and then `reply`. With a limit of 1 the first
// takes the last use, and the second still succeeds and leaves `used` at 1, since it is free.
test('a chat message uses the quota only once: if it takes the last use, its written reply still comes', async () => {
  await setQuota('personal', 1);
  expect((await sendAiRequest(backend, ada, 'steps')).status).toBe(200);
  const answer = await (await sendAiRequest(backend, ada, 'reply')).json();
  expect(answer).toEqual({ reply: 'Dazu habe ich gerade keine Antwort.' });
  expect(await quota()).toMatchObject({ used: 1, remaining: 0 });
});

// The patterns match the day of the reset: the first of a month for the monthly quota, 1 August
// for a personal one.
test.each<[source: string, length: string, firstDay: RegExp]>([
  ['monthly', '1 month', /-01 00:00:00$/],
  ['personal', '1 year', /-08-01 00:00:00$/],
])('a %s quota starts at midnight in Berlin and lasts %s', async (source, length, firstDay) => {
  if (source === 'personal') await setQuota(source, 100);
  const { resets_at } = await quota();
  // The Swedish locale writes a time as "2026-08-01 00:00:00", which the patterns can match at its
  // end.
  expect(new Date(resets_at).toLocaleString('sv', { timeZone: 'Europe/Berlin' })).toMatch(firstDay);
  expect(Date.parse(resets_at)).toBeGreaterThan(Date.now());

  // Subtracts in Berlin local time and converts back afterwards, so the result is midnight even
  // across a clock change. One month before 1 November 00:00 is 1 October 00:00, although the
  // offset from UTC differs between the two.
  const start = `('${resets_at}'::timestamptz at time zone 'Europe/Berlin' - interval '${length}') at time zone 'Europe/Berlin'`;
  await addUse('ai_test', start);
  // One second before the start belongs to the previous period, so just the use at the exact start
  // counts: 100 - 1 = 99.
  await addUse('ai_test', `${start} - interval '1 second'`);
  expect(await quota()).toMatchObject({ source, limit_count: 100, used: 1, remaining: 99 });
});

test('when an unlimited quota expires, the monthly quota applies again', async () => {
  // The limit of 0 shows that the number has no effect for an unlimited quota.
  await setQuota('unlimited', 0);
  expect((await sendAiRequest(backend, ada, 'exam')).status).toBe(200);
  expect(await quota()).toMatchObject({ source: 'unlimited', remaining: null, resets_at: null });

  await backend.sql(`update ai_quotas set expires_at = now() - interval '1 second'`);
  // The exam taken while the quota was unlimited still counts for the month, which leaves 100 - 1
  // = 99.
  expect(await quota()).toMatchObject({ source: 'monthly', remaining: 99, expires_at: null });
});

test('pupils see only their own usage statistics, and cannot add to them', async () => {
  await addUse('ai_cards', `'2026-01-01Z'`);
  await addUse('ai_test', `'2026-02-01Z'`);
  await addUse('ai_test', `'2026-03-01Z'`);
  const { data } = await ada.client.rpc('my_ai_feature_stats');
  expect(data[1]).toMatchObject({ feature: 'ai_test', uses: 2 });
  expect(Date.parse(data[1].last_used)).toBe(Date.parse('2026-03-01'));
  // The earliest use is the one of `ai_cards` in January, so this date covers the features
  // together and not `ai_test` alone.
  expect(Date.parse(data[1].counting_since)).toBe(Date.parse('2026-01-01'));

  const { client } = await backend.signUp('bo@example.de', '2000-01-01');
  expect((await client.rpc('my_ai_feature_stats')).data).toEqual([]);
  // Names another pupil than the one who calls. PostgreSQL answers with 42501, insufficient
  // privilege, so a pupil's own client cannot record uses.
  const order = { p_user: ada.id, p_feature: 'ai_test', p_is_free: false };
  expect((await client.rpc('admit_ai_order', order)).error?.code).toBe('42501');
});

test('without a model, the local backend turns each typed line into a card, and answers a photo with sample cards', async () => {
  const events = eventsOf(await (await sendAiRequest(backend, ada, 'deck')).text());
  const typed = [
    { front: 'a', back: 'b' },
    { front: 'c', back: 'd' },
    { front: 'e', back: 'Antwort' },
  ];
  const groups = [{ kind: 'box' }, { kind: 'cut' }, { kind: 'derived' }];
  // An empty object matches any card, but the length of the list has to agree: three typed cards
  // and exactly three sample cards. The third typed card gets "Antwort" as its back.
  expect(events.at(-1)).toMatchObject({ deck: { cards: [...typed, {}, {}, {}], groups } });
});

/**
 * The default applies to `undefined` only, so passing `null` really sends the request without a
 * signed-in pupil.
 */
async function refusal(kind: AiRequestKind, user: TestUser | null = ada) {
  const response = await sendAiRequest(backend, user, kind);
  return [response.status, (await response.json()).error];
}

async function quota() {
  return (await ada.client.rpc('get_my_ai_quota').throwOnError()).data[0];
}

function setFlag(key: string, isOn: boolean) {
  return backend.sql(`insert into feature_flags (key, enabled) values ('${key}', ${isOn})
    on conflict (key) do update set enabled = ${isOn}`);
}

/**
 * Counts back from today in Berlin, so "13 years" makes today the 13th birthday, the first day on
 * which the age check passes.
 */
function setAge(age: string) {
  return backend.sql(
    `update parent_consents set birth_date = (now() at time zone 'Europe/Berlin') - interval '${age}'`,
  );
}

/**
 * The values go in by position and depend on the column order of the table. Columns after the
 * limit, such as an expiry, take their defaults.
 */
function setQuota(source: string, limit: number) {
  return backend.sql(`insert into ai_quotas values ('${ada.id}', '${source}', ${limit})`);
}

/**
 * `time` is inserted as an SQL expression, so a fixed date must bring its own quotes, while a
 * calculated time can be passed as it is.
 */
function addUse(feature: string, time: string) {
  return backend.sql(
    `insert into ai_uses (user_id, feature, used_at) values ('${ada.id}', '${feature}', ${time})`,
  );
}
