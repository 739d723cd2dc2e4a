import { expect, test } from 'vitest';
import { runInZone } from '#/testing/runInZone.ts';
import { withChosenDays } from './chosenDays.ts';

const [winterDay, summerDay] = ['2027-01-11T00:00+01:00', '2027-07-05T00:00+02:00'].map(Date.parse);

test.each(['Europe/London', 'America/New_York', 'Asia/Tokyo'])(
  'a device in %s shows the days that were chosen in Germany, and changes no other time',
  async (zone) => {
    const records = {
      tasks: [{ dueDate: winterDay }, { dueDate: winterDay + 1000 }, {}],
      grades: [{ date: summerDay }],
      absences: [{ startDate: winterDay, endDate: summerDay, missed: [{ date: winterDay }] }],
    };
    const printed = await runInZone(
      zone,
      `import { withChosenDays } from './src/data/store/core/chosenDays.ts';
    const records = ${JSON.stringify(records)};
    const shown = Object.entries(records).flatMap(([name, list]) => withChosenDays(name, list));
    const local = (time) => new Date(time).toLocaleString('sv-SE');
    console.log(JSON.stringify(shown, (_, value) => typeof value === 'number' ? local(value) : value));
    const own = [{ dueDate: new Date(2027, 0, 11).getTime() }];
    console.log(withChosenDays('tasks', own)[0] === own[0]);`,
    );
    const [shown, isOwnSame] = printed.trim().split('\n');
    const [winter, summer] = ['2027-01-11 00:00:00', '2027-07-05 00:00:00'];
    expect(JSON.parse(shown)).toEqual([
      { dueDate: winter },
      { dueDate: expect.stringMatching(/:01$/) },
      {},
      { date: summer },
      { startDate: winter, endDate: summer, missed: [{ date: winter }] },
    ]);
    expect(isOwnSame).toBe('true');
  },
);

test('in German time, withChosenDays returns the same objects, also for an invalid date', () => {
  const tasks = [winterDay, winterDay + 1000, Number.NaN].map((dueDate) => ({ id: 'a', dueDate }));
  const shown = withChosenDays('tasks', tasks);
  expect(shown.every((task, index) => task === tasks[index])).toBe(true);
});
