import { expect, test } from 'vitest';
import { buildPublicHoliday } from '#/testing/buildRecords.ts';
import type { Holiday } from '../model/records.ts';
import { getNextHoliday, isHoliday } from './holidays.ts';

const autumn: Holiday = {
  id: 'autumn',
  cacheKey: 'DE-BY:2026',
  name: 'Herbstferien',
  startDate: '2026-11-02',
  endDate: '2026-11-06',
};
const repentance = buildPublicHoliday('Buß- und Bettag', '2026-11-18');
const christmas = { ...autumn, id: 'christmas', startDate: '2026-12-24', endDate: '2027-01-08' };

test.each<[day: string, isFree: boolean, next: Holiday | null]>([
  ['2026-11-01', false, autumn],
  ['2026-11-02', true, autumn],
  ['2026-11-06', true, autumn],
  ['2026-11-07', false, christmas],
  ['2026-11-18', true, christmas],
  ['2027-01-08', true, christmas],
  ['2027-01-09', false, null],
])('free day and next school holidays on %s', (day, isFree, next) => {
  for (const time of ['00:00', '23:59']) {
    const date = new Date(`${day}T${time}`);
    expect(isHoliday(date, [autumn, repentance, christmas])).toBe(isFree);
    expect(getNextHoliday([autumn, repentance, christmas], date)).toBe(next);
  }
});
