import type { AiFeatureKey } from './settings.ts';

export const AI_FEATURE_KEYS: readonly AiFeatureKey[] = [
  'cards',
  'homework',
  'test',
  'grade',
  'schedule',
  'scribble',
];

/** What the operators have switched on for every installation. */
export interface FeatureFlags {
  /** The main switch for AI; `ai` has a flag for each of its features. */
  ki: boolean;
  ai: Record<AiFeatureKey, boolean>;
  social: boolean;
  friends: boolean;
  groups: boolean;
  homeworkSharing: boolean;
  scheduleShare: boolean;
  learningPresence: boolean;
  nudge: boolean;
  parentConsent: boolean;
  push: boolean;
  liveActivity: boolean;
  googleTasks: boolean;
  calendarSubscription: boolean;
  schoolLocationCheck: boolean;
  schoolSuggestions: boolean;
  feedback: boolean;
}

/** A row of the backend's flags. */
export interface FeatureFlagRow {
  key: string;
  enabled: boolean;
}

/** The flags until the backend has returned its own. */
export const DEFAULT_FEATURE_FLAGS: FeatureFlags = featureFlagsFromRows([]);

export function featureFlagsFromRows(rows: FeatureFlagRow[]): FeatureFlags {
  const enabledByKey = new Map(rows.map(({ key, enabled }) => [key, enabled]));
  const isOn = (key: string, byDefault = true) => enabledByKey.get(key) ?? byDefault;
  const ki = isOn('ki', false);
  const social = isOn('social');
  return {
    ki,
    ai: {
      cards: ki && isOn('ai_cards'),
      homework: ki && isOn('ai_homework'),
      test: ki && isOn('ai_test'),
      grade: ki && isOn('ai_grade'),
      schedule: ki && isOn('ai_schedule'),
      scribble: ki && isOn('ai_scribble'),
    },
    social,
    friends: social && isOn('friends'),
    groups: social && isOn('groups'),
    homeworkSharing: social && isOn('homework_sharing'),
    scheduleShare: social && isOn('schedule_share'),
    learningPresence: social && isOn('learning_presence'),
    nudge: social && isOn('nudge'),
    parentConsent: isOn('parent_consent', false),
    push: isOn('push'),
    liveActivity: isOn('live_activity'),
    googleTasks: isOn('google_tasks'),
    calendarSubscription: isOn('calendar_subscription'),
    schoolLocationCheck: isOn('school_location_check'),
    schoolSuggestions: isOn('school_suggestions'),
    feedback: isOn('feedback'),
  };
}
