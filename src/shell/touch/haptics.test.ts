import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { OBERSTUFE_PASS_POINTS } from '#/data/subjects/gradeScales.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';

const calls: string[] = [];
const record = (name: string) => (options?: object) => {
  calls.push([name, ...Object.values(options ?? {})].join(' '));
  return Promise.resolve();
};

/** Loads the service again, because it checks only once whether there is a native shell. */
async function startHaptics(platform?: 'ios' | 'android', plugins: Record<string, object> = {}) {
  vi.resetModules();
  pretendNativeShell(platform ?? 'web', plugins);
  return import('./haptics.ts');
}

const general = {
  impact: record('impact'),
  notification: record('notification'),
  selectionStart: record('selectionStart'),
  selectionChanged: record('selectionChanged'),
};

beforeEach(() => {
  calls.length = 0;
});
afterEach(() => {
  pretendNativeShell('web');
  vi.unstubAllGlobals();
});

test("the app's own haptics plugin is preferred, but the feedback for a success comes from the general one", async () => {
  const SystemHaptics = { perform: record('perform') };
  const { haptics } = await startHaptics('ios', { SystemHaptics, Haptics: general });
  haptics.light();
  haptics.medium();
  haptics.selection();
  haptics.success();
  await vi.waitFor(() =>
    expect(calls).toEqual([
      'perform click',
      'perform strong',
      'perform tick',
      'notification SUCCESS',
    ]),
  );
});

test('with the general plugin, iOS starts the selection feedback once, Android uses impacts', async () => {
  const ios = await startHaptics('ios', { Haptics: general });
  ios.haptics.selection();
  await vi.waitFor(() => expect(calls).toHaveLength(2));
  ios.haptics.selection();
  await vi.waitFor(() =>
    expect(calls).toEqual(['selectionStart', 'selectionChanged', 'selectionChanged']),
  );

  calls.length = 0;
  const android = await startHaptics('android', { Haptics: general });
  android.haptics.selection();
  android.haptics.medium();
  await vi.waitFor(() => expect(calls.sort()).toEqual(['impact LIGHT', 'impact MEDIUM']));
});

test('a device without haptics causes no error', async () => {
  const { haptics } = await startHaptics('android');
  expect(() => haptics.error()).not.toThrow();
  const web = await startHaptics();
  vi.stubGlobal('navigator', {});
  expect(() => web.haptics.error()).not.toThrow();
});

test('a slider ticks at most every 50 ms, and differently at its ends and the pass mark', async () => {
  const vibrate = vi.fn();
  vi.stubGlobal('navigator', { vibrate });
  const { tickSliderHaptic } = await startHaptics();
  const clock = await import('#/data/base/clock.ts');
  const lastTick = { current: 0 };
  for (const [time, value] of [
    [1000, OBERSTUFE_PASS_POINTS],
    [1049, 6],
    [1050, 7],
    [1100, 15],
  ]) {
    clock.setClock(time);
    tickSliderHaptic(value, 0, 15, lastTick);
  }
  clock.setClock(null);
  expect(vibrate.mock.calls.flat()).toEqual([28, 16, 18]);
});
