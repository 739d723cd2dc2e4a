import * as v from 'valibot';
import { isRecord } from '../base/isRecord.ts';
import { FiniteNumber, TrimmedText, validItems } from '../base/valueSchemas.ts';
import {
  type BuiltinGradeKind,
  COUNTRY_CODES,
  GRADING_SYSTEMS,
  type GradingProfile,
  SCHOOL_TYPE_IDS,
} from './records.ts';

/** Weights in main and other subjects, kept from older settings. No average uses them any more. */
interface KindWeight {
  haupt: number;
  neben: number;
}

export const CustomGradeKindSchema = v.object({
  id: v.pipe(v.string(), v.nonEmpty()),
  label: v.string(),
  /** "large" has the same weight as a written exam. */
  weighting: v.picklist(['large', 'rest']),
});

export interface CustomGradeKind extends v.InferOutput<typeof CustomGradeKindSchema> {}

export interface GradingConfig {
  deutschland: { defaultProfile: GradingProfile };
  oberstufe: { kindWeights: Record<BuiltinGradeKind, KindWeight>; allowPerGradeWeight: boolean };
  austria: { kindWeights: Record<BuiltinGradeKind, KindWeight> };
  customKinds: CustomGradeKind[];
  /** The built-in kinds that are offered; all of them if the list is empty. */
  enabledBuiltinKinds: BuiltinGradeKind[];
}

const DEFAULT_KIND_WEIGHTS: Record<BuiltinGradeKind, KindWeight> = {
  schulaufgabe: { haupt: 2, neben: 1 },
  stegreif: { haupt: 1, neben: 1 },
  muendlich: { haupt: 1, neben: 1 },
  referat: { haupt: 1, neben: 1 },
  klausur: { haupt: 2, neben: 1 },
  projekt: { haupt: 1, neben: 1 },
  sonstige: { haupt: 1, neben: 1 },
};

export const BUILTIN_GRADE_KINDS = Object.keys(DEFAULT_KIND_WEIGHTS) as BuiltinGradeKind[];

export const DEFAULT_GRADING_CONFIG: GradingConfig = {
  deutschland: { defaultProfile: { mode: 'all-equal' } },
  oberstufe: { kindWeights: structuredClone(DEFAULT_KIND_WEIGHTS), allowPerGradeWeight: true },
  austria: { kindWeights: structuredClone(DEFAULT_KIND_WEIGHTS) },
  customKinds: [],
  enabledBuiltinKinds: [...BUILTIN_GRADE_KINDS],
};

export type NotificationSettings = typeof DEFAULT_NOTIFICATION_SETTINGS;

export const DEFAULT_NOTIFICATION_SETTINGS = {
  enabled: false,
  /** The hours are counted from midnight: 8 are 16:00 on the day before. */
  homework: { enabled: true, hoursBefore: 8, isOwnTime: false },
  exam: { enabled: true, daysBefore: 3, hoursBefore: 8, isOwnTime: false },
  lessonStart: { enabled: false, minutesBefore: 10, onlyWeekdays: true },
  studyDeadline: { enabled: true, hoursBefore: 24 },
  excuse: { enabled: true, hoursBefore: 24 },
  social: { posts: true, reactions: true, comments: true },
  friends: { requests: true, accepted: true, sharedHomework: true },
  liveActivities: { enabled: false },
  /** HH:MM */
  quietHours: { enabled: true, from: '22:00', to: '07:00' },
};

const SubjectCategorySchema = v.object({ id: TrimmedText, label: TrimmedText });

export interface SubjectCategory extends v.InferOutput<typeof SubjectCategorySchema> {}

const AbsenceSettingsSchema = v.object({
  unit: v.fallback(v.picklist(['auto', 'days', 'hours']), 'auto'),
  excuseDeadlineSchoolDays: v.fallback(v.pipe(FiniteNumber, v.minValue(0)), 3),
  /** Whether the deadline is counted from the first or the last day of the absence. */
  excuseDeadlineFrom: v.fallback(v.picklist(['first', 'last']), 'last'),
});

export interface AbsenceSettings extends v.InferOutput<typeof AbsenceSettingsSchema> {}

export const DEFAULT_ABSENCE_SETTINGS: AbsenceSettings = v.parse(AbsenceSettingsSchema, {});

const RotationWeekSchema = v.object({ id: v.string(), name: v.string() });

export interface RotationWeek extends v.InferOutput<typeof RotationWeekSchema> {}

const WeekRotationSchema = v.object({
  weeks: v.array(RotationWeekSchema),
  /** Week ids in the order in which they follow each other. */
  pattern: v.array(v.string()),
  /** YYYY-MM-DD of the Monday of a week whose place in the cycle is known. */
  anchorMonday: v.string(),
  /** The position of the week of `anchorMonday` in `pattern`. */
  anchorIndex: FiniteNumber,
  /** Whether the cycle pauses in weeks that are wholly inside the school holidays. */
  skipHolidayWeeks: v.boolean(),
});

/** The weeks of a timetable that repeats every two or more weeks. */
export interface WeekRotation extends v.InferOutput<typeof WeekRotationSchema> {}

export const RegionSchema = v.object({
  country: v.picklist(COUNTRY_CODES),
  subdivision: v.optional(v.string()),
});

export type AiFeatureKey = 'cards' | 'homework' | 'test' | 'grade' | 'schedule' | 'scribble';

/** Accepts any list, without checking its entries. */
const List = v.fallback(v.custom<string[]>(Array.isArray), () => []);
const recordOf = <T>() => v.fallback(v.custom<Record<string, T>>(isRecord), () => ({}));

/** These fields are checked whenever settings are read; invalid values become the fallback. */
export const RepairedSettings = v.object({
  /** The grading system while a school year has no subjects: see `resolveGradingSystem`. */
  system: v.fallback(v.picklist(GRADING_SYSTEMS), 'deutschland'),
  shareScheduleWithFriends: v.fallback(v.boolean(), true),
  /** Keys are "course id:user id"; false hides this member's homework in the course. */
  homeworkCourseEnabledByMembershipKey: recordOf<boolean>(),
  /** Null or missing means all subjects. */
  homeworkClassSubjectsByUserId: recordOf<string[] | null>(),
  homeworkClassDisabledSubjects: List,
  homeworkCourseDisabledGroupIds: List,
  homeworkClassSharingDisabledUserIds: List,
  homeworkFriendEnabledByUserId: recordOf<boolean>(),
  homeworkFriendSubjectsByUserId: recordOf<string[] | null>(),
  homeworkFriendSharingDisabledUserIds: List,
  dismissedFriendTaskIds: List,
  /** Courses of classmates that the pupil does not attend. */
  declinedCourseIds: List,
  /** YYYY-MM-DD of each day with flashcard reviews, since a card keeps only its last review. */
  reviewDays: v.fallback(validItems(v.pipe(v.string(), v.isoDate())), () => []),
  bgIntensity: v.fallback(v.picklist(['white', 'light', 'medium', 'strong']), 'medium'),
  bgPattern: v.fallback(v.picklist(['none', 'grid', 'lines', 'dots', 'chalk', 'formulas']), 'none'),
  colorStyle: v.fallback(v.picklist(['pastel', 'normal', 'neon']), 'normal'),
  cardStyle: v.fallback(v.picklist(['white', 'tinted', 'colored']), 'tinted'),
  coloredBars: v.fallback(v.boolean(), false),
  homeWallpaper: v.fallback(
    v.picklist(['none', 'emojiRings', 'emojiGrid', 'subjects', 'photo']),
    'none',
  ),
  homeEmojis: v.fallback(v.string(), '\u{1F4DA}\u{270F}\u{FE0F}\u{2B50}'),
  animationLevel: v.fallback(v.picklist(['rich', 'minimal']), 'rich'),
  customSubjectCategories: v.fallback(validItems(SubjectCategorySchema), () => []),
  absences: v.fallback(AbsenceSettingsSchema, () => ({ ...DEFAULT_ABSENCE_SETTINGS })),
});

/**
 * Most of these fields are checked only in an import: a check at every read would replace values
 * that only a newer version knows. `normalizeSettings` still repairs a few, such as `colorTheme`.
 */
export const KeptSettings = v.object({
  updatedAt: v.optional(FiniteNumber),
  onboarded: v.optional(v.boolean(), false),
  /** Whether a visitor is trying the app with sample data. */
  demo: v.optional(v.boolean(), false),
  aiEnabled: v.optional(v.boolean(), true),
  /** A missing key means that the feature is on. */
  aiFeatures: v.optional(v.custom<Partial<Record<AiFeatureKey, boolean>>>(isRecord), {}),
  scheduleShareDefaultMigrated: v.optional(v.boolean(), true),
  shareLearningStatusWithFriends: v.optional(v.boolean(), true),
  dailyStudyGoalMinutes: v.optional(v.number(), 30),
  dsbShowNotices: v.optional(v.boolean(), true),
  mySchoolId: v.optional(v.nullable(v.string()), null),
  schoolFinished: v.optional(v.boolean(), false),
  appleRemindersSync: v.optional(v.boolean(), false),
  theme: v.optional(v.picklist(['light', 'dark', 'auto']), 'auto'),
  colorTheme: v.optional(v.string(), 'midnight'),
  /** The hue of the colour theme "custom", 0 to 359. */
  customHue: v.optional(v.number(), 245),
  fontScale: v.optional(v.pipe(v.number(), v.minValue(0.5), v.maxValue(2)), 1),
  glassEffects: v.optional(v.boolean(), true),
  confettiOnGood: v.optional(v.boolean(), true),
  /** HH:MM */
  schoolStart: v.optional(v.string(), '08:00'),
  schoolEnd: v.optional(v.string(), '17:00'),
  dashboardGreetingStyle: v.optional(v.picklist(['casual', 'formal', 'fun']), 'casual'),
  /** Decimals of shown averages, 1 to 3. */
  averageDigits: v.optional(v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(3)), 2),
  /** Kept for earlier versions, which still synchronise it; nothing reads it. */
  trendThreshold: v.optional(v.number(), 0.2),
  gradingConfig: v.optional(v.custom<GradingConfig>(isRecord), DEFAULT_GRADING_CONFIG),
  subjectGroupingMode: v.optional(v.picklist(['level', 'custom', 'none']), 'level'),
  notifications: v.optional(
    v.custom<NotificationSettings>(isRecord),
    DEFAULT_NOTIFICATION_SETTINGS,
  ),
  region: v.optional(RegionSchema, { country: 'DE' }),

  name: v.optional(v.string()),
  avatarUrl: v.optional(v.string()),
  /** YYYY-MM-DD */
  birthDate: v.optional(v.pipe(v.string(), v.regex(/^\d{4}-\d{2}-\d{2}$/))),
  aiConsentAccepted: v.optional(v.boolean()),
  school: v.optional(v.string()),
  /** Such as 10a, or any other text that the pupil types; a new school year sets just a number. */
  classLevel: v.optional(v.string()),
  schoolType: v.optional(v.picklist(SCHOOL_TYPE_IDS)),
  weekRotation: v.optional(WeekRotationSchema),
  /** Percent, 0 to 80; absent means automatic. */
  cardTransparency: v.optional(FiniteNumber),
  /** With whom homework is exchanged; absent means "klasse" for a pupil in a class or course. */
  homeworkSharingMode: v.optional(v.picklist(['friends', 'klasse'])),
  socialEulaAccepted: v.optional(v.boolean()),
  dsbPromptDismissed: v.optional(v.boolean()),
  classReminderSnoozedUntil: v.optional(FiniteNumber),
  classReminderSnoozeCount: v.optional(FiniteNumber),
  schoolSelectionUpdatedAt: v.optional(FiniteNumber),
});

/** All of the pupil's preferences, in one record. */
export interface AppSettings
  extends v.InferOutput<typeof RepairedSettings>,
    v.InferOutput<typeof KeptSettings> {
  id: 'app';
}

/** Shared by every module: read it, never change it. */
export const DEFAULT_SETTINGS: Omit<AppSettings, 'id'> = {
  ...v.parse(RepairedSettings, {}),
  ...v.parse(KeptSettings, {}),
};
