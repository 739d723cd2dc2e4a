import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { pullsEnded } from '#/data/sync/pull.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { demoLiveActivityDay } from '#/timetable/liveActivity/liveActivityDays.ts';
import { registerLiveActivityDevice } from '#/timetable/liveActivity/registrationService.ts';
import { startTestBackend, type TestBackend } from '../../backend/testing/startTestBackend.ts';
import { connectAreas } from './connectAreas.ts';

const account = vi.hoisted(() => ({ client: null as unknown }));

vi.mock('#/shell/appearance/appearance.ts');
vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original()),
  isBackendConfigured: true,
  mayHaveSession: () => false,
  openBackend: async () => account.client,
}));

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
  account.client = backend.newClient();
});
afterAll(async () => {
  await pullsEnded();
  await backend.close();
});

test('signing out on an iPhone removes its registration for Live Activities', async () => {
  const getPushTokens = () => ({
    pushToStartToken: 'token',
    environment: 'production',
    osMajor: 18,
    activities: [],
  });
  pretendNativeShell('ios', { LiveActivityPlugin: { getPushTokens } });
  connectAreas();
  await startWithYear();
  const store = useAppStore.getState;
  expect(await store().signUp('mia@schule.example', 'Geheim-123')).toBeNull();
  const devices = () => backend.sql('select user_id from live_activity_devices');

  await registerLiveActivityDevice(store().authUser?.id, [
    { ...demoLiveActivityDay(0), dayId: '2027-03-22' },
  ]);
  expect(await devices()).toHaveLength(1);
  await store().signOut();
  expect(await devices()).toEqual([]);
});
