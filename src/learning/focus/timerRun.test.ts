import { expect, test } from 'vitest';
import { defaultFocusTimerState, type FocusTimerState } from '#/data/device/focusTimerState.ts';
import { advanceFocusTimer } from './timerRun.ts';

const MINUTE = 60_000;

function advance(fields: Partial<FocusTimerState>, minute: number) {
  const run = { ...defaultFocusTimerState(), running: true, segStart: 0, sessionStart: 0 };
  return advanceFocusTimer({ ...run, ...fields }, minute * MINUTE);
}

test('a pomodoro catches up on the phases that ended while the device slept', () => {
  expect(advance({}, 40)).toMatchObject({
    transitions: ['focus-end', 'break-end'],
    next: { phase: 'focus', cycles: 1, focusAccum: 25 * MINUTE, segStart: 30 * MINUTE },
  });
  expect(advance({}, 25).next.phase).toBe('break');
});

test('a paused timer does not go on', () => {
  expect(advance({ running: false, segStart: null }, 999).transitions).toEqual([]);
});

/** A run that was paused after some minutes of focus and resumed at a later minute. */
const resumed = (after: number, at: number) => ({
  phaseBase: after * MINUTE,
  segStart: at * MINUTE,
});

test.each<[rule: string, fields: Partial<FocusTimerState>, minutes: number, hitsLimit: boolean]>([
  ['a countdown ends after 30 minutes', { mode: 'timer' }, 30, false],
  ['the stopwatch stops at the limit of four hours', { mode: 'stopwatch' }, 240, true],
  ['the focus time of a pomodoro excludes its breaks', {}, 200, true],
  ['a pomodoro can reach the limit in a break', { pomoBreakMin: 10 }, 175, true],
  [
    'in a run of an older version, the limit includes pauses',
    { mode: 'timer', timerMin: 180, ...resumed(60, 130) },
    170,
    true,
  ],
  ['resuming after the limit adds no time', { mode: 'stopwatch', ...resumed(20, 300) }, 20, true],
])('a timer that is checked after ten hours: %s', (_rule, fields, minutes, hitsLimit) => {
  const { finishedFocusMs, autoStopped = false } = advance(fields, 600);
  expect([finishedFocusMs, autoStopped]).toEqual([minutes * MINUTE, hitsLimit]);
});
