import { sameContent } from '../../base/sameContent.ts';
import type { Subject } from '../../model/records.ts';
import type { AppSettings, GradingConfig } from '../../model/settings.ts';

/** The settings whose changes can be undone, beside `mySchoolId` and `gradingConfig`. */
const UNDO_TRACKED_SETTINGS_KEYS: readonly (keyof AppSettings)[] = [
  'school',
  'classLevel',
  'schoolType',
  'system',
  'theme',
  'colorTheme',
  'customHue',
  'bgIntensity',
  'bgPattern',
  'homeWallpaper',
  'homeEmojis',
  'colorStyle',
  'cardStyle',
  'coloredBars',
  'cardTransparency',
  'fontScale',
  'animationLevel',
  'glassEffects',
  'confettiOnGood',
  'averageDigits',
  'trendThreshold',
  'customSubjectCategories',
];

/**
 * The former values of the tracked settings that a patch changes. An absent value is stored as
 * null, since the entry is sent as JSON.
 */
export function settingsUndoPatch(
  current: AppSettings,
  patch: Partial<AppSettings>,
): Record<string, unknown> {
  const changed = trackedKeys(patch).filter((key) => !sameContent(patch[key], current[key]));
  // Choosing a listed school also changes `school` and `region`, so these are restored together.
  if ('mySchoolId' in patch && (patch.mySchoolId ?? null) !== (current.mySchoolId ?? null)) {
    changed.push('school', 'mySchoolId');
    if ('region' in patch) changed.push('region');
  }
  return Object.fromEntries(changed.map((key) => [key, structuredClone(current[key]) ?? null]));
}

export function settingsUndoLabel(patch: Partial<AppSettings>): string {
  if ('system' in patch) return 'Standard-Notensystem geändert';
  if ('customSubjectCategories' in patch) return 'Fachkategorien geändert';
  if ('averageDigits' in patch || 'trendThreshold' in patch) return 'Notenanzeige geändert';
  if ('school' in patch || 'classLevel' in patch || 'schoolType' in patch) {
    return 'Schulangaben geändert';
  }
  return 'Darstellung geändert';
}

/** Patches of the same settings have the same key, so that quick changes share one undo entry. */
export function settingsUndoMergeKey(patch: Partial<AppSettings>): string {
  return trackedKeys(patch).sort().join(':');
}

export function gradingConfigUndoLabel(patch: Partial<GradingConfig>): string {
  return changesGradeKinds(patch) ? 'Notenarten geändert' : 'Notenberechnung geändert';
}

export function gradingConfigUndoMergeKey(patch: Partial<GradingConfig>): string {
  return changesGradeKinds(patch) ? 'grade-kinds' : 'grading-rules';
}

export function subjectChangeLabel(subject: Subject, patch: Partial<Subject>): string {
  const changes = (key: keyof Subject) => key in patch && !sameContent(patch[key], subject[key]);
  const name = `„${subject.name}“`;
  if (changes('name')) return `Fach ${name} umbenannt`;
  if (changes('system')) return `Notensystem für ${name} geändert`;
  if (changes('category')) return `Kategorie für ${name} geändert`;
  if (changes('gradingProfile')) return `Notenberechnung für ${name} geändert`;
  return `Fach ${name} geändert`;
}

function trackedKeys(patch: Partial<AppSettings>): (keyof AppSettings)[] {
  return UNDO_TRACKED_SETTINGS_KEYS.filter((key) => key in patch);
}

function changesGradeKinds(patch: Partial<GradingConfig>): boolean {
  return 'customKinds' in patch || 'enabledBuiltinKinds' in patch;
}
