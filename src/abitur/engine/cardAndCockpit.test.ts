import { expect, test } from 'vitest';
import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import { type TermPoints, upperSchoolYear } from '#/testing/upperSchoolYear.ts';
import { abiturView } from '../choices/abiturView.ts';
import type { AbiturResult } from './abiturResult.ts';
import { ABITUR_RULE_SETS } from './ruleSets.ts';
import type { AbiturRuleSet } from './ruleSetTypes.ts';
import { planTargetGrade } from './targetGrade.ts';

const SUBJECTS = [
  ...['Englisch', 'Mathe', 'Deutsch', 'Geschichte', 'Biologie', 'Kunst', 'Ethik', 'Sport'],
  ...['Physik', 'Französisch', 'Geographie', 'Politik', 'Informatik'],
];
const TARGETS = Array.from({ length: 31 }, (_, step) => (10 + step) / 10);
const PUPILS_PER_STATE = 12;

interface Pupil {
  points: TermPoints;
  abitur: Partial<AbiturSettings>;
}

/** Returns random whole numbers from 0 to `limit`, the same ones in every run. */
type Dice = (limit: number) => number;

function diceFrom(seed: number): Dice {
  let state = seed;
  return (limit) => {
    state = (state * 48_271) % 2_147_483_647;
    return state % (limit + 1);
  };
}

function randomPupil(dice: Dice, { block1, block2 }: AbiturRuleSet): Pupil {
  const advancedCount = block1.advancedCourses.min;
  const names = SUBJECTS.map((name, index) => (index < advancedCount ? `${name} LK` : name));
  const halfYears = 1 + dice(3);
  const level = 1 + dice(9);
  const result = () => level + dice(5);
  // Some subjects have no result yet in the running half-year.
  const resultsOf = () => Array.from({ length: halfYears - (dice(3) === 0 ? 1 : 0) }, result);
  const chosen = dice(3) === 0 ? dice(block2.examCount) : block2.examCount;
  const taken = halfYears === 4 ? names.slice(0, dice(chosen)) : [];
  return {
    points: Object.fromEntries(names.map((name) => [name, resultsOf()])),
    abitur: {
      examSubjectIds: names.slice(0, chosen),
      examPoints: Object.fromEntries(taken.map((name) => [name, result()])),
      examOralPoints: dice(2) === 0 ? { [names[1]]: result() } : {},
      bllEnabled: dice(2) === 0,
      bllPoints: dice(1) === 0 ? result() : undefined,
      struckKeys: dice(2) === 0 ? ['Physik:1'] : [],
    },
  };
}

/** The same pupil after the Abitur, with `added` points in every course and exam that was open. */
function afterwards(
  { points, abitur }: Pupil,
  { examDetails, paper }: AbiturResult,
  added: number,
): Pupil {
  const fill = (results: number[]) => [...results, ...Array(4 - results.length).fill(added)];
  const { examSubjectIds = [], examOralPoints, examPoints, bllPoints = added } = abitur;
  const others = Object.keys(points).filter((name) => !examSubjectIds.includes(name));
  const exams = [...examSubjectIds, ...others].slice(
    0,
    Math.max(examDetails.length, examSubjectIds.length),
  );
  const open = exams.filter((name) => examOralPoints?.[name] === undefined);
  return {
    points: Object.fromEntries(Object.entries(points).map(([name, all]) => [name, fill(all)])),
    abitur: {
      ...abitur,
      examSubjectIds: exams,
      examPoints: { ...Object.fromEntries(open.map((name) => [name, added])), ...examPoints },
      bllPoints,
      paperPoints: paper.isMissing ? added : undefined,
    },
  };
}

// The card forecasts the Abitur grade; the cockpit plans what a target grade still needs.
test.each(ABITUR_RULE_SETS)('card and cockpit agree in $stateName up to $lastYear', (rules) => {
  const { subdivisionCode: subdivision, lastYear: abiturYear } = rules;
  const inputOf = ({ points, abitur }: Pupil) => ({
    ...upperSchoolYear(points, abitur),
    subdivision,
    abiturYear,
  });
  const dice = diceFrom(4711);
  for (let count = 0; count < PUPILS_PER_STATE; count++) {
    const pupil = randomPupil(dice, rules);
    const input = inputOf(pupil);
    const { result } = abiturView(input);
    const { prognoseNote, prognosePassed } = result;
    const hasAllExams = pupil.abitur.examSubjectIds?.length === rules.block2.examCount;
    expect(result.prognoseBlockI).toBeGreaterThanOrEqual(result.blockI);

    for (const targetGrade of TARGETS) {
      const plan = planTargetGrade({ ...input, targetGrade });
      const about = JSON.stringify({ plan, pupil });
      const { block1, block2, status, targetPoints } = plan;
      expect([block1.earnedPoints, block2.earnedPoints, plan.currentPoints], about).toEqual([
        result.blockI,
        result.blockII,
        result.total,
      ]);

      const isForecast = prognosePassed && prognoseNote !== null && prognoseNote <= targetGrade;
      expect(plan.isOnCourse, about).toBe(isForecast);
      if (isForecast) expect(['reached', 'safe_haven', 'feasible'], about).toContain(status);

      const totalWith = (points: number) =>
        abiturView(inputOf(afterwards(pupil, result, points))).result;
      if (status === 'safe_haven') {
        const { blockI, blockII } = totalWith(0);
        expect(blockI + Math.max(100, blockII), about).toBeGreaterThanOrEqual(targetPoints);
      } else if (status === 'impossible') {
        expect(totalWith(15).total, about).toBeLessThan(targetPoints);
      } else if (status === 'failed') {
        expect(totalWith(15).prognosePassed, about).toBe(false);
      } else if (['feasible', 'challenging', 'unrealistic'].includes(status)) {
        const planned = [block1, block2].map((block) => block.earnedPoints + block.neededPoints);
        expect(planned[0] + planned[1], about).toBeGreaterThanOrEqual(targetPoints);
        expect(planned[0], about).toBeGreaterThanOrEqual(200);
        expect(planned[1], about).toBeGreaterThanOrEqual(100);
        const points = Math.ceil(plan.neededAveragePoints);
        const current = plan.currentAveragePoints ?? 0;
        const isPromise = isForecast
          ? points < current && plan.remainingPoints > 0
          : points > current;
        if (isPromise && hasAllExams)
          expect(totalWith(points).total, about).toBeGreaterThanOrEqual(targetPoints);
      }
    }
  }
});
