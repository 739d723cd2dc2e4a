import type { GradingSystem } from '#/data/model/records.ts';

/** All data for the widgets. The native side decodes it, so names and units must not change. */
export interface WidgetData {
  tasks: { pendingCount: number; tasks: WidgetTask[] };
  schedule: {
    dateString: string;
    dayShort: string;
    dayNumber: number;
    currentLesson?: WidgetLesson;
    nextLesson?: WidgetLesson;
    todayLessons: WidgetLesson[];
  };
  grades: {
    averageString: string;
    system: GradingSystem;
    schoolYearLabel: string;
    /** How much the latest grade has changed the average. */
    deltaString?: string;
    trendUp?: boolean;
    totalGradesCount: number;
    subjects: WidgetSubject[];
  };
  streak: {
    streakDays: number;
    longestStreak: number;
    isTodayActive: boolean;
    /** The activity from 0 to 3 on each day of 20 weeks, up to this week's Sunday. */
    heatmapLevels: number[];
  };
  theme: { accentColorHex: string; themeId: string };
  holidays: { items: WidgetHoliday[] };
}

export interface WidgetTask {
  id: string;
  subject: string;
  subjectColorHex: string;
  title: string;
  dueString: string;
  isTomorrow: boolean;
  isDone: boolean;
}

export interface WidgetLesson {
  subjectId: string;
  subject: string;
  subjectShort: string;
  subjectColorHex: string;
  room: string;
  teacher?: string;
  /** HH:MM */
  startTime: string;
  endTime: string;
  /** The lesson's position among today's lessons, starting at 1. */
  periodNumber: number;
  isCurrent: boolean;
  isPassed: boolean;
  /** Epoch seconds. */
  startsAt: number;
  endsAt: number;
}

export interface WidgetSubject {
  id: string;
  name: string;
  short: string;
  colorHex: string;
  averageString: string;
  iconName: string;
  /** Sorted from old to new. */
  recentGrades: { label: string; colorHex: string }[];
}

interface WidgetHoliday {
  id: string;
  name: string;
  /** YYYY-MM-DD, both days included. */
  startDate: string;
  endDate: string;
  formattedRange: string;
  /** Epoch seconds. Holidays begin when the last lesson before them ends. */
  beginsAt: number;
  endsAt: number;
  isPublicHoliday: boolean;
}
