import { dayKeyToMs } from '#/data/base/dates.ts';
import { yearOfIsoDate } from '#/data/calendar/schoolDays.ts';
import {
  gradeLevelLabel,
  isBeruflichSchoolType,
  SCHOOL_TYPE_SHORT_LABELS,
} from '#/data/model/schoolConstants.ts';
import type { GroupSelection, NewSchoolYearInput } from '#/data/years/newSchoolYear.ts';
import { defaultSchoolYearName, schoolYearLabel } from '#/data/years/schoolYears.ts';
import {
  type ClassChoice,
  entryLevel,
  isOberstufe,
  systemOf,
  type YearAnswers,
} from './yearAnswers.ts';

/** Where the pupil stands before the new year. */
export interface SchoolSituation {
  isSignedIn: boolean;
  /** The new year keeps this school. */
  schoolId: string | null;
  /** Of the current class: empty for one without a letter, null for no class. */
  previousLetter: string | null;
}

/** What the summary shows and the finish sends. */
export interface YearRequest {
  input: NewSchoolYearInput;
  groups?: GroupSelection;
}

export function suggestName(answers: YearAnswers): string {
  if (isOberstufe(answers)) return 'Oberstufe';
  const startYear = yearOfIsoDate(answers.startDate);
  return startYear ? schoolYearLabel(startYear) : defaultSchoolYearName();
}

/** The pupil's own choice, else the successor of the current class after a promotion. */
export function shownClassChoice(answers: YearAnswers, situation: SchoolSituation): ClassChoice {
  if (answers.classChoice) return answers.classChoice;
  const joinClass =
    answers.transitionMode === 'promote' &&
    situation.previousLetter !== null &&
    canJoinGroups(answers, situation) &&
    !isOberstufe(answers);
  return { joinClass, classLetter: joinClass ? situation.previousLetter : null };
}

export function groupSelectionOf(
  answers: YearAnswers,
  situation: SchoolSituation,
): GroupSelection | undefined {
  if (!canJoinGroups(answers, situation)) return undefined;
  const choice = shownClassChoice(answers, situation);
  const joinClass = choice.joinClass && !isOberstufe(answers);
  return {
    schoolId: situation.schoolId,
    joinClass,
    gradeLevel: entryLevel(answers),
    classLetter: joinClass ? (choice.classLetter ?? '') : null,
    courseIds: answers.courseIds,
  };
}

export function yearInputOf(
  answers: YearAnswers,
  known: Pick<NewSchoolYearInput, 'requestId' | 'releaseDate' | 'schoolId'>,
): NewSchoolYearInput {
  const { schoolType, region, colorTheme, subjects, sourceGrades } = answers;
  const oberstufe = isOberstufe(answers);
  const subjectNames = new Set(subjects.map(({ name }) => name));
  return {
    ...known,
    name: answers.name.trim() || suggestName(answers),
    startDate: new Date(dayKeyToMs(answers.startDate)).setHours(12),
    schoolType,
    region,
    system: systemOf(answers),
    colorTheme,
    oberstufe,
    gradeLevel: entryLevel(answers) ?? undefined,
    abschluss: answers.isAbschluss && !oberstufe,
    subjects,
    lessons: answers.lessons.filter(({ subjectName }) => subjectNames.has(subjectName)),
    weekRotation: answers.weekRotation,
    archivePrevious: true,
    ...(oberstufe && { oberstufeJahrgaenge: answers.oberG8 ? [11, 12] : [12, 13] }),
    ...(isBeruflichSchoolType(schoolType) && { fachrichtung: answers.fachrichtung }),
    ...(answers.repeatVariant === 'q2-only' && {
      sourceGrades,
      copiedGradeTerms: [1, 2],
      startActiveTerm: 3,
    }),
  };
}

/** Such as "FOS · 11. Klasse · Technik · Punkte 0–15". */
export function yearKindLabel(input: NewSchoolYearInput): string {
  const { oberstufe, schoolType, gradeLevel, fachrichtung, system } = input;
  if (oberstufe) return 'Oberstufe (Punkte)';
  if (!schoolType || !isBeruflichSchoolType(schoolType)) return 'Reguläres Schuljahr';
  const parts = [
    SCHOOL_TYPE_SHORT_LABELS[schoolType],
    gradeLevel && gradeLevelLabel(gradeLevel, schoolType),
    fachrichtung?.trim(),
    system === 'oberstufe' ? 'Punkte 0–15' : 'Noten 1–6',
  ];
  return parts.filter(Boolean).join(' · ');
}

function canJoinGroups({ gradeLevel }: YearAnswers, { isSignedIn, schoolId }: SchoolSituation) {
  return isSignedIn && schoolId !== null && gradeLevel !== null;
}
