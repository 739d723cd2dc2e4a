import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { triggerGoogleTasksSync } from './googleTasksModule.ts';
import {
  scheduleGoogleTasksSync,
  startGoogleTasksInterval,
  stopGoogleTasksTimers,
} from './googleTasksTimers.ts';

vi.mock('./googleTasksModule.ts');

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

test('tasks are synced at once and then every five minutes, even if the interval is started twice', () => {
  startGoogleTasksInterval();
  startGoogleTasksInterval();
  expect([syncsAfter(0), syncsAfter(600_000)]).toEqual([1, 3]);
});

test('changes are synced together, three seconds after the last one, and not at all after the timers are stopped', () => {
  startGoogleTasksInterval();
  scheduleGoogleTasksSync();
  syncsAfter(2000);
  scheduleGoogleTasksSync();
  expect([syncsAfter(2999), syncsAfter(1)]).toEqual([1, 2]);

  scheduleGoogleTasksSync();
  stopGoogleTasksTimers();
  scheduleGoogleTasksSync();
  expect(syncsAfter(3000)).toBe(2);
});
