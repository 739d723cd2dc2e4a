import { regionOfSchool } from '#/data/calendar/holidays.ts';
import { type AppSettings, DEFAULT_NOTIFICATION_SETTINGS } from '#/data/model/settings.ts';
import { defaultSchoolYearStart, startYearOf } from '#/data/years/schoolYears.ts';
import {
  lookOf,
  NO_YEAR_ANSWERS,
  withoutClass,
  withRegion,
  type YearAnswers,
} from '#/schools/yearSetup/yearAnswers.ts';

/** What a new pupil has said so far: about the school year, and about the person. */
export interface OnboardingAnswers extends YearAnswers {
  name: string;
  /** A data URL, or the address of the uploaded picture. */
  avatar: string;
  /** YYYY-MM-DD */
  birthDate: string;
  /** The pupil has chosen to continue without an account. */
  noAccount: boolean;
  /** The name of the school. */
  school: string;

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
  school: '',
  notifications: DEFAULT_NOTIFICATION_SETTINGS,
  themeMode: 'auto',
};

/** What a repeated setup starts with: person, look and reminders as they are stored. */
export function answersAfter(settings: AppSettings): OnboardingAnswers {
  const { notifications, theme: themeMode } = settings;
  const { name = '', avatarUrl: avatar = '', birthDate = '' } = settings;
  return { ...NO_ANSWERS, name, avatar, birthDate, ...lookOf(settings), themeMode, notifications };
}

/** What the setup needs to know about a school. */
interface ChosenSchool {
  id: string;
  name: string;
  /** Such as DE-BY. */
  regionSubdivision?: string | null;
}

export function withSchool(answers: OnboardingAnswers, school: ChosenSchool): OnboardingAnswers {
  const atSchool = { ...answers, schoolId: school.id, school: school.name };
  return withRegion(withoutClass(atSchool), regionOfSchool(school.regionSubdivision));
}

/** Removes the school and its federal state, and leaves the question about the school open. */
export function withSchoolOpen(answers: OnboardingAnswers): OnboardingAnswers {
  const region = answers.schoolId ? { country: answers.region.country } : answers.region;
  return withRegion({ ...answers, schoolId: '', school: '', schoolMode: null }, region);
}

export function withoutSchool(answers: OnboardingAnswers): OnboardingAnswers {
  return withoutClass(withSchoolOpen(answers));
}
