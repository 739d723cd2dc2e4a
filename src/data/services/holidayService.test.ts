import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '../base/clock.ts';
import { db } from '../clients/database.ts';
import { clearStored, writeStored } from '../device/deviceStorage.ts';
import type { Region } from '../model/records.ts';
import type { HolidayKind } from './holidayRequest.ts';
import { fetchHolidaysForYear, fetchHolidaysOfYears, pickDemoRegion } from './holidayService.ts';

const DAY_MS = 86_400_000;
const NOW = Date.parse('2026-10-01T10:00:00Z');
const BAYERN: Region = { country: 'DE', subdivision: 'DE-BY' };

const autumn = {
  id: 'autumn',
  startDate: '2026-11-02',
  endDate: '2026-11-06',
  name: [
    { language: 'EN', text: 'Autumn holidays' },
    { language: 'de', text: 'Herbstferien' },
  ],
};
const christmas = { id: 'christmas', startDate: '2026-12-24', endDate: '2027-01-08' };

const service = vi.fn<(address: string) => Promise<Response>>();

beforeEach(() => {
  setClock(NOW);
  vi.stubGlobal('fetch', service);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

afterEach(async () => {
  setClock(null);
  service.mockReset();
  clearStored();
  await db.holidays.clear();
});

function answerWith(...entries: object[]) {
  service.mockImplementation(async () => Response.json(entries));
}

function answerByKind(entries: Partial<Record<HolidayKind, object[]>>) {
  service.mockImplementation(async (address) => {
    const kind = new URL(address).pathname.slice(1) as HolidayKind;
    return Response.json(entries[kind] ?? []);
  });
}

test('school holidays are requested once in 30 days, and stay when the request fails', async () => {
  answerWith(christmas, autumn, { id: 'without dates' });
  const holidays = await fetchHolidaysForYear(BAYERN, 2026);
  expect(holidays.map(({ id, name }) => [id, name])).toEqual([
    ['DE-BY:2026-autumn', 'Herbstferien'],
    ['DE-BY:2026-christmas', 'Ferien'],
  ]);
  const query = new URL(service.mock.calls[0][0]).searchParams;
  expect(Object.fromEntries(query)).toEqual({
    countryIsoCode: 'DE',
    subdivisionCode: 'DE-BY',
    validFrom: '2026-01-01',
    validTo: '2026-12-31',
    languageIsoCode: 'DE',
  });

  setClock(NOW + 29 * DAY_MS);
  expect(await fetchHolidaysForYear(BAYERN, 2026)).toEqual(holidays);
  expect(service).toHaveBeenCalledTimes(1);

  setClock(NOW + 30 * DAY_MS);
  service.mockRejectedValueOnce(new Error('offline'));
  expect(await fetchHolidaysForYear(BAYERN, 2026)).toEqual(holidays);
  service.mockResolvedValueOnce(new Response('Busy', { status: 503 }));
  expect(await fetchHolidaysForYear(BAYERN, 2026)).toEqual(holidays);
  expect(service).toHaveBeenCalledTimes(3);
});

test('an empty response is not cached', async () => {
  answerWith();
  await fetchHolidaysForYear(BAYERN, 2026);
  await fetchHolidaysForYear(BAYERN, 2026);
  expect(service).toHaveBeenCalledTimes(2);
});

test('Germany needs a state; Switzerland without a canton has only nationwide holidays', async () => {
  answerWith(autumn);
  expect(await fetchHolidaysOfYears({ country: 'DE' }, 2026, 2027)).toEqual([]);
  expect(service).not.toHaveBeenCalled();

  answerWith(autumn, { ...christmas, subdivisions: [{ code: 'CH-BE' }] });
  expect(await fetchHolidaysForYear({ country: 'CH' }, 2026)).toMatchObject([
    { name: 'Herbstferien' },
  ]);
  expect(service.mock.calls[0][0]).not.toContain('subdivisionCode');
});

test.each<[whose: string, fields: object, count: number]>([
  ['only for some islands are left out', { tags: ['Exception'] }, 0],
  ['only for vocational schools are left out', { groups: [{ code: 'DE-MV-BBS' }] }, 0],
  ['for all schools are included', { groups: [{ code: 'DE-MV-BBS' }, { code: 'DE-MV-ABS' }] }, 1],
  ['for a Swiss kind of school are included', { groups: [{ code: 'CH-ZH-VS' }] }, 1],
])('holidays %s', async (_whose, fields, count) => {
  answerWith({ ...autumn, ...fields });
  expect(await fetchHolidaysForYear(BAYERN, 2026)).toHaveLength(count);
});

test("Austrian states are requested by the service's own codes, and a list cached by an earlier version of the app is ignored", async () => {
  const carinthia: Region = { country: 'AT', subdivision: 'AT-2' };
  await db.holidays.add({ ...christmas, name: 'Alt', cacheKey: 'AT-2:2026' });
  writeStored('holidays.lastRefresh.AT-2:2026', String(NOW));
  answerWith(autumn);

  expect(await fetchHolidaysForYear(carinthia, 2026)).toMatchObject([{ id: 'AT-2:2026-autumn' }]);
  expect(new URL(service.mock.calls[0][0]).searchParams.get('subdivisionCode')).toBe('AT-KÄ');
});

test('the holidays over New Year are listed once', async () => {
  answerByKind({ SchoolHolidays: [christmas] });
  expect(await fetchHolidaysOfYears(BAYERN, 2026, 2027)).toHaveLength(1);
  expect(await db.holidays.count()).toBe(2);
});

test('fetchHolidaysOfYears adds the public holidays, except those of single towns; they stay when the request fails', async () => {
  const unity = { id: 'unity', startDate: '2026-10-03', endDate: '2026-10-03' };
  const local = { ...unity, id: 'local', regionalScope: 'Local' };
  answerByKind({ SchoolHolidays: [autumn], PublicHolidays: [unity, local] });
  const holidays = await fetchHolidaysOfYears(BAYERN, 2026, 2026);
  expect(holidays.map(({ id }) => id)).toEqual(['public-DE-BY:2026-unity', 'DE-BY:2026-autumn']);
  expect(await fetchHolidaysForYear(BAYERN, 2026)).toHaveLength(1);

  service.mockRejectedValue(new Error('offline'));
  setClock(NOW + 30 * DAY_MS);
  expect(await fetchHolidaysOfYears(BAYERN, 2026, 2026)).toEqual(holidays);
  expect(service).toHaveBeenCalledTimes(4);
});

test.each<[rule: string, states: string[] | undefined, subdivision: string]>([
  ['Bavaria is the first choice', ['DE-BW'], 'DE-BY'],
  ['during Bavarian holidays, another state is used', ['DE-BY', 'DE-BW'], 'DE-BE'],
  ['during nationwide holidays, Bavaria is used', undefined, 'DE-BY'],
])('pickDemoRegion: %s', async (_rule, states, subdivision) => {
  answerWith({ ...autumn, subdivisions: states?.map((code) => ({ code })) });
  expect(await pickDemoRegion()).toEqual({ country: 'DE', subdivision });
});
