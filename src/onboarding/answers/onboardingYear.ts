import { regionNeedsSubdivision } from '#/data/calendar/holidays.ts';
import type { NewSchoolYearInput } from '#/data/years/newSchoolYear.ts';
import { yearContentOf } from '#/schools/yearSetup/yearInput.ts';
import type { OnboardingAnswers } from './answers.ts';

/** The first school year, and the settings that follow from the answers. */
export function onboardingYearInput(
  answers: OnboardingAnswers,
): Omit<NewSchoolYearInput, 'requestId'> {
  const content = yearContentOf(answers);
  return {
    ...content,
    startDate: new Date(answers.startYear, 8, 1).getTime(),
    archivePrevious: false,
    settings: {
      ...content.settings,
      name: answers.name.trim() || undefined,
      avatarUrl: answers.avatar || undefined,
      ...(answers.birthDate && { birthDate: answers.birthDate }),
      school: answers.school.trim() || undefined,
      mySchoolId: answers.schoolId || null,
      notifications: answers.notifications,
      theme: answers.themeMode,
      onboarded: true,
      demo: false,
    },
  };
}

/** Whether the setup knows enough to build the year. */
export function isYearKnown({ gradeLevel, region }: OnboardingAnswers): boolean {
  return gradeLevel !== null && !regionNeedsSubdivision(region);
}
