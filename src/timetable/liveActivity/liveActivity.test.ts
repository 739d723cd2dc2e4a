import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { dayKeyToMs } from '#/data/base/dates.ts';
import { db } from '#/data/clients/database.ts';
import { normalizeSettings } from '#/data/model/normalizeSettings.ts';
import type { LessonChange } from '#/data/model/records.ts';
import { DEFAULT_NOTIFICATION_SETTINGS } from '#/data/model/settings.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { buildHoliday, buildLesson, buildSubject } from '#/testing/buildRecords.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import type { LiveActivityDay } from './liveActivityDays.ts';
import { syncLessonLiveActivity } from './liveActivityService.ts';
import { forgetLiveActivityRegistration } from './registrationService.ts';

const { invoke, fetchHolidaysOfYears } = vi.hoisted(() => ({
  invoke: vi.fn(),
  fetchHolidaysOfYears: vi.fn(),
}));
vi.mock('#/data/services/holidayService.ts', () => ({ fetchHolidaysOfYears }));
vi.mock('#/data/clients/backend.ts', () => ({
  isBackendConfigured: false,
  openBackend: async () => ({ functions: { invoke } }),
}));

const plugin = {
  isSupported: () => ({ available: true, enabled: true }),
  syncSchedule: vi.fn((_options: { days: LiveActivityDay[] }) => ({})),
  endActivity: vi.fn(),
  getPushTokens: vi.fn(),
  addListener() {},
};

let state: AppData;
const sync = () => syncLessonLiveActivity(() => state);
const handedDays = () => plugin.syncSchedule.mock.lastCall?.[0].days ?? [];

function settings(enabled: boolean, fields?: object) {
  const notifications = { ...DEFAULT_NOTIFICATION_SETTINGS, liveActivities: { enabled } };
  const weeks = ['a', 'b'].map((id) => ({ id, name: id }));
  const rotation = { weeks, pattern: ['a', 'b'], anchorMonday: '2027-03-22', anchorIndex: 0 };
  const weekRotation = { ...rotation, skipHolidayWeeks: false, ...fields };
  return normalizeSettings({ notifications, weekRotation });
}

function addChange(lessonId: string, day: string, fields: Partial<LessonChange>) {
  const date = dayKeyToMs(day);
  return db.lessonChanges.add({ id: lessonId + day, lessonId, date, kind: 'entfall', ...fields });
}

beforeEach(async () => {
  vi.clearAllMocks();
  forgetLiveActivityRegistration();
  await db.lessonChanges.clear();
  // A Monday. The next two weeks are synchronised; the clocks change on the Sunday between them.
  setClock(new Date(2027, 2, 22, 6).getTime());
  pretendNativeShell('ios', { LiveActivityPlugin: plugin });
  plugin.getPushTokens.mockReturnValue({ pushToStartToken: 'token', activities: [] });
  invoke.mockResolvedValue({ error: null });
  fetchHolidaysOfYears.mockResolvedValue([buildHoliday('Ostern', '2027-03-26', '2027-03-26')]);
  state = {
    authUser: { id: 'anna' },
    settings: settings(true),
    schoolYears: [],
    activeSchoolYearId: null,
    allYearAbsences: [],
    subjects: [
      buildSubject({ id: 'maths', teacher: 'Berger', room: '204', color: '#a1b2c3' }),
      buildSubject({ id: 'art', name: 'Kunst', short: 'Inf5x', color: '#abc' }),
    ],
    lessons: [
      buildLesson({ id: 'double', subjectId: 'maths', end: '09:30' }),
      buildLesson({ id: 'onlyB', subjectId: 'art', start: '10:00', end: '10:45', weeks: ['b'] }),
      buildLesson({ id: 'friday', subjectId: 'maths', weekday: 5 }),
    ],
  } as Partial<AppData> as AppData;
});
afterEach(() => setClock(null));

test('each day has the right lessons, with rotation weeks, changes, holidays and summer time', async () => {
  await addChange('onlyB', '2027-03-29', { kind: 'verlegung', start: '07:00', end: '07:45' });
  await addChange('double', '2027-03-29', {
    kind: 'vertretung',
    subjectId: 'art',
    teacher: '$ulz',
  });
  await addChange('friday', '2027-04-02', { kind: 'entfall' });
  await sync();

  expect(handedDays()).toMatchObject([
    {
      dayId: '2027-03-22',
      activityStartTime: '2027-03-22T06:30:00.000Z',
      activityEndTime: '2027-03-22T08:35:00.000Z',
      lessons: [
        { subjectShort: 'MAT', subjectColorHex: '#A1B2C3', room: '204', teacher: 'Berger' },
      ],
    },
    {
      dayId: '2027-03-29',
      activityStartTime: '2027-03-29T04:30:00.000Z',
      lessons: [
        { lessonId: 'onlyB', lessonNumber: 1, subjectShort: 'INF5', subjectColorHex: '#6366F1' },
        { lessonId: 'double', lessonNumber: 2, subjectName: 'Kunst', teacher: 'Schulz' },
      ],
    },
  ]);
});

test('a rotation that skips holiday weeks loads the holidays since its first year', async () => {
  state.settings = settings(true, { anchorMonday: '2026-09-14', skipHolidayWeeks: true });
  await sync();
  expect(fetchHolidaysOfYears).toHaveBeenCalledWith(expect.anything(), 2026, 2028);
});

test('the same registration is sent once for each account, and again after a failure', async () => {
  invoke.mockResolvedValueOnce({ error: new Error('offline') });
  await Promise.all([sync(), sync(), sync()]);
  expect(plugin.syncSchedule).toHaveBeenCalledOnce();
  await sync();
  await sync();
  expect(invoke).toHaveBeenCalledTimes(2);

  state.authUser = { id: 'ben' };
  await sync();
  expect(invoke).toHaveBeenCalledTimes(3);
});

test('a change made while the backend answers reaches the lock screen', async () => {
  invoke.mockImplementationOnce(async () => {
    const lessons = state.lessons.map((lesson) => ({ ...lesson, room: '301' }));
    state = { ...state, lessons };
    void sync();
    return { error: null };
  });
  await sync();
  expect(handedDays()[0].lessons[0].room).toBe('301');
});

test('without a push token the device is not registered', async () => {
  plugin.getPushTokens.mockReturnValue({ activities: [] });
  await sync();
  expect(plugin.syncSchedule).toHaveBeenCalledOnce();
  expect(invoke).not.toHaveBeenCalled();
});

test('live activities end and are unregistered if they are switched off during a synchronisation', async () => {
  fetchHolidaysOfYears.mockImplementation(async () => {
    state = { ...state, settings: settings(false) };
    return [];
  });
  await sync();
  expect(plugin.syncSchedule).not.toHaveBeenCalled();
  expect(plugin.endActivity).toHaveBeenCalledOnce();
  expect(invoke.mock.lastCall?.[1].body).toMatchObject({ enabled: false, days: [] });
});
