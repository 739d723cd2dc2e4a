import { expect, test } from 'vitest';
import type { SyncedRecord } from '../model/records.ts';
import { type AppSettings, DEFAULT_SETTINGS } from '../model/settings.ts';
import { isInvalidSyncRow, mergeRecords, mergeSettings } from './merge.ts';

type Copy = SyncedRecord & { from: string };
type Place = keyof ReturnType<typeof mergeRecords>;

const here = (updatedAt?: number): Copy => ({ id: 'a', from: 'device', updatedAt });
const there = (updatedAt?: number): Copy => ({ id: 'a', from: 'cloud', updatedAt });

test.each<[rule: string, Copy | null, Copy | null, deletedAt: number | null, Place[]]>([
  ['a record that only the device has is sent', here(5), null, null, ['toUpload']],
  ['a record that only the cloud has is stored here', null, there(5), null, ['toApplyLocal']],
  ['a newer copy on the device is sent', here(6), there(5), null, ['toUpload']],
  ['a newer copy in the cloud is stored here', here(5), there(6), null, ['toApplyLocal']],
  ['if both copies are equally new, the cloud’s wins', here(5), there(5), null, ['toApplyLocal']],
  ['a copy without a change time is the older one', here(), there(1), null, ['toApplyLocal']],
  ['a newer deletion deletes both', here(5), there(4), 6, ['toDeleteLocal', 'toDeleteCloud']],
  ['a deletion with the same time as the copy deletes it', here(5), null, 5, ['toDeleteLocal']],
  ['a record changed after its deletion is kept', here(6), null, 5, ['toUpload']],
  ['a cloud copy newer than the deletion is kept', here(4), there(6), 5, ['toApplyLocal']],
])('mergeRecords: %s', (_rule, local, cloud, deletedAt, places) => {
  const tombstones = new Map(deletedAt === null ? [] : [['a', deletedAt]]);
  const merge = mergeRecords(local ? [local] : [], cloud ? [cloud] : [], tombstones);
  const filled = Object.entries(merge).filter(([, records]) => records.length > 0);
  expect(filled.map(([place]) => place).sort()).toEqual(places.sort());
});

test('mergeRecords stores nothing here when both copies have the same time and content', () => {
  expect(mergeRecords([here(5)], [here(5)], new Map()).toApplyLocal).toEqual([]);
});

// Older versions stored school years among the subjects. `friend_tasks` is not synchronised.
test.each<[table: string, row: object, isInvalid: boolean]>([
  ['lessons', { weekday: 0, start: '08:00' }, false],
  ['tasks', { title: '' }, true],
  ['subjects', { name: 'Physik', startDate: 1 }, true],
  ['school_years', { startDate: 1, cohort: '2026/27' }, false],
  ['absences', { startDate: 1, endDate: 2, scope: 'day', missed: [] }, false],
  ['absences', { startDate: 1, endDate: 2, scope: 'day' }, true],
  ['friend_tasks', { title: 'Hefteintrag' }, true],
])('isInvalidSyncRow: %s %o', (table, row, isInvalid) => {
  expect(isInvalidSyncRow(table, { id: 'a', ...row })).toBe(isInvalid);
});

const settings = (fields: Partial<AppSettings>): AppSettings => ({
  ...DEFAULT_SETTINGS,
  id: 'app',
  onboarded: true,
  demo: true,
  ...fields,
});

type Side = 'device' | 'cloud' | null;

test.each<
  [
    rule: string,
    local: Partial<AppSettings> | null,
    cloud: Partial<AppSettings> | null,
    applied: Side,
    uploaded: Side,
  ]
>([
  ['a new device gets the settings of the account', { onboarded: false }, {}, 'cloud', null],
  [
    'settings of an unfinished onboarding never replace the account’s',
    { onboarded: false, updatedAt: 99 },
    {},
    'cloud',
    null,
  ],
  ['an empty account gets the settings of the device', {}, null, null, 'device'],
  ['an empty account gets no unfinished settings', { onboarded: false }, null, null, null],
  ['settings changed after the last push are sent', { updatedAt: 11 }, {}, null, 'device'],
  ['settings not changed since the last push are replaced', { updatedAt: 10 }, {}, 'cloud', null],
])('mergeSettings: %s; `demo` is always cleared', (_rule, local, cloud, applied, uploaded) => {
  const merge = mergeSettings(
    local ? settings({ name: 'device', ...local }) : undefined,
    cloud ? settings({ name: 'cloud', ...cloud }) : undefined,
    10,
  );
  expect(merge.toApplyLocal?.name ?? null).toBe(applied);
  expect(merge.toUpload?.name ?? null).toBe(uploaded);
  expect([merge.toApplyLocal?.demo, merge.toUpload?.demo]).not.toContain(true);
});

test.each(['dismissedFriendTaskIds', 'reviewDays'])(
  'mergeSettings keeps the entries of both sides in %s',
  (name) => {
    const local = settings({ [name]: ['a', 'b'], updatedAt: 1 });
    const cloud = settings({ [name]: ['b', 'c'] });
    const merge = mergeSettings(local, cloud, 10);
    expect(merge.toApplyLocal).toMatchObject({ [name]: ['a', 'b', 'c'] });
    expect(merge.toUpload).toMatchObject({ [name]: ['a', 'b', 'c'] });
  },
);
