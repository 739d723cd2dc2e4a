import { type AppSettings, DEFAULT_NOTIFICATION_SETTINGS } from '#/data/model/settings.ts';
import { defaultSchoolYearStart, startYearOf } from '#/data/years/schoolYears.ts';
import { lookOf, NO_YEAR_ANSWERS, type YearAnswers } from '#/schools/yearSetup/yearAnswers.ts';

/** What a new pupil has said so far: about the school year, and about the person. */
export interface OnboardingAnswers extends YearAnswers {
  name: string;
  /** A data URL, or the address of the uploaded picture. */
  avatar: string;
  /** YYYY-MM-DD */
  birthDate: string;
  /** The pupil has chosen to continue without an account. */
  noAccount: boolean;

  notifications: AppSettings['notifications'];
  themeMode: AppSettings['theme'];
}

export const NO_ANSWERS: OnboardingAnswers = {
  ...NO_YEAR_ANSWERS,
  startYear: startYearOf(defaultSchoolYearStart()),
  name: '',
  avatar: '',
  birthDate: '',
  noAccount: false,
  notifications: DEFAULT_NOTIFICATION_SETTINGS,
  themeMode: 'auto',
};

/** What a repeated setup starts with: person, look and reminders as they are stored. */
export function answersAfter(settings: AppSettings): OnboardingAnswers {
  const { notifications, theme: themeMode } = settings;
  const { name = '', avatarUrl: avatar = '', birthDate = '' } = settings;
  return { ...NO_ANSWERS, name, avatar, birthDate, ...lookOf(settings), themeMode, notifications };
}
