/** What the limits of Block I are about. */
export interface CourseFigures {
  defiziteBlockI: number;
  maxDefiziteBlockI: number;
  defiziteLK: number;
  /** 0 means no limit. */
  maxDefiziteLK: number;
  /** Otherwise, too many of them only cause a warning. */
  lkDeficitsFail: boolean;
  defiziteGK: number;
  maxDefiziteGK: number;
  hasZeroPointsBlockI: boolean;
  /** Of all results that count twice, already doubled; those still missing equal the average. */
  doubledPoints: number;
  minDoubledPoints: number;
  /** The same for the others. */
  otherPoints: number;
  minOtherPoints: number;
}

export type CourseHurdle =
  | 'deficits'
  | 'advancedDeficits'
  | 'basicDeficits'
  | 'doubledPoints'
  | 'otherPoints'
  | 'zeroCourse';

/** In the order in which the screens list them. */
export function missedCourseHurdles(figures: CourseFigures): CourseHurdle[] {
  const checks: [CourseHurdle, isMissed: boolean][] = [
    ['deficits', figures.defiziteBlockI > figures.maxDefiziteBlockI],
    ['advancedDeficits', figures.maxDefiziteLK > 0 && figures.defiziteLK > figures.maxDefiziteLK],
    ['basicDeficits', figures.defiziteGK > figures.maxDefiziteGK],
    ['doubledPoints', figures.doubledPoints < figures.minDoubledPoints],
    ['otherPoints', figures.otherPoints < figures.minOtherPoints],
    ['zeroCourse', figures.hasZeroPointsBlockI],
  ];
  return checks.filter(([, isMissed]) => isMissed).map(([hurdle]) => hurdle);
}

/** The pupil is admitted to the exams. */
export function isAdmitted(figures: CourseFigures): boolean {
  return missedCourseHurdles(figures).every(
    (hurdle) => hurdle === 'advancedDeficits' && !figures.lkDeficitsFail,
  );
}
