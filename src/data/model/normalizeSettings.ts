import { now } from '../base/clock.ts';
import { type Fields, isRecord } from '../base/isRecord.ts';
import type { BuiltinGradeKind } from './records.ts';
import {
  type AbsenceSettings,
  type AppSettings,
  BUILTIN_GRADE_KINDS,
  type CustomGradeKind,
  DEFAULT_ABSENCE_SETTINGS,
  DEFAULT_GRADING_CONFIG,
  DEFAULT_NOTIFICATION_SETTINGS,
  DEFAULT_SETTINGS,
  type GradingConfig,
  type NotificationSettings,
  type SubjectCategory,
} from './settings.ts';

export const COLOR_THEME_IDS = [
  'ocean',
  'sunset',
  'forest',
  'rose',
  'crimson',
  'sunshine',
  'mono',
  'rainbow',
  'midnight',
  'latte',
  'nord',
  'grape',
  'sage',
  'lime',
  'fuchsia',
  'sakura',
  'violet',
  'petrol',
  'copper',
  'graphite',
  'coast',
] as const;

/** Colours of earlier versions and the themes that took their place. */
const LEGACY_THEME_IDS = new Map<unknown, string>([
  ['indigo', 'midnight'],
  ['pink', 'rose'],
  ['emerald', 'forest'],
  ['green', 'forest'],
  ['amber', 'sunset'],
  ['orange', 'sunset'],
  ['sky', 'ocean'],
  ['blue', 'ocean'],
]);

/** Checks a field: returns the value to keep, or undefined for the default. */
type FieldRule<T> = (value: unknown) => T | undefined;

/** Fields without a rule are kept as they are. */
const FIELD_RULES: { [Name in keyof AppSettings]?: FieldRule<AppSettings[Name]> } = {
  system: oneOf('deutschland', 'oberstufe', 'austria'),
  gradingConfig: normalizeGradingConfig,
  animationLevel: (value) => (value === 'reduced' ? 'minimal' : oneOf('rich', 'minimal')(value)),
  bgIntensity: oneOf('white', 'light', 'medium', 'strong'),
  bgPattern: oneOf('none', 'grid', 'lines', 'dots', 'chalk', 'formulas'),
  colorStyle: oneOf('pastel', 'normal', 'neon'),
  cardStyle: oneOf('white', 'tinted', 'colored'),
  homeWallpaper: oneOf('none', 'emojiRings', 'emojiGrid', 'subjects', 'photo'),
  coloredBars: oneOf(true, false),
  cardTransparency: (value) =>
    typeof value === 'number' && value >= 0 && value <= 80 ? value : undefined,
  homeEmojis: (value) => (typeof value === 'string' ? value : undefined),
  customSubjectCategories: subjectCategories,
  // Not the default: `load` switches timetable sharing on once where this is false.
  scheduleShareDefaultMigrated: (value) => value === true,
  shareScheduleWithFriends: oneOf(true, false),
  homeworkCourseEnabledByMembershipKey: record,
  homeworkClassSubjectsByUserId: record,
  homeworkFriendEnabledByUserId: record,
  homeworkFriendSubjectsByUserId: record,
  homeworkClassDisabledSubjects: list,
  homeworkCourseDisabledGroupIds: list,
  homeworkClassSharingDisabledUserIds: list,
  homeworkFriendSharingDisabledUserIds: list,
  dismissedFriendTaskIds: list,
  absences: absenceSettings,
  notifications: normalizeNotifications,
};

const RETIRED_FIELDS = ['quickButtons', 'subjectGroups', 'density'];

/**
 * Complete settings from whatever was stored, sent or merged: missing, empty and impossible values
 * become the defaults. The result shares nothing with the defaults.
 */
export function normalizeSettings(stored?: unknown): AppSettings {
  const defaults: AppSettings = { ...structuredClone(DEFAULT_SETTINGS), id: 'app' };
  if (!isRecord(stored)) return defaults;

  const settings: Fields = { ...laidOver(defaults, stored), id: 'app' };
  for (const [name, rule] of Object.entries(FIELD_RULES)) {
    settings[name] = rule(stored[name]) ?? defaults[name as keyof AppSettings];
  }
  settings.colorTheme = normalizeColorTheme(stored.colorTheme ?? stored.accent);
  if (settings.cardTransparency === undefined) delete settings.cardTransparency;
  for (const name of RETIRED_FIELDS) delete settings[name];
  return settings as unknown as AppSettings;
}

/** The settings after a change by the pupil; a key without a value removes that setting. */
export function changedSettings(
  current: AppSettings,
  patch: Partial<AppSettings>,
  time = now(),
): AppSettings {
  // Later than the settings of another device whose clock is ahead.
  const updatedAt = patch.updatedAt ?? Math.max(time, (current.updatedAt ?? 0) + 1);
  return normalizeSettings({ ...current, ...patch, updatedAt });
}

/** The id of a colour theme, or "custom". */
function normalizeColorTheme(id: unknown): string {
  if (id === 'custom' || COLOR_THEME_IDS.some((known) => known === id)) return id as string;
  return LEGACY_THEME_IDS.get(id) ?? DEFAULT_SETTINGS.colorTheme;
}

export function normalizeGradingConfig(stored?: unknown): GradingConfig {
  const defaults = structuredClone(DEFAULT_GRADING_CONFIG);
  if (!isRecord(stored)) return defaults;

  const { customKinds, enabledBuiltinKinds } = stored;
  const oberstufe = laidOver(defaults.oberstufe, stored.oberstufe);
  const austria = laidOver(defaults.austria, stored.austria);
  return {
    deutschland: laidOver(defaults.deutschland, stored.deutschland),
    oberstufe: {
      ...oberstufe,
      kindWeights: laidOver(defaults.oberstufe.kindWeights, oberstufe.kindWeights),
    },
    austria: { kindWeights: laidOver(defaults.austria.kindWeights, austria.kindWeights) },
    customKinds: list<unknown>(customKinds)?.filter(isCustomKind) ?? [],
    enabledBuiltinKinds:
      list<BuiltinGradeKind>(enabledBuiltinKinds)?.filter((kind) =>
        BUILTIN_GRADE_KINDS.includes(kind),
      ) ?? defaults.enabledBuiltinKinds,
  };
}

/** Complete notification settings: missing fields get their defaults. */
export function normalizeNotifications(stored: unknown): NotificationSettings {
  const { enabled, ...groups } = structuredClone(DEFAULT_NOTIFICATION_SETTINGS);
  const fields = isRecord(stored) ? stored : {};
  const merged = Object.entries(groups).map(([name, group]) => [
    name,
    laidOver(group, fields[name]),
  ]);
  return { enabled: fields.enabled ?? enabled, ...Object.fromEntries(merged) };
}

function absenceSettings(stored: unknown): AbsenceSettings {
  const defaults = DEFAULT_ABSENCE_SETTINGS;
  const { unit, excuseDeadlineFrom, excuseDeadlineSchoolDays: days } = laidOver(defaults, stored);
  return {
    unit: oneOf('auto', 'days', 'hours')(unit) ?? defaults.unit,
    excuseDeadlineFrom: oneOf('first', 'last')(excuseDeadlineFrom) ?? defaults.excuseDeadlineFrom,
    excuseDeadlineSchoolDays:
      Number.isFinite(days) && days >= 0 ? days : defaults.excuseDeadlineSchoolDays,
  };
}

/** The pupil's own categories: trimmed, each id once, and no built-in ones. */
function subjectCategories(stored: unknown): SubjectCategory[] {
  const taken = new Set(['hauptfach', 'nebenfach']);
  const categories: SubjectCategory[] = [];
  for (const entry of list<unknown>(stored) ?? []) {
    if (!isRecord(entry) || typeof entry.id !== 'string' || typeof entry.label !== 'string')
      continue;
    const [id, label] = [entry.id.trim(), entry.label.trim()];
    if (!id || !label || taken.has(id)) continue;
    taken.add(id);
    categories.push({ id, label });
  }
  return categories;
}

function isCustomKind(entry: unknown): entry is CustomGradeKind {
  if (!isRecord(entry)) return false;
  const { id, label, weighting } = entry;
  const isNamed = typeof id === 'string' && id !== '' && typeof label === 'string';
  return isNamed && (weighting === 'large' || weighting === 'rest');
}

/** The defaults, overwritten by the stored fields that have a value. */
function laidOver<T extends object>(defaults: T, stored: unknown): T {
  if (!isRecord(stored)) return defaults;
  const present = Object.entries(stored).filter(([, value]) => value != null);
  return { ...defaults, ...Object.fromEntries(present) };
}

function oneOf<const T>(...allowed: T[]): FieldRule<T> {
  return (value) => allowed.find((choice) => choice === value);
}

function list<T>(value: unknown): T[] | undefined {
  return Array.isArray(value) ? value : undefined;
}

function record<T>(value: unknown): Record<string, T> | undefined {
  return isRecord(value) ? (value as Record<string, T>) : undefined;
}
