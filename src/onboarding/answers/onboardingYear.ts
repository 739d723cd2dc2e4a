import { newId } from '#/data/base/newId.ts';
import { regionNeedsSubdivision } from '#/data/calendar/holidays.ts';
import { normalizeSettings } from '#/data/model/normalizeSettings.ts';
import type { SchoolYear } from '#/data/model/records.ts';
import { isRealschuleAbschlussYear } from '#/data/model/schoolConstants.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import {
  type BuiltSchoolYear,
  buildNewSchoolYear,
  type GroupSelection,
} from '#/data/years/newSchoolYear.ts';
import { periodForGradeLevel } from '#/data/years/schoolPeriods.ts';
import { defaultSchoolYearName, defaultSchoolYearStart } from '#/data/years/schoolYears.ts';
import { gradeOf, isUpperSchool, type OnboardingAnswers } from './answers.ts';

/** The first school year with everything in it, not stored yet. */
export function buildOnboardingYear(
  answers: OnboardingAnswers,
  existingYears: SchoolYear[],
  settings: AppSettings | null,
  releaseDate: string | undefined,
  time: number,
): BuiltSchoolYear {
  const grade = gradeOf(answers);
  const isUpper = isUpperSchool(answers);
  const { schoolType, region, system, colorTheme, fachrichtung, subjects, lessons } = answers;
  const built = buildNewSchoolYear(
    {
      requestId: newId(),
      name: isUpper ? 'Oberstufe' : defaultSchoolYearName(time),
      startDate: defaultSchoolYearStart(time),
      releaseDate,
      schoolId: answers.schoolId || null,
      schoolType,
      region,
      system,
      colorTheme,
      oberstufe: isUpper,
      oberstufeJahrgaenge: answers.oberG8 ? [11, 12] : [12, 13],
      gradeLevel: grade,
      fachrichtung,
      abschluss: isRealschuleAbschlussYear(schoolType, grade),
      subjects,
      lessons,
      weekRotation: answers.weekRotation,
      archivePrevious: false,
    },
    existingYears,
    onboardingSettings(answers, settings, time),
    newId,
    time,
  );
  return {
    ...built,
    currentPeriod: periodForGradeLevel(built.periods, grade, built.currentPeriod),
  };
}

/** Whether the setup knows enough to build the year. */
export function isYearKnown(answers: OnboardingAnswers): boolean {
  return gradeOf(answers) !== null && !regionNeedsSubdivision(answers.region);
}

/** What the backend joins together with the year. */
export function onboardingGroups(answers: OnboardingAnswers): GroupSelection {
  const { schoolId, schoolMode, classLetter, courseIds } = answers;
  const joinClass = schoolMode === 'class';
  return {
    schoolId: schoolId || null,
    joinClass,
    gradeLevel: gradeOf(answers),
    classLetter: joinClass ? classLetter : null,
    courseIds: schoolMode === 'upper' ? courseIds : [],
  };
}

/** What was set before stays, as far as the setup does not ask for it. */
function onboardingSettings(
  answers: OnboardingAnswers,
  before: AppSettings | null,
  time: number,
): AppSettings {
  return normalizeSettings({
    ...before,
    name: answers.name.trim() || undefined,
    avatarUrl: answers.avatar || undefined,
    birthDate: answers.birthDate || before?.birthDate,
    school: answers.school.trim() || undefined,
    mySchoolId: answers.schoolId || null,
    classLevel: answers.classLevel,
    schoolType: answers.schoolType,
    system: answers.system,
    region: answers.region,
    notifications: answers.notifications,
    theme: answers.themeMode,
    colorTheme: answers.colorTheme,
    bgPattern: answers.bgPattern,
    homeWallpaper: answers.homeWallpaper,
    homeEmojis: answers.homeEmojis,
    onboarded: true,
    demo: false,
    // Later than the settings of another device whose clock is ahead.
    updatedAt: Math.max(time, (before?.updatedAt ?? 0) + 1),
  });
}
