import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import ICAL from 'ical.js';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { addDays, isoLocal } from '../../../src/data/base/dates.ts';
import { lessonsOnDay } from '../../../src/data/calendar/dayTimeline.ts';
import { isHoliday } from '../../../src/data/calendar/holidays.ts';
import { createWeekResolver } from '../../../src/data/calendar/weekRotation.ts';
import type { Holiday, Lesson } from '../../../src/data/model/records.ts';
import type { WeekRotation } from '../../../src/data/model/settings.ts';
import { runInZone } from '../../../src/testing/runInZone.ts';
import { SERVICE_KEY } from '../../local/tokens.ts';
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
      gradeLevel: 11,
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
    { ...exam, id: 'of-own-kind', kind: 'custom-1', isPending: true },
    { ...exam, id: 'talk', kind: 'referat', isPending: true },
    { ...exam, id: 'written', kind: 'schulaufgabe' },
  ],
  tasks: [
    { ...exam, id: 'of-own-kind', kind: 'custom-1', done: false },
    { ...exam, id: 'test', kind: 'test', title: 'Brüche', done: false },
    { ...exam, id: 'done', kind: 'test', title: 'Fertig', done: true },
    { ...exam, id: 'homework', kind: 'hausaufgabe', title: 'S. 88', done: false },
  ],
};

/** The school holidays in Bavaria in the school year 2026/27, and the summer after it. */
const HOLIDAYS = [
  ['2026-11-02', '2026-11-06'],
  ['2026-12-24', '2027-01-08'],
  ['2027-02-08', '2027-02-12'],
  ['2027-03-22', '2027-04-02'],
  ['2027-05-18', '2027-05-28'],
  ['2027-08-02', '2027-09-13'],
].map(([startDate, endDate]) => ({ id: startDate, startDate, endDate }));

const SUMMER = { id: 'summer', startDate: '2026-07-04', endDate: '2026-08-14' };

/**
 * Ascension Day and Whit Monday. The whole week of Whit Monday is free, but it counts as a school
 * week in the rotation, since the school holidays begin only on Tuesday.
 */
const PUBLIC_HOLIDAYS = ['2027-05-06', '2027-05-17'].map((day) => ({
  id: day,
  startDate: day,
  endDate: day,
}));

let backend: TestBackend;
/** The school holidays that the holiday service returns; null makes it fail. */
let holidays: typeof HOLIDAYS | null = HOLIDAYS;
const asked: string[] = [];
const holidayService = createServer((request, response) => {
  const { pathname, searchParams } = new URL(request.url ?? '', 'http://service');
  const year = searchParams.get('validFrom') ?? '';
  asked.push(year.slice(0, 4));
  response.statusCode = holidays ? 200 : 503;
  const list = pathname === '/PublicHolidays' ? PUBLIC_HOLIDAYS : holidays;
  const ofYear = list?.filter(
    ({ startDate, endDate }) => endDate >= year && startDate.slice(0, 4) <= year.slice(0, 4),
  );
  response.end(JSON.stringify(ofYear ?? {}));
});

beforeAll(async () => {
  await new Promise<void>((done) => holidayService.listen(0, '127.0.0.1', done));
  const { port } = holidayService.address() as AddressInfo;
  backend = await startTestBackend({ holidayServiceUrl: `http://127.0.0.1:${port}` });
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
  const gradingConfig = {
    customKinds: [{ id: 'custom-1', label: 'Kurzarbeit', weighting: 'rest' }],
  };
  const data = { weekRotation, gradingConfig };
  await client.from('user_settings').upsert({ user_id, data }).throwOnError();
  const tokens = Object.entries(TOKENS).map(([kind, token]) => ({ kind, token, user_id }));
  await client.from('calendar_tokens').insert(tokens).throwOnError();
});
afterAll(async () => {
  await backend.close();
  holidayService.close();
});

function fetchFeed(token: string, name = 'plan') {
  return fetch(`${backend.url}/functions/v1/calendar/${token}.ics?name=${name}`);
}

async function readEvents(token: string): Promise<ICAL.Event[]> {
  return eventsOf(await (await fetchFeed(token)).text());
}

/** The events that a server in the given time zone makes of the same database. */
async function readEventsIn(zone: string, token: string): Promise<ICAL.Event[]> {
  const feed = await runInZone(
    zone,
    `import { createClient } from '@supabase/supabase-js';
    import { handle } from './backend/functions/calendar.ts';
    const admin = createClient('${backend.url}', '${SERVICE_KEY}');
    const request = new Request('http://server/${token}.ics');
    console.log(await (await handle(request, { admin })).text());`,
  );
  return eventsOf(feed.trim());
}

function eventsOf(feed: string): ICAL.Event[] {
  const calendar = ICAL.Component.fromString(feed);
  return calendar.getAllSubcomponents('vevent').map((event) => new ICAL.Event(event));
}

/** When the event and its repetitions start, in UTC. */
function startsOf(event: ICAL.Event): string[] {
  const starts = [];
  const repetitions = event.iterator();
  for (let next = repetitions.next(); next; next = repetitions.next()) {
    starts.push(new Date(next.toUnixTime() * 1000).toISOString());
  }
  return starts;
}

test.each(['UTC', 'Europe/Berlin', 'America/New_York'])(
  'the feeds have the right days and times on a server in %s',
  async (zone) => {
    const lessons = await readEventsIn(zone, TOKENS.schedule);
    const times = (event: ICAL.Event) => startsOf(event).map((start) => start.slice(5, 16));
    // The clocks change on 28 March.
    expect(lessons.map((event) => [event.location, ...times(event)])).toEqual([
      ['R2', '03-18T07:00', '03-25T07:00', '04-08T06:00'],
      ['R1', '03-22T07:00', '03-29T06:00', '04-05T06:00', '04-12T06:00'],
    ]);
    expect(new Set(lessons.map(({ uid }) => uid)).size).toBe(2);
    expect(lessons[0].summary).toBe(RECORDS.subjects[0].name);
    expect(lessons[0].description).toBe(RECORDS.subjects[0].teacher);

    const exams = await readEventsIn(zone, TOKENS.exams);
    expect(exams.map((event) => `${event.startDate} ${event.endDate} ${event.summary}`)).toEqual([
      '2027-03-10 2027-03-11 Mathe; Übung, neu: Klausur',
      '2027-03-10 2027-03-11 Mathe; Übung, neu: Kurzarbeit',
      '2027-03-10 2027-03-11 Mathe; Übung, neu: Referat',
      '2027-03-11 2027-03-12 Mathe; Übung, neu: Kurzarbeit',
      '2027-03-11 2027-03-12 Mathe; Übung, neu: Brüche',
    ]);
  },
);

test('feed lines are short and end in CRLF, and the name in the URL cannot add lines', async () => {
  const response = await fetchFeed(TOKENS.schedule, 'a%0D%0AX-EVIL:1');
  expect(response.headers.get('content-type')).toBe('text/calendar; charset=utf-8');
  const lines = (await response.text()).split('\r\n');
  expect(lines).toContain('X-WR-CALNAME:a  X-EVIL:1');
  expect(lines.filter((line) => Buffer.byteLength(line) > 75 || line.includes('\n'))).toEqual([]);
});

// The second token is from a link that the app shows in its demo.
test.each(['x'.repeat(32), 'demo-tests-token'])('the token %s is not found', async (token) => {
  expect((await fetchFeed(token)).status).toBe(404);
});

test('the second year of the upper school begins after the summer holidays', async () => {
  const { id: user_id, client } = await backend.signUp('cem@example.de');
  const region = { country: 'DE', subdivision: 'DE-BE' };
  await client.from('user_settings').upsert({ user_id, data: { region } }).throwOnError();
  const startDate = Date.parse('2026-09-15T00:00:00+02:00');
  const records = {
    school_years: [{ id: 'year', active: true, oberstufe: true, startDate }],
    subjects: RECORDS.subjects,
    lessons: [
      { ...lesson, id: 'first', weekday: 2, upperPeriod: 'upper-12' },
      { ...lesson, id: 'second', weekday: 2, upperPeriod: 'upper-13' },
    ],
  };
  for (const [table, list] of Object.entries(records)) {
    const rows = list.map((data) => ({ id: `cem-${data.id}`, user_id, data }));
    await client.from(table).insert(rows).throwOnError();
  }
  const token = 'c'.repeat(32);
  await client.from('calendar_tokens').insert({ kind: 'schedule', token, user_id }).throwOnError();

  const days = (await readEvents(token)).map((event) => startsOf(event).map((s) => s.slice(0, 10)));
  expect(days.map((ofYear) => [ofYear[0], ofYear.at(-1)])).toEqual([
    ['2026-09-15', '2027-07-27'],
    ['2027-09-14', '2028-07-25'],
  ]);
});

test.each([
  ['after the summer holidays', 'DE-SN', [SUMMER], '2026-08-18'],
  ['in September where the holidays are unknown', 'DE-TH', [], '2026-09-01'],
])('the year of a new pupil begins %s', async (_when, subdivision, knownHolidays, firstDay) => {
  onTestFinished(() => {
    holidays = HOLIDAYS;
  });
  holidays = knownHolidays;
  const { id: user_id, client } = await backend.signUp(`${subdivision}@example.de`);
  const region = { country: 'DE', subdivision };
  await client.from('user_settings').upsert({ user_id, data: { region } }).throwOnError();
  const startDate = Date.parse('2026-09-01T00:00:00+02:00');
  const records = {
    school_years: [{ id: 'year', active: true, startDate }],
    subjects: RECORDS.subjects,
    lessons: [{ ...lesson, id: 'first', weekday: 2 }],
  };
  for (const [table, list] of Object.entries(records)) {
    const rows = list.map((data) => ({ id: `${user_id}-${data.id}`, user_id, data }));
    await client.from(table).insert(rows).throwOnError();
  }
  const token = subdivision.slice(3).repeat(16);
  await client.from('calendar_tokens').insert({ kind: 'schedule', token, user_id }).throwOnError();
  const [event] = await readEvents(token);
  expect(startsOf(event)[0].slice(0, 10)).toBe(firstDay);
});

test('for a whole school year, the feed has the lessons that the app shows, even while the holiday service fails', async () => {
  const { id: user_id, client } = await backend.signUp('ben@example.de');
  const weekRotation: WeekRotation = {
    weeks: ['a', 'b'].map((id) => ({ id, name: id })),
    pattern: ['a', 'b'],
    anchorMonday: '2026-09-14',
    anchorIndex: 0,
    skipHolidayWeeks: true,
  };
  const region = { country: 'DE', subdivision: 'DE-BY' };
  await client
    .from('user_settings')
    .upsert({ user_id, data: { weekRotation, region } })
    .throwOnError();
  const lessons: Lesson[] = [1, 2, 3, 4, 5].flatMap((weekday) => [
    { ...lesson, id: `every-${weekday}`, weekday },
    { ...lesson, id: `a-${weekday}`, weekday, weeks: ['a'] },
    { ...lesson, id: `b-${weekday}`, weekday, weeks: ['b'] },
  ]);
  const [from, to] = ['2026-09-15', '2027-07-31'];
  const startDate = Date.parse(`${from}T00:00:00+02:00`);
  const year = { id: 'year', active: true, startDate };
  const dayOff = '2026-10-05';
  const cancelled = {
    id: 'cancelled',
    lessonId: 'every-1',
    date: Date.parse(`${dayOff}T00:00:00+02:00`),
    kind: 'entfall',
  };
  const tripDay = '2026-10-06';
  const midnight = Date.parse(`${tripDay}T00:00:00+02:00`);
  const trip = { id: 'trip', scope: 'day', startDate: midnight, endDate: midnight };
  const records = {
    school_years: [year],
    subjects: RECORDS.subjects,
    lessons,
    lesson_changes: [cancelled],
    absences: [trip],
  };
  for (const [table, list] of Object.entries(records)) {
    const rows = list.map((data) => ({ id: `ben-${data.id}`, user_id, data }));
    await client.from(table).insert(rows).throwOnError();
  }
  const token = 'b'.repeat(32);
  await client.from('calendar_tokens').insert({ kind: 'schedule', token, user_id }).throwOnError();

  async function readFeed(): Promise<string[]> {
    const events = await readEvents(token);
    return events
      .flatMap((event) =>
        startsOf(event).map((start) => `${start.slice(0, 10)} ${event.uid.split('@')[0]}`),
      )
      .sort();
  }
  const shown: string[] = [];
  const weekOf = createWeekResolver(weekRotation, HOLIDAYS as unknown as Holiday[]);
  for (let date = new Date(`${from}T00:00`); isoLocal(date) <= to; date = addDays(date, 1)) {
    if (isHoliday(date, [...HOLIDAYS, ...PUBLIC_HOLIDAYS] as Holiday[])) continue;
    if (isoLocal(date) === tripDay) continue;
    for (const { id } of lessonsOnDay(lessons, date, weekOf)) {
      shown.push(`${isoLocal(date)} lesson-${id}`);
    }
  }
  shown.splice(shown.indexOf(`${dayOff} lesson-every-1`), 1);
  asked.length = 0;
  expect(await readFeed()).toEqual(shown.sort());
  expect(shown.length).toBeGreaterThan(350);

  // Stored holidays are used for a day, and longer while the holiday service cannot be reached.
  expect(await readFeed()).toEqual(shown);
  expect(asked.sort()).toEqual(['2026', '2026', '2027', '2027']);
  holidays = null;
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await backend.sql("update school_holidays set renew_at = now() - interval '1 second'");
  expect(await readFeed()).toEqual(shown);
  expect(asked).toHaveLength(8);
});
