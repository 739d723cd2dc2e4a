import { expect, test } from 'vitest';
import type { SchoolYear, Term } from '#/data/model/records.ts';
import { deriveSchoolPeriods } from '#/data/years/schoolPeriods.ts';
import { TEST_YEAR } from '#/testing/testStore.ts';
import { type TransitionState, transitionRequest } from './transitionRequest.ts';

const NOW = new Date(2027, 8, 20, 10).getTime();

test.each<
  [
    rule: string,
    term: Term,
    year: Partial<SchoolYear>,
    state: Partial<TransitionState>,
    asks: boolean,
  ]
>([
  ['into the second year', 3, {}, {}, true],
  ['straight into the last half-year', 4, {}, {}, true],
  ['inside the first year', 1, {}, {}, false],
  ['inside the second year', 4, {}, { activeTerm: 3 }, false],
  ['without an account', 3, {}, { authUser: null }, false],
  ['without a school', 3, { schoolId: null }, {}, false],
  ['in an archived year', 3, { archived: true }, {}, false],
  ['after the year has ended', 3, { endDate: new Date(2027, 8, 19).getTime() }, {}, false],
])('whether a half-year switch %s asks about the courses', (_rule, term, fields, changes, asks) => {
  const year = { ...TEST_YEAR, oberstufe: true, schoolId: 'school', ...fields };
  const state: TransitionState = {
    activeTerm: 2,
    authUser: { id: 'mia' },
    schoolYears: [year],
    activeSchoolYearId: year.id,
    schoolPeriods: deriveSchoolPeriods(year, []),
    ...changes,
  };
  expect(transitionRequest(state, term, NOW) !== null).toBe(asks);
});
