import type { Grade, Subject, Term } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { toAbiturGrade } from './gradeTable.ts';
import { type HalfYearResult, halfYearResults } from './halfYearResults.ts';
import { byPoints, countDeficits, hasZeroResult, sumOfPoints } from './points.ts';

/** The school part of the Fachhochschulreife, from two consecutive half-years. */
interface VocationalDiplomaResult {
  termsUsed: [Term, Term];
  /** Such as Q2 & Q3. */
  termsLabel: string;
  /** Up to 285. */
  totalPoints: number;
  /** The four results that count twice, up to 120. */
  lkPoints: number;
  /** The eleven others, up to 165. */
  gkPoints: number;
  grade: number | null;
  passed: boolean;
  deficitsTotal: number;
  deficitsLK: number;
  hasZeroPoints: boolean;
  /** The doubled results first. */
  eingebracht: HalfYearResult[];
  warnings: string[];
}

const TERM_PAIRS: [Term, Term][] = [
  [1, 2],
  [2, 3],
  [3, 4],
];
const COURSE_COUNT = 15;
const DOUBLED_COUNT = 4;
const PASS_POINTS = 95;
const MAX_DEFICITS = 4;
const MAX_LK_DEFICITS = 2;

/** From the pair of half-years with the most points; null while no pair has 15 results. */
export function computeVocationalDiplomaPart(
  subjects: Subject[],
  grades: Grade[],
  config: GradingConfig,
): VocationalDiplomaResult | null {
  const results = halfYearResults(subjects, grades, config).map((result) => ({
    ...result,
    termLabel: `Q${result.term}`,
    weight: result.isLeistungsfach ? 2 : 1,
  }));

  let best: VocationalDiplomaResult | null = null;
  for (const terms of TERM_PAIRS) {
    const pool = terms.flatMap((term) => results.filter((result) => result.term === term));
    if (pool.length < COURSE_COUNT) continue;
    const result = resultOfPair(terms, pool);
    if (!best || result.totalPoints > best.totalPoints) best = result;
  }
  return best;
}

export function vocationalDiplomaGrade(total: number): number | null {
  return total < PASS_POINTS ? null : toAbiturGrade(17 / 3 - total / 57);
}

function resultOfPair(terms: [Term, Term], pool: HalfYearResult[]): VocationalDiplomaResult {
  const doubled = doubledResults(pool);
  const others = byPoints(pool.filter((result) => !doubled.includes(result))).slice(
    0,
    COURSE_COUNT - DOUBLED_COUNT,
  );
  const eingebracht = [...doubled, ...others];
  const lkPoints = 2 * sumOfPoints(doubled);
  const gkPoints = sumOfPoints(others);
  const figures = {
    totalPoints: lkPoints + gkPoints,
    deficitsTotal: countDeficits(eingebracht),
    deficitsLK: countDeficits(doubled),
    hasZeroPoints: hasZeroResult(eingebracht),
  };
  const warnings = failureWarnings(figures);

  return {
    ...figures,
    termsUsed: terms,
    termsLabel: `Q${terms[0]} & Q${terms[1]}`,
    lkPoints,
    gkPoints,
    grade: vocationalDiplomaGrade(figures.totalPoints),
    passed: warnings.length === 0,
    eingebracht,
    warnings,
  };
}

/** Both results of the two best advanced courses if possible, else the four best results. */
function doubledResults(pool: HalfYearResult[]): HalfYearResult[] {
  const advanced = pool.filter(({ isLeistungsfach }) => isLeistungsfach);
  const courses = [...Map.groupBy(advanced, ({ subjectId }) => subjectId).values()]
    // An advanced course may have a result in only one of the two half-years.
    .filter((results) => results.length === 2)
    .sort((a, b) => sumOfPoints(b) - sumOfPoints(a));
  return (courses.length >= 2 ? courses.flat() : byPoints(pool)).slice(0, DOUBLED_COUNT);
}

function failureWarnings(
  figures: Pick<
    VocationalDiplomaResult,
    'totalPoints' | 'deficitsTotal' | 'deficitsLK' | 'hasZeroPoints'
  >,
): string[] {
  const { totalPoints, deficitsTotal, deficitsLK, hasZeroPoints } = figures;
  return [
    totalPoints < PASS_POINTS &&
      `Mindestpunktzahl nicht erreicht (${totalPoints}/${PASS_POINTS} P).`,
    deficitsTotal > MAX_DEFICITS &&
      `Zu viele Defizite: ${deficitsTotal} unter 5 Punkten (max. ${MAX_DEFICITS} erlaubt).`,
    deficitsLK > MAX_LK_DEFICITS &&
      `Zu viele LK-Defizite: ${deficitsLK} im LK-Bereich (max. ${MAX_LK_DEFICITS} erlaubt).`,
    hasZeroPoints && 'Mindestens ein Kurs mit 0 Punkten eingebracht.',
  ].filter((warning) => warning !== false);
}
