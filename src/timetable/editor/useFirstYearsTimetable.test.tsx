import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildHoliday, buildLesson } from '#/testing/buildRecords.ts';
import { TEST_YEAR } from '#/testing/testStore.ts';
import { useFirstYearsTimetable } from './useFirstYearsTimetable.ts';

vi.mock('#/data/hooks/useRegionHolidays.ts');

const IN_CLASS_12 = new Date(2026, 9, 1).getTime();
const IN_CLASS_13 = new Date(2027, 8, 14).getTime();

test.each<[rule: string, today: string, changedAt: number[], isOld: boolean]>([
  ['on the first school day', '2027-09-14', [IN_CLASS_12, IN_CLASS_12, IN_CLASS_12], true],
  ['after one change of three', '2027-09-15', [IN_CLASS_12, IN_CLASS_13, IN_CLASS_12], true],
  ['in the holidays before', '2027-09-13', [IN_CLASS_12], false],
  ['in class 12', '2027-06-01', [IN_CLASS_12], false],
  ['when most of the day is new', '2027-09-15', [IN_CLASS_13, IN_CLASS_13, IN_CLASS_12], false],
  ['when set up in class 13', '2027-11-01', [IN_CLASS_13], false],
])("the timetable is that of the upper school's first year: %s", (...row) => {
  const [, today, changedAt, isOld] = row;
  setClock(new Date(`${today}T08:00`).getTime());
  const summer = ['2026', '2027'].map((year) =>
    buildHoliday('Sommerferien', `${year}-08-02`, `${year}-09-13`),
  );
  vi.mocked(useRegionHolidays).mockReturnValue(summer);
  useAppStore.setState({
    schoolYears: [{ ...TEST_YEAR, oberstufe: true, oberstufeJahrgaenge: [11, 12] }],
    activeSchoolYearId: TEST_YEAR.id,
    lessons: changedAt.map((updatedAt) => buildLesson({ updatedAt })),
  });
  const { result } = renderHook(useFirstYearsTimetable);
  expect(result.current).toEqual(isOld ? [11, 12] : null);
});
