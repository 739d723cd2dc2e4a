import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { restart, startWithYear, TEST_YEAR } from '#/testing/testStore.ts';
import {
  startTestBackend,
  type TestBackend,
} from '../../../../backend/testing/startTestBackend.ts';
import { db } from '../../clients/database.ts';
import { clearStored } from '../../device/deviceStorage.ts';
import type { SchoolYear } from '../../model/records.ts';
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
  await backend.reset();
  ({ id: userId, client: account.client } = await backend.signUp('mia@schule.example'));
  await startDevice();
});

/** Each has the same two years, and periods of its own making. */
async function startDevice(year?: Partial<SchoolYear>): Promise<void> {
  clearStored();
  await startWithYear(year);
  await db.schoolYears.add({ ...TEST_YEAR, id: 'old', active: false, startDate: 1 });
  await store().setSettings({ onboarded: true });
  await restart();
  useAppStore.setState({ authUser: { id: userId } });
}

test('a second device takes over the periods and the later choice of the first', async () => {
  await store().setActiveSchoolYear('old');
  const { activeSchoolPeriodId } = store();

  await startDevice();
  await syncSchoolSelection(store);
  expect(store()).toMatchObject({ activeSchoolYearId: 'old', activeSchoolPeriodId });
  expect(await db.schoolPeriods.count()).toBe(2);
});

test('a half-year that was chosen without a network reaches the second device', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  await startDevice({ oberstufe: true });
  await syncSchoolSelection(store);
  const schoolSelectionUpdatedAt = store().settings?.schoolSelectionUpdatedAt;
  const client = account.client;
  account.client = { rpc: async () => ({ error: { message: 'offline' } }) };
  await store().setActiveTerm(3);
  account.client = client;
  await syncSchoolSelection(store);

  await startDevice({ oberstufe: true });
  await store().setSettings({ schoolSelectionUpdatedAt });
  await syncSchoolSelection(store);
  expect(store().activeTerm).toBe(3);
});

test('a late answer does not take back what the pupil has chosen since', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const client = account.client;
  const network = Promise.withResolvers();
  account.client = network.promise;
  const syncing = syncSchoolSelection(store);

  account.client = { rpc: async () => ({ error: { message: 'offline' } }) };
  await store().setActiveSchoolYear('old');
  account.client = client;
  network.resolve(client);
  await syncing;
  expect(store().activeSchoolYearId).toBe('old');
});
