import { expect, test } from 'vitest';
import { noWeekResolver } from '#/data/calendar/dayTimeline.ts';
import type { Lesson } from '#/data/model/records.ts';
import { DEFAULT_NOTIFICATION_SETTINGS as DEFAULTS } from '#/data/model/settings.ts';
import { notificationIdForKey } from '#/data/services/localNotificationService.ts';
import { buildAbsence, buildHoliday, buildLesson, buildSubject } from '#/testing/buildRecords.ts';
import { planLessonReminders, type ReminderTimetable } from './lessonReminders.ts';
import { pushNotification } from './pushMessage.ts';

/** A local time in 2026. */
const at = (time: string) => new Date(`2026-${time}`).getTime();
// A Monday.
const NOW = at('03-23T12:00');
const maths = buildSubject({ name: 'Mathe', room: '204' });

test('notification ids are the same as in earlier versions', () => {
  expect(['abc', 'focus-phase-end'].map(notificationIdForKey)).toEqual([440920331, 832877210]);
});

/** Here, weekdays count from 1 for Sunday; those of lessons count from 0. */
const weekly = (weekday: number, hour: number, minute: number) => ({
  on: { weekday, hour, minute },
  repeats: true,
});
const dated = (...times: string[]) => times.map((time) => ({ at: new Date(at(time)) }));
const easter = { holidays: [buildHoliday('Ostern', '2026-03-24', '2026-04-06')] };
const rotation = {
  weekOf: (date: Date) =>
    Math.floor((date.getDate() - 23 + 31 * (date.getMonth() - 2)) / 7) % 2 ? 'B' : 'A',
};

test('a lesson of a day on which the pupil is away has no reminder', () => {
  const startDate = at('03-24T00:00');
  const away = buildAbsence({ kind: 'schulveranstaltung', startDate });
  const dates = planLesson({}, { absences: [away] }).map(({ schedule }) => schedule.at?.getDate());
  expect(dates).toEqual([31, 7]);
});

function planLesson(fields: Partial<Lesson>, timetable: Partial<ReminderTimetable> = {}) {
  const settings = { ...DEFAULTS, lessonStart: { ...DEFAULTS.lessonStart, enabled: true } };
  return planLessonReminders(NOW, settings, {
    lessons: [buildLesson({ id: 'l', subjectId: maths.id, weekday: 2, ...fields })],
    lessonChanges: [],
    subjects: [maths],
    absences: [],
    activeSchoolYearId: 'year',
    weekOf: noWeekResolver,
    holidays: [],
    ...timetable,
  });
}

test.each<[rule: string, Partial<Lesson>, Partial<ReminderTimetable>, schedules: object[]]>([
  ['an ordinary lesson repeats weekly', {}, {}, [weekly(3, 7, 50)]],
  ['a reminder can be on the previous day', { start: '00:05' }, {}, [weekly(2, 23, 55)]],
  ['holidays are left out', {}, easter, dated('04-07T07:50', '04-14T07:50')],
  [
    'holidays that begin after the next lesson are left out, too',
    {},
    { holidays: [buildHoliday('Ostern', '2026-03-30', '2026-04-10')] },
    dated('03-24T07:50', '04-14T07:50'),
  ],
  [
    'a lesson of A weeks has reminders only in these weeks',
    { weeks: ['A'] },
    rotation,
    dated('03-24T07:50', '04-07T07:50'),
  ],
  [
    'a cancelled lesson is left out',
    {},
    { lessonChanges: [{ id: 'c', lessonId: 'l', date: at('03-24T00:00'), kind: 'entfall' }] },
    dated('03-31T07:50', '04-07T07:50'),
  ],
  ['a past lesson is left out', { weeks: ['A'], weekday: 1 }, rotation, dated('04-06T07:50')],
  ['no reminder for a lesson at the weekend', { weekday: 6 }, {}, []],
  ['no reminder for a lesson of another year', { schoolYearId: 'old' }, {}, []],
  ['no reminder for a lesson without a subject', { subjectId: 'gone' }, {}, []],
])('lesson reminders: %s', (_rule, fields, timetable, schedules) => {
  expect(planLesson(fields, timetable).map(({ schedule }) => schedule)).toEqual(schedules);
});

test('a lesson reminder contains the room, and one for a single date has the date in its key', () => {
  expect(planLesson({})).toMatchObject([{ key: 'lesson-l', body: 'Mathe in 10 Min · 204' }]);
  expect(planLesson({ room: 'Aula' }, easter)[0]).toMatchObject({
    key: 'lesson-l-Tue Apr 07 2026',
    body: 'Mathe in 10 Min · Aula',
  });
});

test.each<[message: string, title: string, options: object]>([
  ['{"title":"Hi"}', 'Hi', { data: { url: '/' }, renotify: false, requireInteraction: false }],
  ['{"title":"Hi","url":"/a","data":{"url":"/b"}}', 'Hi', { data: { url: '/b' } }],
  // Without a tag, a browser would reject `renotify`.
  ['{"title":"Hi","renotify":true}', 'Hi', { renotify: false }],
  ['{"title":"Hi","renotify":true,"tag":"t"}', 'Hi', { renotify: true, tag: 't' }],
  ['Nur Text', 'pultino', { body: 'Nur Text', icon: '/icon.png' }],
])('the notification for the push message %s', (message, title, options) => {
  expect(pushNotification(message)).toMatchObject({ title, options });
});
