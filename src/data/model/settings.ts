import type {
  BuiltinGradeKind,
  GradingProfile,
  GradingSystem,
  Region,
  SchoolType,
} from './records.ts';

interface KindWeight {
  /** In a main subject. */
  haupt: number;
  /** In any other subject. */
  neben: number;
}

export interface CustomGradeKind {
  id: string;
  label: string;
  /** "large" counts like a written exam. */
  weighting: 'large' | 'rest';
}

export interface GradingConfig {
  deutschland: { defaultProfile: GradingProfile };
  oberstufe: { kindWeights: Record<BuiltinGradeKind, KindWeight>; allowPerGradeWeight: boolean };
  austria: { kindWeights: Record<BuiltinGradeKind, KindWeight> };
  customKinds: CustomGradeKind[];
  /** The built-in kinds that are offered. */
  enabledBuiltinKinds: BuiltinGradeKind[];
}

export interface NotificationSettings {
  enabled: boolean;
  homework: { enabled: boolean; hoursBefore: number };
  exam: { enabled: boolean; daysBefore: number; hoursBefore: number };
  lessonStart: { enabled: boolean; minutesBefore: number; onlyWeekdays: boolean };
  studyDeadline: { enabled: boolean; hoursBefore: number };
  excuse: { enabled: boolean; hoursBefore: number };
  social: { posts: boolean; reactions: boolean; comments: boolean };
  friends: { requests: boolean; accepted: boolean; sharedHomework: boolean };
  liveActivities: { enabled: boolean };
  /** HH:MM */
  quietHours: { enabled: boolean; from: string; to: string };
}

export interface AbsenceSettings {
  unit: 'auto' | 'days' | 'hours';
  excuseDeadlineSchoolDays: number;
  /** Counted from the first or the last day of the absence. */
  excuseDeadlineFrom: 'first' | 'last';
}

export interface SubjectCategory {
  id: string;
  label: string;
}

export interface RotationWeek {
  id: string;
  name: string;
}

/** The weeks of a timetable that repeats every two or more weeks. */
export interface WeekRotation {
  weeks: RotationWeek[];
  /** Week ids in the order in which they follow each other. */
  pattern: string[];
  /** YYYY-MM-DD of the Monday of a week whose place in the cycle is known. */
  anchorMonday: string;
  /** That week's position in `pattern`. */
  anchorIndex: number;
  /** Weeks wholly inside the school holidays do not advance the cycle. */
  skipHolidayWeeks: boolean;
}

export type AiFeatureKey = 'cards' | 'homework' | 'test' | 'grade' | 'schedule' | 'scribble';

/** All of the pupil's preferences, in one record. */
export interface AppSettings {
  id: 'app';
  updatedAt?: number;
  /** Default for new subjects. */
  system: GradingSystem;
  onboarded: boolean;
  /** The local data is the demo data set. */
  demo: boolean;
  aiEnabled: boolean;
  /** A missing key counts as on. */
  aiFeatures: Partial<Record<AiFeatureKey, boolean>>;
  shareScheduleWithFriends: boolean;
  scheduleShareDefaultMigrated: boolean;
  shareLearningStatusWithFriends: boolean;
  dailyStudyGoalMinutes: number;
  /** Course id, ":" and classmate's user id; false hides that classmate's homework there. */
  homeworkCourseEnabledByMembershipKey: Record<string, boolean>;
  /** Null or missing means all subjects. */
  homeworkClassSubjectsByUserId: Record<string, string[] | null>;
  homeworkClassDisabledSubjects: string[];
  dsbShowNotices: boolean;
  homeworkCourseDisabledGroupIds: string[];
  homeworkClassSharingDisabledUserIds: string[];
  homeworkFriendEnabledByUserId: Record<string, boolean>;
  homeworkFriendSubjectsByUserId: Record<string, string[] | null>;
  homeworkFriendSharingDisabledUserIds: string[];
  mySchoolId: string | null;
  dismissedFriendTaskIds: string[];
  schoolFinished: boolean;
  appleRemindersSync: boolean;
  theme: 'light' | 'dark' | 'auto';
  colorTheme: string;
  bgIntensity: 'white' | 'light' | 'medium' | 'strong';
  bgPattern: 'none' | 'grid' | 'lines' | 'dots' | 'chalk' | 'formulas';
  colorStyle: 'pastel' | 'normal' | 'neon';
  cardStyle: 'white' | 'tinted' | 'colored';
  coloredBars: boolean;
  homeWallpaper: 'none' | 'emojiRings' | 'emojiGrid' | 'subjects' | 'photo';
  homeEmojis: string;
  /** 0 to 359, of the colour theme "custom". */
  customHue: number;
  fontScale: number;
  animationLevel: 'rich' | 'minimal';
  glassEffects: boolean;
  confettiOnGood: boolean;
  /** HH:MM */
  schoolStart: string;
  schoolEnd: string;
  dashboardGreetingStyle: 'casual' | 'formal' | 'fun';
  /** Decimals of shown averages, 1 to 3. */
  averageDigits: number;
  /** Kept for earlier versions, which still synchronise it; nothing reads it. */
  trendThreshold: number;
  gradingConfig: GradingConfig;
  customSubjectCategories: SubjectCategory[];
  subjectGroupingMode: 'level' | 'custom' | 'none';
  notifications: NotificationSettings;
  absences: AbsenceSettings;
  region: Region;

  name?: string;
  avatarUrl?: string;
  /** YYYY-MM-DD */
  birthDate?: string;
  aiConsentAccepted?: boolean;
  school?: string;
  /** As typed, such as 10a. */
  classLevel?: string;
  schoolType?: SchoolType;
  weekRotation?: WeekRotation;
  /** Percent, 0 to 80; absent means automatic. */
  cardTransparency?: number;
  /** With whom homework is shared; absent means the class when there is one. */
  homeworkSharingMode?: 'friends' | 'klasse';
  socialEulaAccepted?: boolean;
  dsbPromptDismissed?: boolean;
  classReminderSnoozedUntil?: number;
  classReminderSnoozeCount?: number;
  schoolSelectionUpdatedAt?: number;
}

export const BUILTIN_GRADE_KINDS: readonly BuiltinGradeKind[] = [
  'schulaufgabe',
  'stegreif',
  'muendlich',
  'referat',
  'klausur',
  'projekt',
  'sonstige',
];

const DEFAULT_GRADING_PROFILE: GradingProfile = { mode: 'all-equal' };

const DEFAULT_KIND_WEIGHTS: Record<BuiltinGradeKind, KindWeight> = {
  schulaufgabe: { haupt: 2, neben: 1 },
  stegreif: { haupt: 1, neben: 1 },
  muendlich: { haupt: 1, neben: 1 },
  referat: { haupt: 1, neben: 1 },
  klausur: { haupt: 2, neben: 1 },
  projekt: { haupt: 1, neben: 1 },
  sonstige: { haupt: 1, neben: 1 },
};

export const DEFAULT_GRADING_CONFIG: GradingConfig = {
  deutschland: { defaultProfile: DEFAULT_GRADING_PROFILE },
  oberstufe: { kindWeights: structuredClone(DEFAULT_KIND_WEIGHTS), allowPerGradeWeight: true },
  austria: { kindWeights: structuredClone(DEFAULT_KIND_WEIGHTS) },
  customKinds: [],
  enabledBuiltinKinds: [...BUILTIN_GRADE_KINDS],
};

export const DEFAULT_NOTIFICATION_SETTINGS: NotificationSettings = {
  enabled: false,
  homework: { enabled: true, hoursBefore: 12 },
  exam: { enabled: true, daysBefore: 3, hoursBefore: 12 },
  lessonStart: { enabled: false, minutesBefore: 10, onlyWeekdays: true },
  studyDeadline: { enabled: true, hoursBefore: 24 },
  excuse: { enabled: true, hoursBefore: 24 },
  social: { posts: true, reactions: true, comments: true },
  friends: { requests: true, accepted: true, sharedHomework: true },
  liveActivities: { enabled: false },
  quietHours: { enabled: true, from: '22:00', to: '07:00' },
};

export const DEFAULT_ABSENCE_SETTINGS: AbsenceSettings = {
  unit: 'auto',
  excuseDeadlineSchoolDays: 3,
  excuseDeadlineFrom: 'last',
};

/** Shared by every module: read it, never change it. */
export const DEFAULT_SETTINGS: Omit<AppSettings, 'id'> = {
  system: 'deutschland',
  onboarded: false,
  demo: false,
  aiEnabled: true,
  aiFeatures: {},
  shareScheduleWithFriends: true,
  scheduleShareDefaultMigrated: true,
  shareLearningStatusWithFriends: true,
  dailyStudyGoalMinutes: 30,
  homeworkCourseEnabledByMembershipKey: {},
  homeworkClassSubjectsByUserId: {},
  homeworkClassDisabledSubjects: [],
  dsbShowNotices: true,
  homeworkCourseDisabledGroupIds: [],
  homeworkClassSharingDisabledUserIds: [],
  homeworkFriendEnabledByUserId: {},
  homeworkFriendSubjectsByUserId: {},
  homeworkFriendSharingDisabledUserIds: [],
  mySchoolId: null,
  dismissedFriendTaskIds: [],
  schoolFinished: false,
  appleRemindersSync: false,
  theme: 'auto',
  colorTheme: 'midnight',
  bgIntensity: 'medium',
  bgPattern: 'none',
  colorStyle: 'normal',
  cardStyle: 'tinted',
  coloredBars: false,
  homeWallpaper: 'none',
  homeEmojis: '\u{1F4DA}\u{270F}\u{FE0F}\u{2B50}',
  customHue: 245,
  fontScale: 1,
  animationLevel: 'rich',
  glassEffects: true,
  confettiOnGood: true,
  schoolStart: '08:00',
  schoolEnd: '17:00',
  dashboardGreetingStyle: 'casual',
  averageDigits: 2,
  trendThreshold: 0.2,
  gradingConfig: DEFAULT_GRADING_CONFIG,
  customSubjectCategories: [],
  subjectGroupingMode: 'level',
  notifications: DEFAULT_NOTIFICATION_SETTINGS,
  absences: DEFAULT_ABSENCE_SETTINGS,
  region: { country: 'DE' },
};
