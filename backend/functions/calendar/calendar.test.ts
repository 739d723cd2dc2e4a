import ICAL from 'ical.js';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { startTestBackend, type TestBackend } from '../../testing/startTestBackend.ts';

const TOKENS = { schedule: 's'.repeat(32), exams: 'e'.repeat(32) };
const midnight = (day: string) => Date.parse(`${day}T00:00:00+01:00`);
const lesson = { subjectId: 'maths', schoolYearId: 'year', start: '08:00', end: '08:45' };
const exam = { subjectId: 'maths', date: midnight('2027-03-10'), dueDate: midnight('2027-03-11') };

const RECORDS = {
  school_years: [
    {
      id: 'year',
      active: true,
      startDate: midnight('2027-03-17'),
      endDate: midnight('2027-04-12'),
    },
  ],
  subjects: [
    { id: 'maths', name: 'Mathe; Übung, neu', room: 'R1', teacher: 'Frau Öz '.repeat(20) },
  ],
  lessons: [
    { ...lesson, id: 'weekly', weekday: 1 },
    { ...lesson, id: 'rotating', weekday: 4, weeks: ['b'], room: 'R2' },
    { ...lesson, id: 'past', weekday: 2, schoolYearId: 'other' },
    { ...lesson, id: 'broken', weekday: 2, start: 'früh' },
  ],
  grades: [
    { ...exam, id: 'announced', kind: 'schulaufgabe', isPending: true },
    { ...exam, id: 'written', kind: 'schulaufgabe' },
  ],
  tasks: [
    { ...exam, id: 'test', kind: 'test', title: 'Brüche', done: false },
    { ...exam, id: 'done', kind: 'test', title: 'Fertig', done: true },
    { ...exam, id: 'homework', kind: 'hausaufgabe', title: 'S. 88', done: false },
  ],
};

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
  const { id: user_id, client } = await backend.signUp('ada@example.de');
  for (const [table, records] of Object.entries(RECORDS)) {
    const rows = records.map((data) => ({ id: data.id, user_id, data }));
    await client.from(table).insert(rows).throwOnError();
  }
  const weekRotation = {
    weeks: [{ id: 'a' }, { id: 'b' }],
    pattern: ['a', 'b', 'b'],
    anchorMonday: '2027-04-05',
    anchorIndex: 1,
  };
  await client.from('user_settings').upsert({ user_id, data: { weekRotation } }).throwOnError();
  const tokens = Object.entries(TOKENS).map(([kind, token]) => ({ kind, token, user_id }));
  await client.from('calendar_tokens').insert(tokens).throwOnError();
});
afterEach(() => vi.unstubAllEnvs());
afterAll(() => backend.close());

function fetchFeed(token: string, name = 'plan') {
  return fetch(`${backend.url}/functions/v1/calendar/${token}.ics?name=${name}`);
}

async function readEvents(token: string): Promise<ICAL.Event[]> {
  const calendar = ICAL.Component.fromString(await (await fetchFeed(token)).text());
  return calendar.getAllSubcomponents('vevent').map((event) => new ICAL.Event(event));
}

function startsOf(event: ICAL.Event): string[] {
  const starts = [];
  const repetitions = event.iterator();
  for (let next = repetitions.next(); next; next = repetitions.next()) {
    starts.push(new Date(next.toUnixTime() * 1000).toISOString().slice(5, 16));
  }
  return starts;
}

test.each(['UTC', 'Europe/Berlin'])('the feeds are right on a server in %s', async (zone) => {
  vi.stubEnv('TZ', zone);
  const lessons = await readEvents(TOKENS.schedule);
  // In UTC: the clocks change on 28 March.
  expect(lessons.map((event) => [event.location, ...startsOf(event)])).toEqual([
    ['R2', '03-18T07:00', '04-08T06:00'],
    ['R2', '03-25T07:00'],
    ['R1', '03-22T07:00', '03-29T06:00', '04-05T06:00', '04-12T06:00'],
  ]);
  expect(new Set(lessons.map(({ uid }) => uid)).size).toBe(3);
  expect(lessons[0].summary).toBe(RECORDS.subjects[0].name);
  expect(lessons[0].description).toBe(RECORDS.subjects[0].teacher);

  const exams = await readEvents(TOKENS.exams);
  expect(exams.map((event) => `${event.startDate} ${event.endDate} ${event.summary}`)).toEqual([
    '2027-03-10 2027-03-11 Mathe; Übung, neu: Schulaufgabe',
    '2027-03-11 2027-03-12 Mathe; Übung, neu: Brüche',
  ]);
});

test('lines are short, end in CRLF and cannot be smuggled in by the name', async () => {
  const response = await fetchFeed(TOKENS.schedule, 'a%0D%0AX-EVIL:1');
  expect(response.headers.get('content-type')).toBe('text/calendar; charset=utf-8');
  const lines = (await response.text()).split('\r\n');
  expect(lines).toContain('X-WR-CALNAME:a  X-EVIL:1');
  expect(lines.filter((line) => Buffer.byteLength(line) > 75 || line.includes('\n'))).toEqual([]);
});

test.each(['x'.repeat(32), 'demo-tests-token'])('the token %s finds nothing', async (token) => {
  expect((await fetchFeed(token)).status).toBe(404);
});
