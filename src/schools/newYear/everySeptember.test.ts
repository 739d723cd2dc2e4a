import { expect, test } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { isoLocal } from '#/data/base/dates.ts';
import { derivedUpperTerm } from '#/data/calendar/upperTerms.ts';
import type { Country, SchoolType, SchoolYear } from '#/data/model/records.ts';
import { upperTermLabel } from '#/data/model/schoolConstants.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { buildNewSchoolYear } from '#/data/years/newSchoolYear.ts';
import { defaultSchoolYearStart, hasYearFor, startYearOf } from '#/data/years/schoolYears.ts';
import { buildHoliday } from '#/testing/buildRecords.ts';
import {
  NO_YEAR_ANSWERS,
  withGrade,
  withRegion,
  withSchoolType,
  type YearAnswers,
} from '../yearSetup/yearAnswers.ts';
import { yearContentOf } from '../yearSetup/yearInput.ts';
import { firstNewYearAnswers, withTransition } from './newYearAnswers.ts';

const SCALES = { deutschland: '1–6', oberstufe: 'P', austria: '1–5' };
const holidays = [2026, 2027, 2028, 2029, 2030, 2031, 2032, 2033, 2034, 2035].map((year) =>
  buildHoliday('Sommerferien', `${year}-07-20`, `${year}-08-31`),
);

/**
 * The class or half-year and the grading scale ("P" for points), at the setup and in each September
 * after it. The last entry is the year in which the pupil leaves school.
 */
function schoolLife(state: string, type: SchoolType | null, level: number, setupDay: string) {
  let today = new Date(setupDay);
  setClock(today.getTime());
  const subdivision = state === 'CH' ? undefined : state;
  const region = { country: state.slice(0, 2) as Country, subdivision };
  let settings = { ...DEFAULT_SETTINGS, id: 'app' as const, region };
  let years: SchoolYear[] = [];
  let year: SchoolYear | undefined;

  function begin(answers: YearAnswers) {
    const startDate = new Date(answers.startYear, 8, 1).getTime();
    const input = { ...yearContentOf(answers), requestId: '', startDate };
    const built = buildNewSchoolYear(input, years, settings);
    settings = { ...settings, ...built.settings, region };
    year = built.year;
    years = [...built.previousYears, year];
  }
  function place(): string {
    if (!year?.oberstufe) return `${year?.gradeLevel} ${SCALES[settings.system]}`;
    const { startDate, oberstufeJahrgaenge } = year;
    const day = { subdivision, startDate, holidays, today: isoLocal(today) };
    return `${upperTermLabel(derivedUpperTerm(day), { oberstufeJahrgaenge })} ${SCALES[settings.system]}`;
  }

  const first = {
    ...NO_YEAR_ANSWERS,
    startYear: startYearOf(defaultSchoolYearStart(today.getTime(), holidays)),
  };
  begin(withGrade(withSchoolType(withRegion(first, region), type), level));
  const life = [place()];
  for (let calendarYear = first.startYear + 1; ; calendarYear += 1) {
    today = new Date(calendarYear, 8, 20);
    setClock(today.getTime());
    if (!hasYearFor(years, calendarYear)) {
      const next = withTransition(firstNewYearAnswers(year, settings, null), year, 'promote');
      if (year?.oberstufe || next.gradeLevel === null) return [...life, calendarYear].join(', ');
      expect(next.startYear).toBe(calendarYear);
      begin(next);
    }
    life.push(place());
  }
}

test.each<[state: string, type: SchoolType | null, level: number, setupDay: string, life: string]>([
  ['DE-BY', 'G', 8, '2026-10-01', '8 1–6, 9 1–6, 10 1–6, 11 1–6, 12/1 P, 13/1 P, 2032'],
  ['DE-BY', 'G', 11, '2026-09-20', '11 1–6, 12/1 P, 13/1 P, 2029'],
  ['DE-BY', 'G', 12, '2026-10-01', '12/1 P, 13/1 P, 2028'],
  ['DE-BY', 'G', 12, '2027-03-01', '12/2 P, 13/1 P, 2028'],
  ['DE-BY', 'G', 13, '2026-11-01', '13/1 P, 2027'],
  ['DE-BY', 'G', 13, '2027-04-01', '13/2 P, 2027'],
  ['DE-BY', 'G', 13, '2027-07-25', '13/1 P, 2028'],
  ['DE-BY', 'R', 9, '2026-12-01', '9 1–6, 10 1–6, 2028'],
  ['DE-BY', 'R', 10, '2027-05-01', '10 1–6, 2027'],
  ['DE-BY', 'H', 8, '2026-10-01', '8 1–6, 9 1–6, 10 1–6, 2029'],
  ['DE-BY', 'F', 10, '2026-10-01', '10 P, 11 P, 12 P, 13 P, 2030'],
  ['DE-BY', 'B', 12, '2027-01-10', '12 P, 13 P, 2028'],
  ['DE-BW', 'G', 10, '2026-10-01', '10 1–6, 11/1 P, 12/1 P, 2029'],
  ['DE-BW', 'G', 12, '2027-02-20', '12/2 P, 2027'],
  ['DE-BW', 'G', 7, '2026-10-01', '7 1–6, 8 1–6, 9 1–6, 10 1–6, 11 1–6, 12/1 P, 13/1 P, 2033'],
  ['DE-BW', 'G', 8, '2026-10-01', '8 1–6, 9 1–6, 10 1–6, 11/1 P, 12/1 P, 2031'],
  ['DE-BE', 'G', 10, '2026-10-01', '10 1–6, 11/1 P, 12/1 P, 2029'],
  ['DE-BE', null, 10, '2026-10-01', '10 1–6, 11 P, 12/1 P, 13/1 P, 2030'],
  ['DE-BE', 'B', 12, '2026-10-01', '12 1–6, 13 1–6, 2028'],
  ['DE-BB', 'G', 11, '2027-03-01', '11/2 P, 12/1 P, 2028'],
  ['DE-BB', 'R', 8, '2026-10-01', '8 1–6, 9 1–6, 10 1–6, 2029'],
  ['DE-HB', 'G', 12, '2026-10-01', '12/1 P, 2027'],
  ['DE-HH', 'G', 11, '2026-12-01', '11/1 P, 12/1 P, 2028'],
  ['DE-HH', 'G', 12, '2026-12-01', '12/1 P, 2027'],
  ['DE-HH', null, 13, '2026-12-01', '13/1 P, 2027'],
  ['DE-HE', 'G', 10, '2026-10-01', '10 1–6, 11 P, 12/1 P, 13/1 P, 2030'],
  ['DE-MV', 'G', 11, '2026-10-01', '11/1 P, 12/1 P, 2028'],
  ['DE-NI', 'G', 12, '2027-02-20', '12/2 P, 13/1 P, 2028'],
  ['DE-NW', 'G', 10, '2026-10-01', '10 1–6, 11 1–6, 12/1 P, 13/1 P, 2030'],
  ['DE-NW', 'G', 11, '2027-07-25', '11 1–6, 12/1 P, 13/1 P, 2030'],
  ['DE-NW', 'F', 11, '2026-10-01', '11 1–6, 12 1–6, 13 1–6, 2029'],
  ['DE-RP', 'G', 13, '2027-01-10', '13/1 P, 2027'],
  ['DE-SL', 'G', 11, '2026-10-01', '11/1 P, 12/1 P, 2028'],
  ['DE-SL', 'G', 10, '2026-10-01', '10 1–6, 11 P, 12/1 P, 13/1 P, 2030'],
  ['DE-SN', 'G', 9, '2027-06-10', '9 1–6, 10 1–6, 11/1 P, 12/1 P, 2030'],
  ['DE-SN', 'G', 11, '2026-10-01', '11/1 P, 12/1 P, 2028'],
  ['DE-ST', 'G', 12, '2027-05-01', '12/2 P, 2027'],
  ['DE-SH', 'G', 11, '2026-08-20', '11 1–6, 12/1 P, 13/1 P, 2029'],
  ['DE-TH', 'G', 10, '2026-10-01', '10 1–6, 11/1 P, 12/1 P, 2029'],
  ['AT-9', 'G', 10, '2026-10-01', '10 1–5, 11 1–5, 12 1–5, 2029'],
  ['AT-9', 'G', 12, '2027-07-25', '12 1–5, 2028'],
  ['AT-7', null, 12, '2026-10-01', '12 1–5, 13 1–5, 2028'],
  ['AT-5', 'R', 8, '2027-02-20', '8 1–5, 9 1–5, 10 1–5, 2029'],
  ['CH', 'G', 11, '2026-10-01', '11 1–6, 12 1–6, 2028'],
  ['CH', null, 11, '2026-09-01', '11 1–6, 12 1–6, 13 1–6, 2029'],
])('setup in %s, type %s, class %i, on %s: %s', (state, type, level, setupDay, life) => {
  expect(schoolLife(state, type, level, setupDay)).toBe(life);
});
