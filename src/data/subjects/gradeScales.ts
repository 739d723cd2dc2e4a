import { withoutFloatError } from '../base/rounding.ts';
import type { Grade, GradingSystem, SchoolYear, Subject } from '../model/records.ts';
import { isBeruflichSchoolType } from '../model/schoolConstants.ts';
import type { AppSettings } from '../model/settings.ts';

export interface GradeScale {
  min: number;
  max: number;
  step: number;
  /** Charts put the lowest value at the top. */
  reversed: boolean;
  goodIsLow: boolean;
  /** The value that a new grade has at first. */
  defaultValue: number;
  /** Ascending. */
  valueOptions: number[];
  label: string;
  formatValue: (value: number) => string;
}

/** An upper-school result with fewer points is failed. */
export const OBERSTUFE_PASS_POINTS = 5;

const SCALES: Record<GradingSystem, GradeScale> = {
  deutschland: {
    min: 1,
    max: 6,
    step: 1,
    reversed: true,
    goodIsLow: true,
    defaultValue: 2,
    valueOptions: [1, 2, 3, 4, 5, 6],
    label: 'Deutschland (1–6)',
    formatValue: (value) => String(Math.round(value)),
  },
  oberstufe: {
    min: 0,
    max: 15,
    step: 1,
    reversed: false,
    goodIsLow: false,
    defaultValue: 10,
    valueOptions: [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15],
    label: 'Punkte (0–15)',
    formatValue: (value) => `${Math.round(value)} P`,
  },
  austria: {
    min: 1,
    max: 5,
    step: 1,
    reversed: true,
    goodIsLow: true,
    defaultValue: 2,
    valueOptions: [1, 2, 3, 4, 5],
    label: 'Österreich (1–5)',
    formatValue: (value) => String(Math.round(value)),
  },
};

function normalizeGradingSystem(value: unknown): GradingSystem {
  return value === 'oberstufe' || value === 'austria' ? value : 'deutschland';
}

export function gradeScale(system: GradingSystem | undefined): GradeScale {
  return SCALES[normalizeGradingSystem(system)];
}

type GradedYear = Pick<SchoolYear, 'oberstufe' | 'schoolType' | 'gradeLevel'> | null | undefined;

/**
 * Whether the pupil chooses between points and grades for the year: at vocational schools, and in
 * class 11 before the upper school, where it differs between the states.
 */
export function canChoosePoints(schoolYear: GradedYear): boolean {
  if (!schoolYear || schoolYear.oberstufe) return false;
  return isBeruflichSchoolType(schoolYear.schoolType) || schoolYear.gradeLevel === 11;
}

/** The system in which a school year's overall figures are shown. */
export function resolveGradingSystem(
  schoolYear: GradedYear,
  subjects: Subject[],
  settings: Pick<AppSettings, 'system'> | null | undefined,
): GradingSystem {
  if (schoolYear?.oberstufe) return 'oberstufe';

  const lowerSubject = subjects.find((subject) => subject.system !== 'oberstufe');
  if (lowerSubject) return normalizeGradingSystem(lowerSubject.system);
  if (subjects.length > 0) return 'oberstufe';

  const system = normalizeGradingSystem(settings?.system);
  return system === 'oberstufe' && !canChoosePoints(schoolYear) ? 'deutschland' : system;
}

/** The grades whose values are outside the scale of `system`. */
export function gradesOutsideScale(grades: Grade[], system: GradingSystem): Grade[] {
  const { min, max } = gradeScale(system);
  return grades.filter((grade) => hasResult(grade) && (grade.value < min || grade.value > max));
}

/** The subject's target on another scale. There is none if one of the two scales is Austria's. */
export function targetOnScale(
  system: GradingSystem,
  { system: from, targetAverage: target }: Pick<Subject, 'system' | 'targetAverage'>,
): number | undefined {
  if (target === undefined || system === from) return target;
  return [system, from].includes('austria') ? undefined : valueOnScale(system, target, from);
}

/** A grade or an average on another scale: 2 equals 11 points. Austria's scale is not converted. */
export function valueOnScale(system: GradingSystem, value: number, from: GradingSystem): number {
  if (system === 'oberstufe' && from === 'deutschland') {
    return withoutFloatError(Math.max(0, 17 - 3 * value));
  }
  if (system === 'deutschland' && from === 'oberstufe') {
    return withoutFloatError(Math.max(1, (17 - value) / 3));
  }
  return value;
}

/**
 * The grades that get another value when their subjects change to `system`. Points that all could be
 * marks are taken for marks that the pupil has entered in the wrong system, and stay.
 */
export function convertedGrades(
  system: GradingSystem,
  subjects: Subject[],
  grades: Grade[],
): Grade[] {
  if (gradesOutsideScale(grades, system).length === 0 && system !== 'oberstufe') return [];
  const systems = new Map(subjects.map((subject) => [subject.id, subject.system]));
  return grades.filter(hasResult).flatMap((grade) => {
    const from = systems.get(grade.subjectId) ?? system;
    const value = Math.round(valueOnScale(system, grade.value, from));
    return value === grade.value ? [] : [{ ...grade, value }];
  });
}

/** Whether the grade is good enough for confetti. */
export function isGoodGrade(value: number, system: GradingSystem): boolean {
  return system === 'oberstufe' ? value >= 12 : value <= 2;
}

/** Whether the grade has a result; an announced test has none yet. */
export function hasResult(grade: Pick<Grade, 'value' | 'isPending'>): boolean {
  return !grade.isPending && Number.isFinite(grade.value);
}
