import { type Fields, isRecord } from '#/data/base/isRecord.ts';
import { type AppSettings, DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { isRegion, storedProfile } from './recordReaders.ts';
import {
  type Check,
  checkedFields,
  isFlag,
  isListOf,
  isNumber,
  isOneOf,
  isText,
} from './valueReaders.ts';

type SettingsChecks = { [Name in keyof AppSettings]-?: Check };

const CHECKS: SettingsChecks = {
  ...(Object.fromEntries(
    Object.entries(DEFAULT_SETTINGS).map(([name, value]) => [name, isLike(value)]),
  ) as Record<keyof typeof DEFAULT_SETTINGS, Check>),
  id: isText,
  updatedAt: isNumber,
  theme: isOneOf('light', 'dark', 'auto'),
  dashboardGreetingStyle: isOneOf('casual', 'formal', 'fun'),
  subjectGroupingMode: isOneOf('level', 'custom', 'none'),
  fontScale: (value) => isNumber(value) && value >= 0.5 && value <= 2,
  averageDigits: isOneOf(1, 2, 3),
  gradingConfig: isGradingConfig,
  region: isRegion,
  mySchoolId: (value) => value === null || isText(value),
  name: isText,
  avatarUrl: isText,
  birthDate: (value) => isText(value) && /^\d{4}-\d{2}-\d{2}$/.test(value),
  aiConsentAccepted: isFlag,
  school: isText,
  classLevel: isText,
  schoolType: isOneOf('H', 'R', 'G', 'F', 'B'),
  weekRotation: isWeekRotation,
  cardTransparency: isNumber,
  homeworkSharingMode: isOneOf('friends', 'klasse'),
  socialEulaAccepted: isFlag,
  dsbPromptDismissed: isFlag,
  classReminderSnoozedUntil: isNumber,
  classReminderSnoozeCount: isNumber,
  schoolSelectionUpdatedAt: isNumber,
};

/** The settings of a backup file that the app can work with. */
export function readBackupSettings(stored: Fields): Partial<AppSettings> {
  return checkedFields<AppSettings>(stored, CHECKS);
}

/** Whether a value has the type of the example, and its fields those of the example's. */
function isLike(example: unknown): Check {
  if (Array.isArray(example)) return Array.isArray;
  if (!isRecord(example)) return (value) => typeof value === typeof example;
  const fields = Object.entries(example).map(([name, field]) => [name, isLike(field)] as const);
  return (value) =>
    isRecord(value) && fields.every(([name, check]) => !(name in value) || check(value[name]));
}

function isGradingConfig(value: unknown): boolean {
  if (!isRecord(value) || !isLike(DEFAULT_SETTINGS.gradingConfig)(value)) return false;
  const { deutschland } = value;
  return !isRecord(deutschland) || storedProfile(deutschland.defaultProfile) !== undefined;
}

function isWeekRotation(value: unknown): boolean {
  if (!isRecord(value)) return false;
  const { weeks, pattern, anchorMonday, anchorIndex, skipHolidayWeeks } = value;
  const isWeek = (week: unknown) => isRecord(week) && isText(week.id) && isText(week.name);
  return (
    isListOf(isWeek)(weeks) &&
    isListOf(isText)(pattern) &&
    isText(anchorMonday) &&
    isNumber(anchorIndex) &&
    isFlag(skipHolidayWeeks)
  );
}
