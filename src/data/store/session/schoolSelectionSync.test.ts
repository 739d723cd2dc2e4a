import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { restart, startWithYear, TEST_YEAR } from '#/testing/testStore.ts';
import {
  startTestBackend,
  type TestBackend,
} from '../../../../backend/testing/startTestBackend.ts';
import { now, setClock } from '../../base/clock.ts';
import { db } from '../../clients/database.ts';
import { clearStored } from '../../device/deviceStorage.ts';
import type { SchoolYear } from '../../model/records.ts';
import { syncSelectedSchoolPeriod } from '../../services/schoolPeriodService.ts';
import { useAppStore } from '../store.ts';
import { syncSchoolSelection } from './schoolSelectionSync.ts';

const account = vi.hoisted(() => ({ client: null as unknown }));

vi.mock('../../clients/backend.ts', () => ({
  isBackendConfigured: true,
  mayHaveSession: () => false,
  openBackend: async () => account.client,
}));
vi.mock('../../sync/push.ts', () => ({ flushSyncQueue: async () => true }));

const store = useAppStore.getState;

let backend: TestBackend;
let userId: string;

beforeAll(async () => {
  backend = await startTestBackend();
}, 60_000);
afterAll(() => backend.close());

beforeEach(async () => {
  setClock(null);
  await backend.reset();
  ({ id: userId, client: account.client } = await backend.signUp('mia@schule.example'));
  await startDevice();
});

/** Each device has the same two years, but creates its own periods. */
async function startDevice(year?: Partial<SchoolYear>): Promise<void> {
  clearStored();
  await startWithYear(year);
  await db.schoolYears.add({ ...TEST_YEAR, id: 'old', active: false, startDate: 1 });
  await store().setSettings({ onboarded: true });
  await restart();
  useAppStore.setState({ authUser: { id: userId } });
}

test('a second device takes over the periods of the first and the school year chosen there', async () => {
  await store().setActiveSchoolYear('old');
  const { activeSchoolPeriodId } = store();

  await startDevice();
  await syncSchoolSelection();
  expect(store()).toMatchObject({ activeSchoolYearId: 'old', activeSchoolPeriodId });
  expect(await db.schoolPeriods.count()).toBe(2);
});

test('a half-year that was chosen without a network reaches the second device', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  await startDevice({ oberstufe: true });
  await syncSchoolSelection();
  const schoolSelectionUpdatedAt = store().settings?.schoolSelectionUpdatedAt;
  const client = account.client;
  account.client = { rpc: async () => ({ error: { message: 'offline' } }) };
  await store().setActiveTerm(3);
  account.client = client;
  await syncSchoolSelection();

  await startDevice({ oberstufe: true });
  // The second device last synced before the half-year was chosen.
  await store().setSettings({ schoolSelectionUpdatedAt });
  await syncSchoolSelection();
  expect(store().activeTerm).toBe(3);
});

const accountPlace = () =>
  backend.sql(`select selected_school_year_id as year, kind, school_finished as finished
    from school_selections join school_periods on school_periods.id = current_school_period_id`);

test('the planner moves on to class 13 when that begins, even if an older app version selects class 12 again', async () => {
  setClock(new Date(2027, 3, 1).getTime());
  await startDevice({ oberstufe: true });
  await syncSchoolSelection();
  expect(await accountPlace()).toMatchObject([{ kind: 'upper-12' }]);

  setClock(new Date(2027, 8, 16).getTime());
  await store().load();
  await syncSchoolSelection();
  expect(store().activeTerm).toBe(3);
  expect(await accountPlace()).toMatchObject([{ kind: 'upper-13' }]);

  setClock(new Date(2027, 9, 1).getTime());
  const { schoolYears, schoolPeriods } = store();
  const firstPeriod = schoolPeriods.find(({ kind }) => kind === 'upper-12')?.id ?? '';
  await syncSelectedSchoolPeriod(schoolYears, schoolPeriods, 'year', firstPeriod, false, now());
  setClock(new Date(2027, 9, 2).getTime());
  await syncSchoolSelection();
  expect(store().activeTerm).toBe(3);
  expect(await accountPlace()).toMatchObject([{ kind: 'upper-13' }]);
});

test('showing an earlier year or half-year changes nothing in the account', async () => {
  setClock(new Date(2027, 8, 16).getTime());
  await startDevice({ oberstufe: true });
  await store().setSchoolFinished(true);
  const place = await accountPlace();
  const [settings, years] = await Promise.all([db.settings.toArray(), db.schoolYears.toArray()]);

  await store().viewSchoolYear('old');
  await syncSchoolSelection();
  expect(store().activeSchoolYearId).toBe('old');
  await store().returnToPresent();
  await store().setActiveTerm(2);
  await syncSchoolSelection();
  expect(store()).toMatchObject({ activeSchoolYearId: 'year', activeTerm: 2 });

  expect(await accountPlace()).toEqual(place);
  expect(await db.settings.toArray()).toEqual(settings);
  expect(await db.schoolYears.toArray()).toEqual(years);
  await store().returnToPresent();
  expect(store()).toMatchObject({ activeTerm: 3, schoolFinished: true });
});

test('a late response does not replace a school year that the pupil has chosen since', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const client = account.client;
  const network = Promise.withResolvers();
  account.client = network.promise;
  const syncing = syncSchoolSelection();

  account.client = { rpc: async () => ({ error: { message: 'offline' } }) };
  await store().setActiveSchoolYear('old');
  account.client = client;
  network.resolve(client);
  await syncing;
  expect(store().activeSchoolYearId).toBe('old');
});
