import { expect, test } from 'vitest';
import { normalizeGradingConfig, normalizeSettings } from './normalizeSettings.ts';
import {
  type AppSettings,
  DEFAULT_ABSENCE_SETTINGS,
  DEFAULT_GRADING_CONFIG,
  DEFAULT_NOTIFICATION_SETTINGS,
  DEFAULT_SETTINGS,
} from './settings.ts';

test.each<[rule: string, stored: object, expected: Partial<AppSettings>]>([
  ['an old accent colour', { accent: 'emerald' }, { colorTheme: 'forest', system: 'deutschland' }],
  ['a known theme', { colorTheme: 'violet' }, { colorTheme: 'violet' }],
  ['an old theme', { colorTheme: 'indigo', accent: 'pink' }, { colorTheme: 'midnight' }],
  ['an unknown theme', { colorTheme: 'toString' }, { colorTheme: 'midnight' }],
  ['an old grading system', { system: 'bayern' }, { system: 'deutschland' }],
  ['reduced animation', { animationLevel: 'reduced' }, { animationLevel: 'minimal' }],
  ['unknown animation', { animationLevel: 'none' }, { animationLevel: 'rich' }],
  [
    'an unknown card style next to a known pattern',
    { cardStyle: 'glass', bgPattern: 'dots' },
    { cardStyle: 'tinted', bgPattern: 'dots' },
  ],
  [
    'timetable sharing that is switched off stays off',
    { shareScheduleWithFriends: false },
    { shareScheduleWithFriends: false },
  ],
  ['settings from before sharing was on by default', {}, { scheduleShareDefaultMigrated: false }],
  [
    'a list in place of a map',
    { homeworkFriendEnabledByUserId: [] },
    { homeworkFriendEnabledByUserId: {} },
  ],
  ['a text in place of a list', { dismissedFriendTaskIds: 'a' }, { dismissedFriendTaskIds: [] }],
  ['an empty region', { region: null, name: '' }, { region: { country: 'DE' }, name: '' }],
  [
    'own categories with a blank, built-in or repeated id are removed',
    {
      customSubjectCategories: [
        { id: ' a ', label: ' A ', color: 'red' },
        { id: 'a', label: 'B' },
        { id: 'hauptfach', label: 'C' },
        { id: ' ', label: 'D' },
        null,
      ],
    },
    { customSubjectCategories: [{ id: 'a', label: 'A' }] },
  ],
  [
    'impossible absence rules',
    { absences: { excuseDeadlineSchoolDays: -2, unit: 'weeks' } },
    { absences: DEFAULT_ABSENCE_SETTINGS },
  ],
  [
    'incomplete notification settings',
    { notifications: { homework: { hoursBefore: 6 } } },
    {
      notifications: {
        ...DEFAULT_NOTIFICATION_SETTINGS,
        homework: { enabled: true, hoursBefore: 6, isOwnTime: false },
      },
    },
  ],
  [
    'the 12 hours of earlier versions, unless the pupil has chosen them',
    {
      notifications: {
        homework: { hoursBefore: 12 },
        exam: { hoursBefore: 12, isOwnTime: true },
        excuse: { hoursBefore: 12 },
      },
    },
    {
      notifications: {
        ...DEFAULT_NOTIFICATION_SETTINGS,
        exam: { enabled: true, daysBefore: 3, hoursBefore: 12, isOwnTime: true },
        excuse: { enabled: true, hoursBefore: 12 },
      },
    },
  ],
  [
    '12 hours that the pupil has chosen on a device with an earlier version',
    { notifications: { homework: { hoursBefore: 12, isOwnTime: false } } },
    {
      notifications: {
        ...DEFAULT_NOTIFICATION_SETTINGS,
        homework: { enabled: true, hoursBefore: 12, isOwnTime: false },
      },
    },
  ],
])('normalizeSettings: %s', (_rule, stored, expected) => {
  const settings = normalizeSettings({ id: 'old', ...stored });
  expect(settings).toMatchObject({ id: 'app', ...expected });
  expect(normalizeSettings(settings)).toEqual(settings);
});

test.each<[stored: unknown, kept: number | undefined]>([
  [0, 0],
  [80, 80],
  [81, undefined],
  [-1, undefined],
  ['50', undefined],
])('normalizeSettings: card transparency %j becomes %j', (cardTransparency, kept) => {
  const settings = normalizeSettings({ cardTransparency });
  expect(settings.cardTransparency).toBe(kept);
  expect('cardTransparency' in settings).toBe(kept !== undefined);
});

test('normalizeSettings: without stored settings, it returns a new copy of the defaults', () => {
  const settings = normalizeSettings();
  expect(settings).toEqual({ ...DEFAULT_SETTINGS, id: 'app' });

  settings.notifications.homework.hoursBefore = 1;
  normalizeSettings({}).gradingConfig.oberstufe.kindWeights.klausur.haupt = 9;
  normalizeSettings({}).notifications.exam.daysBefore = 9;
  expect(normalizeSettings({})).toEqual({
    ...DEFAULT_SETTINGS,
    id: 'app',
    scheduleShareDefaultMigrated: false,
  });
});

test('normalizeSettings: retired fields are removed, unknown fields of newer versions are kept', () => {
  const settings = normalizeSettings({ density: 'compact', invented: 1 });
  expect(settings).not.toHaveProperty('density');
  expect(settings).toHaveProperty('invented', 1);
});

test('normalizeGradingConfig removes invalid kinds and adds missing values', () => {
  const quiz = { id: 'k1', label: 'Quiz', weighting: 'rest' };
  const klausur = { haupt: 3, neben: 2 };
  const config = normalizeGradingConfig({
    enabledBuiltinKinds: ['klausur', 'quiz'],
    customKinds: [quiz, { id: 'k2', label: 'X', weighting: 'big' }],
    oberstufe: { kindWeights: { klausur }, allowPerGradeWeight: false },
  });

  expect(config).toEqual({
    ...DEFAULT_GRADING_CONFIG,
    enabledBuiltinKinds: ['klausur'],
    customKinds: [quiz],
    oberstufe: {
      allowPerGradeWeight: false,
      kindWeights: { ...DEFAULT_GRADING_CONFIG.oberstufe.kindWeights, klausur },
    },
  });
});
