import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getGoogleTasksConnection, triggerGoogleTasksSync } from './googleTasksModule.ts';
import {
  followGoogleTasksIfConnected,
  scheduleGoogleTasksSync,
  stopGoogleTasksTimers,
} from './googleTasksTimers.ts';

vi.mock('./googleTasksModule.ts');

const CONNECTION = { connectedAt: 1, lastSyncedAt: null, lastSyncError: null };

function syncsAfter(ms: number): number {
  vi.advanceTimersByTime(ms);
  return vi.mocked(triggerGoogleTasksSync).mock.calls.length;
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.resetAllMocks();
});
afterEach(() => {
  stopGoogleTasksTimers();
  vi.useRealTimers();
});

test('changes are synced once, three seconds after the last, and not after a stop', () => {
  scheduleGoogleTasksSync();
  syncsAfter(2000);
  scheduleGoogleTasksSync();
  expect([syncsAfter(2999), syncsAfter(1)]).toEqual([0, 1]);

  scheduleGoogleTasksSync();
  stopGoogleTasksTimers();
  expect(syncsAfter(3000)).toBe(1);
});

test.each([
  ['with a connection', CONNECTION, false, 3],
  ['without one', null, false, 0],
  ['after a sign-out during the read', CONNECTION, true, 0],
])('syncs in ten minutes %s', async (_case, connection, isStopped, syncs) => {
  vi.mocked(getGoogleTasksConnection).mockResolvedValue(connection);
  const starts = [followGoogleTasksIfConnected(), followGoogleTasksIfConnected()];
  if (isStopped) stopGoogleTasksTimers();
  await Promise.all(starts);
  expect(syncsAfter(600_000)).toBe(syncs);
});
