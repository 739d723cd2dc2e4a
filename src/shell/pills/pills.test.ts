import { expect, test } from 'vitest';
import { defaultFocusTimerState, type FocusTimerState } from '#/data/device/focusTimerState.ts';
import type { Lesson } from '#/data/model/records.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import {
  expandedPill,
  focusPill,
  type PillChoice,
  type PillId,
  type StatusPill,
  schoolPill,
} from './pills.ts';

const TUESDAY = 2;
const english = buildSubject({ id: 'english', name: 'Englisch' });
const lesson = (start: string, end: string): Lesson => ({
  id: start,
  subjectId: 'english',
  weekday: TUESDAY,
  start,
  end,
});

const LESSONS = [lesson('08:45', '10:15'), lesson('10:30', '11:15'), lesson('14:00', '14:45')];

test.each<[time: string, id: PillId | null, remaining?: string, pct?: number]>([
  ['08:44:00', null],
  ['09:30:00', 'lesson', 'noch 45min', 50],
  ['10:19:30', 'pause', 'in 11 min', 30],
  ['12:00:00', 'pause', '14:00 Uhr', 27],
  ['14:45:00', null],
])('at %s the school pill is: %s %s', (time, id, remaining, pct) => {
  const date = new Date(`2026-09-01T${time}`);
  const pill = schoolPill(LESSONS, [english], date);
  expect(pill?.id ?? null).toBe(id);
  expect(pill?.remaining).toBe(remaining);
  expect(pill && Math.round(pill.pct)).toBe(pct ?? null);
});

const MINUTE = 60_000;
const NOW = 100 * MINUTE;

test.each<[rule: string, Partial<FocusTimerState>, remaining?: string, pct?: number]>([
  ['is absent before the timer has started', {}],
  [
    'shows the time of a paused stopwatch',
    { mode: 'stopwatch', sessionStart: 1, phaseBase: 12.5 * MINUTE },
    '12:30',
    50,
  ],
  [
    'shows the remaining time of a resumed pomodoro',
    { running: true, sessionStart: 1, phaseBase: 5 * MINUTE, segStart: NOW - 5 * MINUTE },
    '15:00',
    40,
  ],
  [
    'shows 00:00 for a timer beyond its end',
    { mode: 'timer', running: true, sessionStart: 1, segStart: 0 },
    '00:00',
    100,
  ],
])('the focus pill %s', (_rule, state, remaining, pct) => {
  const pill = focusPill({ ...defaultFocusTimerState(), ...state }, [], NOW);
  expect(pill?.remaining).toBe(remaining);
  expect(pill?.pct).toBe(pct);
});

test.each<[rule: string, present: PillId[], choice: PillChoice, expanded: PillId | null]>([
  ['the most important one', ['announcement', 'focus'], null, 'announcement'],
  ['the chosen one', ['demo', 'lesson'], 'lesson', 'lesson'],
  ['the most important one when the chosen one is gone', ['demo', 'focus'], 'lesson', 'demo'],
  ['none after collapsing all', ['demo', 'lesson'], 'none', null],
])('the expanded pill is %s', (_rule, present, choice, expanded) => {
  const pills = present.map((id) => ({ id }) as StatusPill);
  expect(expandedPill(pills, choice)).toBe(expanded);
});
