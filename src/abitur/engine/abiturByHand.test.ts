import { expect, test } from 'vitest';
import type { Term } from '#/data/model/records.ts';
import { DEFAULT_GRADING_CONFIG } from '#/data/model/settings.ts';
import {
  type AbiturPupil,
  abiturByHand,
  STATES_BY_HAND,
  type StateByHand,
} from '#/testing/abiturByHand.ts';
import { abiturPupils } from '#/testing/abiturPupils.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { abiturCalculatorFor } from './calculators.ts';

/** In each state. After a change of the rules, try 500: they take 15 seconds. */
const PUPIL_COUNT = 50;

function compute(state: StateByHand, pupil: AbiturPupil, examPoints: number[]) {
  const { courses, advanced, exams, paperPoints } = pupil;
  return abiturCalculatorFor(state, 2027).compute({
    subjects: Object.keys(courses).map((name) =>
      buildSubject({
        id: name,
        name,
        system: 'oberstufe',
        leistungsfach: advanced.includes(name),
      }),
    ),
    allYearGrades: Object.entries(courses).flatMap(([subjectId, results]) =>
      results.flatMap((value, index) =>
        value === null ? [] : buildGrade({ subjectId, value, term: (index + 1) as Term }),
      ),
    ),
    abitur: {
      examSubjectIds: exams,
      examPoints: Object.fromEntries(exams.map((id, index) => [id, examPoints[index]])),
      paperPoints: paperPoints / 2,
    },
    config: DEFAULT_GRADING_CONFIG,
  });
}

test.each(STATES_BY_HAND)('%s: the engine agrees with a calculation by hand', (state) => {
  for (const pupil of abiturPupils(state, PUPIL_COUNT)) {
    const about = JSON.stringify(pupil);
    const result = compute(state, pupil, pupil.examPoints);
    const byHand = abiturByHand(state, pupil);
    expect(result.hasSurplusDuties, about).toBe(byHand === null);
    if (!byHand) continue;

    const { counts, ...figures } = byHand;
    const bestExams = pupil.exams.map(() => 15);
    expect(
      {
        isAdmitted: compute(state, pupil, bestExams).prognosePassed,
        blockI: result.blockI,
        blockII: result.blockII,
        grade: result.prognosePassed ? result.note : null,
      },
      about,
    ).toEqual(figures);
    expect(counts, about).toContainEqual({
      results: result.hjlVorhanden,
      deficits: result.defiziteBlockI,
    });
  }
});
