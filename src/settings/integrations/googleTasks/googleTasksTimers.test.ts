import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { triggerGoogleTasksSync } from './googleTasksModule.ts';
import {
  scheduleGoogleTasksSync,
  startGoogleTasksInterval,
  stopGoogleTasksTimers,
} from './googleTasksTimers.ts';

vi.mock('./googleTasksModule.ts');

function syncsInNext(ms: number): number {
  vi.mocked(triggerGoogleTasksSync).mockClear();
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
  expect(triggerGoogleTasksSync).toHaveBeenCalledTimes(1);
  expect(syncsInNext(600_000)).toBe(2);
});

test('changes are synced together, three seconds after the last one', () => {
  startGoogleTasksInterval();
  scheduleGoogleTasksSync();
  expect(syncsInNext(2000)).toBe(0);
  scheduleGoogleTasksSync();
  expect([syncsInNext(2999), syncsInNext(1)]).toEqual([0, 1]);
});

test('once the timers are stopped, neither earlier nor later changes are synced', () => {
  startGoogleTasksInterval();
  scheduleGoogleTasksSync();
  stopGoogleTasksTimers();
  scheduleGoogleTasksSync();
  expect(syncsInNext(3000)).toBe(0);
});
