import { beforeEach, expect, test } from 'vitest';
import { buildHoliday } from '#/testing/buildRecords.ts';
import { restart, startWithYear, TEST_YEAR } from '#/testing/testStore.ts';
import { now, setClock } from '../../base/clock.ts';
import { DAY_MS } from '../../base/dates.ts';
import { createWeekResolver } from '../../calendar/weekRotation.ts';
import { db } from '../../clients/database.ts';
import type { SchedulePayload } from '../../model/schedulePayload.ts';
import { draftWrite } from '../../timetable/timetableWrite.ts';
import { WEEKS_LOCKED } from '../../years/runningSchool.ts';
import { useAppStore } from '../store.ts';

const store = useAppStore.getState;
const rotation = () => store().settings?.weekRotation;
/** The start times of the lessons, with the names of their weeks. */
const timetable = () =>
  store()
    .lessons.map(({ start, weeks = [] }) => {
      const names = weeks.map((id) => rotation()?.weeks.find((week) => week.id === id)?.name);
      return `${start} ${names.join('+')}`.trim();
    })
    .sort();
const weekId = (name: string) => rotation()?.weeks.find((week) => week.name === name)?.id ?? '';

beforeEach(async () => {
  await startWithYear();
  await store().setSettings({ onboarded: true });
  for (const start of ['08:00', '09:00']) {
    await store().addLesson({ subjectId: 'm', weekday: 1, start, end: '10:00' });
  }
});

test('enableWeekRotation: a second tap changes nothing', async () => {
  await Promise.all([store().enableWeekRotation('copy'), store().enableWeekRotation('copy')]);
  expect(timetable()).toEqual(['08:00 A', '08:00 B', '09:00 A', '09:00 B']);
});

test('copyScheduleWeek: fills an empty week once, and never one with lessons', async () => {
  await store().enableWeekRotation('empty');
  const copy = () => store().copyScheduleWeek(weekId('A'), weekId('B'));
  await Promise.all([copy(), copy()]);
  expect(timetable()).toEqual(['08:00 A', '08:00 B', '09:00 A', '09:00 B']);
});

test('disableWeekRotation: keeps all lessons when the chosen week no longer exists', async () => {
  await store().enableWeekRotation('copy');
  await store().disableWeekRotation('gone');
  expect(store().lessons).toHaveLength(4);
});

test('changing the rotation always gives the settings a later `updatedAt`, even if it was in the future', async () => {
  const updatedAt = new Date(2099, 0, 1).getTime();
  await store().setSettings({ updatedAt });
  await store().enableWeekRotation('empty');
  expect(store().settings?.updatedAt).toBeGreaterThan(updatedAt);
});

test('enableWeekRotation: week B starts as a copy of week A or empty', async () => {
  await store().enableWeekRotation('empty');
  expect(timetable()).toEqual(['08:00 A', '09:00 A']);
  await store().disableWeekRotation(weekId('A'));
  expect(timetable()).toEqual(['08:00', '09:00']);

  await store().enableWeekRotation('copy');
  await restart();
  expect(timetable()).toEqual(['08:00 A', '08:00 B', '09:00 A', '09:00 B']);
});

test('switching the rotation on or off leaves lessons as old as they were', async () => {
  const { updatedAt: before = 0 } = store().lessons[0];
  setClock(now() + DAY_MS);
  const oldest = () => store().lessons.filter(({ updatedAt = 0 }) => updatedAt < before + DAY_MS);
  await store().enableWeekRotation('copy');
  expect(oldest()).toHaveLength(4);
  await store().disableWeekRotation(weekId('A'));
  expect(oldest()).toHaveLength(2);
  setClock(null);
});

test('addScheduleWeek: copies a week; the copy gets a default name when none is entered', async () => {
  await store().enableWeekRotation('empty');
  await store().addScheduleWeek({ name: ' ', copyFromWeekId: weekId('A') });
  expect(timetable()).toEqual(['08:00 A', '08:00 Woche 3', '09:00 A', '09:00 Woche 3']);
  expect(rotation()?.pattern).toHaveLength(3);
});

test('deleteScheduleWeek: deletes lessons that take place only in this week, with their changes', async () => {
  await store().enableWeekRotation('empty');
  await store().addScheduleWeek({ name: 'C' });
  const [first] = store().lessons;
  await store().updateLesson(first.id, { weeks: [weekId('A'), weekId('B')] });
  for (const { id: lessonId } of store().lessons) {
    await store().setLessonChange({ lessonId, date: 0, kind: 'entfall' });
  }
  await store().deleteScheduleWeek(weekId('A'));
  expect(timetable()).toEqual([`${first.start} B`]);
  expect(store().lessonChanges).toMatchObject([{ lessonId: first.id }]);

  // The rotation ends when one week is left.
  await store().deleteScheduleWeek(weekId('C'));
  await restart();
  expect(timetable()).toEqual([first.start]);
  expect(store().settings).not.toHaveProperty('weekRotation');
});

test('today stays in the same week of the rotation when weeks are added or removed', async () => {
  await store().enableWeekRotation('copy');
  const nameNow = () =>
    rotation()?.weeks.find(({ id }) => id === createWeekResolver(rotation())(new Date(now())))
      ?.name;
  setClock(now() + 3 * 7 * DAY_MS);
  const names = [nameNow()];
  await store().addScheduleWeek({ name: 'C' });
  names.push(nameNow());
  const pattern = ['A', 'C', 'B', 'C', 'A'].map(weekId);
  await store().updateWeekRotation({ pattern });
  names.push(nameNow());
  await store().deleteScheduleWeek(weekId('A'));
  names.push(nameNow());
  const photo = { rows: [] };
  await store().writeTimetable((stored) => draftWrite(photo, { mode: 'new_week' }, stored));
  names.push(nameNow());
  setClock(null);
  expect(names).toEqual(['B', 'B', 'B', 'B', 'B']);
});

test('after skipped holidays, today stays in the same week of the rotation when a timetable photo adds a week', async () => {
  setClock(new Date(2026, 9, 28).getTime());
  await store().setSettings({ region: { country: 'DE', subdivision: 'DE-BY' } });
  await store().enableWeekRotation('copy');
  await store().updateWeekRotation({ skipHolidayWeeks: true });
  const holidays = [buildHoliday('Herbst', '2026-11-02', '2026-11-06')];
  await db.holidays.bulkAdd(holidays);
  setClock(new Date(2026, 10, 11).getTime());
  const weekNow = () => createWeekResolver(rotation(), holidays)(new Date(now()));
  const before = weekNow();
  await store().writeTimetable((stored) => draftWrite({ rows: [] }, { mode: 'new_week' }, stored));
  const after = weekNow();
  setClock(null);
  expect([before, after]).toEqual([weekId('B'), weekId('B')]);
});

test('while an earlier year is shown or active again, nothing changes the weeks of the present one', async () => {
  setClock(new Date(2026, 10, 2).getTime());
  await store().enableWeekRotation('copy');
  const [before, week] = [[rotation(), timetable()], weekId('B')];
  await db.schoolYears.add({ ...TEST_YEAR, id: 'earlier', startDate: 0, active: false });
  const lesson = { subjectId: 'm', schoolYearId: 'earlier', start: '08:00', end: '09:00' };
  await store().addLesson({ ...lesson, weekday: 1, weeks: [week] });
  await store().viewSchoolYear('earlier');

  const cycle = { anchorMonday: '2026-11-02', anchorIndex: 0, skipHolidayWeeks: false };
  const weekRotation = { ...cycle, pattern: ['A', 'B', 'C'] };
  const shared: SchedulePayload = { version: 1, weekRotation, subjects: [], lessons: [] };
  for (const change of [
    () => store().disableWeekRotation(week),
    () => store().addScheduleWeek({ name: 'C' }),
    () => store().importSharedSchedule(shared, 'replace'),
  ]) {
    await expect(change()).rejects.toThrow(WEEKS_LOCKED);
  }
  expect(store().lessons).toMatchObject([{ weeks: [week] }]);
  await store().setActiveSchoolYear('earlier');
  await expect(store().disableWeekRotation(week)).rejects.toThrow(WEEKS_LOCKED);
  await store().setActiveSchoolYear('year');
  expect([rotation(), timetable()]).toEqual(before);
  setClock(null);
});
