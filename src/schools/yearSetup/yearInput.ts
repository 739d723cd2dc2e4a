import { isBeruflichSchoolType, isRealschuleAbschlussYear } from '#/data/model/schoolConstants.ts';
import type { GroupSelection, NewSchoolYearInput } from '#/data/years/newSchoolYear.ts';
import { upperSchoolLevels } from '#/data/years/schoolSetup.ts';
import { cohortLabel, schoolYearLabel } from '#/data/years/schoolYears.ts';
import { isUpperSchool, lookOf, type YearAnswers } from './yearAnswers.ts';
import { yearProfile } from './yearProfile.ts';

type YearContent = Omit<NewSchoolYearInput, 'requestId' | 'startDate'>;

/** Everything about the new year that follows from the answers. The caller adds the rest. */
export function yearContentOf(answers: YearAnswers): YearContent {
  const { schoolId, schoolType, region, gradeLevel, isFinalYear, fachrichtung, system } = answers;
  const { subjects, lessons, weekRotation, oberG8 } = answers;
  const oberstufe = isUpperSchool(answers);
  return {
    name: suggestedName(answers),
    schoolId: schoolId || null,
    schoolType,
    region,
    system,
    gradingProfile: yearProfile(answers) ?? undefined,
    oberstufe,
    ...(oberstufe && { oberstufeJahrgaenge: upperSchoolLevels(oberG8) }),
    gradeLevel,
    ...(isBeruflichSchoolType(schoolType) && { fachrichtung }),
    abschluss: isFinalYear && isRealschuleAbschlussYear(schoolType, gradeLevel, region),
    subjects,
    lessons,
    weekRotation,
    settings: lookOf(answers),
  };
}

export function suggestedName(answers: YearAnswers): string {
  return isUpperSchool(answers) ? 'Oberstufe' : schoolYearLabel(answers.startYear);
}

/** The cohort of the year. A pupil in the second year of the upper school began one year earlier. */
export function cohortOf(answers: YearAnswers): string {
  const { startYear, gradeLevel, oberG8 } = answers;
  if (!isUpperSchool(answers)) return cohortLabel(startYear);
  const [, secondLevel] = upperSchoolLevels(oberG8);
  return cohortLabel(gradeLevel === secondLevel ? startYear - 1 : startYear, true);
}

/** The class or courses that the pupil joins when the backend creates the year. */
export function groupsOf(answers: YearAnswers): GroupSelection {
  const { schoolId, schoolMode, gradeLevel, classLetter, courseIds } = answers;
  const joinClass = schoolMode === 'class';
  return {
    schoolId: schoolId || null,
    joinClass,
    gradeLevel,
    classLetter: joinClass ? classLetter : null,
    courseIds,
  };
}
