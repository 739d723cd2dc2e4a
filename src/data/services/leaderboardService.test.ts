import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { createPupils, type Pupil, type Pupils } from '../../../backend/testing/pupils.ts';
import { startTestBackend, type TestBackend } from '../../../backend/testing/startTestBackend.ts';
import { dayStartPlus } from '../base/dates.ts';
import { studyDayKey } from '../study/studyPeriods.ts';
import {
  fetchDailyLeaderboard,
  fetchWeeklyLeaderboard,
  publishDailyStudy,
  publishWeeklyStudy,
} from './leaderboardService.ts';

const account = vi.hoisted(() => ({ client: null as unknown }));

vi.mock('../clients/backend.ts', () => ({ openBackend: async () => account.client }));

const MONDAY = new Date(2026, 9, 19).getTime();

let backend: TestBackend;
let pupils: Pupils;

function actAs(pupil: Pupil): void {
  account.client = pupil.client;
}

beforeAll(async () => {
  backend = await startTestBackend();
  pupils = await createPupils(backend);
});
afterAll(() => backend.close());

test('a ranking sums more than 1,000 rows, shows the names of the latest day, and leaves out strangers', async () => {
  const { anna, ben, sara: stranger } = pupils;
  const days = Array.from({ length: 700 }, (_, index) => ({
    dayKey: studyDayKey(dayStartPlus(MONDAY, -index)),
    totalMs: 1,
  }));
  for (const pupil of [anna, stranger, ben]) {
    actAs(pupil);
    await publishDailyStudy(days, 'Früher', 1);
    // The backend takes the name from the profile.
    const profile = pupil.client.from('user_profiles').update({ display_name: 'Heute' });
    await profile.eq('user_id', pupil.id).throwOnError();
    await publishDailyStudy(days.slice(0, 1), 'Heute', 2);
  }

  const rows = await fetchDailyLeaderboard(
    [anna.id, ben.id, stranger.id],
    '2020-01-01',
    '2026-10-20',
  );
  const row = { totalMs: 700, displayName: 'Heute', streak: 2 };
  expect(rows).toMatchObject([row, row]);
});

test('an unchanged weekly total is not sent again', async () => {
  actAs(pupils.anna);
  await publishWeeklyStudy(MONDAY, 60_000.4, 'Anna', 3);
  await backend.sql('delete from study_weekly');
  await publishWeeklyStudy(MONDAY, 60_000, 'Anna', 3);
  expect(await fetchWeeklyLeaderboard([pupils.anna.id], MONDAY)).toEqual([]);

  await publishWeeklyStudy(MONDAY, 60_000, 'Anna', 4);
  expect(await fetchWeeklyLeaderboard([pupils.anna.id], MONDAY)).toMatchObject([{ streak: 4 }]);
});

test('a ranking that cannot be read causes an error instead of an empty list', async () => {
  actAs(pupils.anna);
  const failure = { target: 'tables/study_weekly', status: 500, json: { message: 'kaputt' } };
  await backend.dev('answers', failure);
  await expect(fetchWeeklyLeaderboard([pupils.anna.id], MONDAY)).rejects.toThrow('nicht geklappt');
});

test('the ranking also works with a backend without the streak column', async () => {
  await backend.sql('alter table study_weekly drop column streak');
  actAs(pupils.ben);
  await publishWeeklyStudy(MONDAY, 5000, 'Ben', 9);
  actAs(pupils.anna);
  expect(await fetchWeeklyLeaderboard([pupils.ben.id], MONDAY)).toMatchObject([
    { totalMs: 5000, streak: 0 },
  ]);
});
