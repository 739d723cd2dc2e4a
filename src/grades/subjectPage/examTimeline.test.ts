import { expect, test } from 'vitest';
import { buildGrade } from '#/testing/buildRecords.ts';
import { examTimeline } from './examTimeline.ts';

const TODAY = new Date(2026, 2, 10).getTime();
const on = (day: number) => new Date(2026, 2, day).getTime();

test('the next test comes first, then missing grades, then the newest grades', () => {
  const exams = examTimeline(
    [
      buildGrade({ title: 'alte Note', date: on(1) }),
      buildGrade({ title: 'zuletzt eingetragen', date: on(12), updatedAt: 2 }),
      buildGrade({ title: 'neue Note', date: on(12), updatedAt: 1 }),
      buildGrade({ title: 'vorgestern', date: on(8), isPending: true }),
      buildGrade({ title: 'gestern', date: on(9), isPending: true }),
      buildGrade({ title: 'nächste Woche', date: on(17), isPending: true }),
      buildGrade({ title: 'heute', date: on(10), isPending: true }),
    ],
    TODAY,
  );
  expect(exams.map(({ grade, status }) => [grade.title, status])).toEqual([
    ['heute', 'anstehend'],
    ['nächste Woche', 'anstehend'],
    ['gestern', 'ausstehend'],
    ['vorgestern', 'ausstehend'],
    ['zuletzt eingetragen', 'vergangen'],
    ['neue Note', 'vergangen'],
    ['alte Note', 'vergangen'],
  ]);
});
