import { fireEvent, render, screen, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { Grade, Subject } from '#/data/model/records.ts';
import { eachLarge, ratio } from '#/data/subjects/gradingProfiles.ts';
import type { GradingSettings } from '#/grades/rules/gradingRules.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { BAVARIAN_GRADING } from '#/testing/gradingSettings.ts';
import { WhatIfCalculator } from './WhatIfCalculator.tsx';

const minor = buildSubject({ category: 'nebenfach' });
const main = buildSubject({ category: 'hauptfach' });
const course = buildSubject({ system: 'oberstufe' });

function calculator(
  subject: Subject,
  results: Grade[],
  pendingGrades: Grade[] = [],
  config: GradingSettings = BAVARIAN_GRADING,
) {
  return <WhatIfCalculator {...{ subject, results, pendingGrades, config }} digits={2} />;
}

const grade = (subject: Subject, value: number, fields?: Partial<Grade>) =>
  buildGrade({ subjectId: subject.id, value, ...fields });
const announced = (subject: Subject, fields?: Partial<Grade>) =>
  grade(subject, 0, { isPending: true, title: 'Test', ...fields });

/** The three figures, with "better" or "worse". */
function figures() {
  const tiles = [...document.querySelectorAll<HTMLElement>('.what-if-averages > div')];
  const texts = tiles.map((tile) => {
    const value = tile.querySelector('.sliding-number > :last-child') ?? tile.querySelector('dd');
    return value?.textContent;
  });
  return [...texts, tiles[2].dataset.change];
}
const tap = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }));
const rowNames = () =>
  screen.queryAllByLabelText<HTMLInputElement>('Bezeichnung').map(({ value }) => value);

test('each tap immediately shows how the grade would change the average', () => {
  render(calculator(minor, [grade(minor, 2), grade(minor, 3)], [announced(minor)]));
  expect(figures()).toEqual(['2,50', '2,33', '-0,17', 'better']);
  expect(screen.queryByText(/zählt/)).toBeNull();

  tap('3');
  expect(figures()).toEqual(['2,50', '2,67', '+0,17', 'worse']);
});

test('in the upper school, more points are better, and the Klausuren count as much as the rest', () => {
  const results = [grade(course, 10, { kind: 'klausur' }), grade(course, 12)];
  render(calculator(course, results, [announced(course, { kind: 'klausur' })]));
  tap('13 Punkte');
  expect(figures()).toEqual(['11,00', '11,75', '+0,75', 'better']);
  expect(screen.getByText('zusammen so viel wie alle anderen Noten')).toBeTruthy();
});

test.each<[what: string, results: Grade[], shown: (string | undefined)[]]>([
  [
    'a grade that changes nothing',
    [grade(minor, 2), grade(minor, 2)],
    ['2,00', '2,00', '–', undefined],
  ],
  ['a first grade', [], ['–', '2,00', '–', undefined]],
])('%s is neither better nor worse', (_what, results, shown) => {
  render(calculator(minor, results, [announced(minor)]));
  expect(figures()).toEqual(shown);
});

test.each<[subject: Subject, text: string]>([
  [main, 'zusammen doppelt so viel wie alle anderen Noten'],
  [{ ...main, gradingProfile: ratio(1, 1) }, 'zusammen so viel wie alle anderen Noten'],
  [{ ...course, gradingProfile: ratio(2, 1) }, 'zusammen doppelt so viel wie alle anderen Noten'],
  [{ ...minor, gradingProfile: eachLarge(2) }, 'jede für sich doppelt'],
])('says how large grades count, and which row is one: %o', (subject, text) => {
  render(calculator(subject, [], [announced(subject, { kind: 'schulaufgabe' })]));
  expect(screen.getByText(text)).toBeTruthy();
  expect(screen.getByText('Zählt als große Note')).toBeTruthy();
  tap('Mündlich');
  expect(screen.getByText('Zählt als kleine Note')).toBeTruthy();
});

test('an announced test without a title is named after its kind', () => {
  const config: GradingSettings = {
    ...BAVARIAN_GRADING,
    customKinds: [{ id: 'ex', label: 'Extemporale', weighting: 'rest' }],
  };
  render(calculator(minor, [], [announced(minor, { title: undefined, kind: 'ex' })], config));
  expect(rowNames()).toEqual(['Extemporale']);
});

test('resetting brings removed tests back and drops added grades', () => {
  render(calculator(minor, [], [announced(minor)]));
  tap('Note ausprobieren');
  tap('Aus Rechner entfernen');
  expect(rowNames()).toEqual(['Neue Note']);
  tap('Zurücksetzen');
  expect(rowNames()).toEqual(['Test']);
});

test('tried-out grades are kept while other tests are announced or get results', () => {
  const [first, second, third] = ['A', 'B', 'C'].map((title) => announced(minor, { title }));
  const { rerender } = render(calculator(minor, [], [first, second]));
  tap('Note ausprobieren');
  const row = screen.getByRole('group', { name: 'B' });
  fireEvent.click(within(row).getByRole('button', { name: '5' }));

  rerender(calculator(minor, [], [second, third]));
  expect(rowNames()).toEqual(['B', 'Neue Note', 'C']);
  expect(within(row).getByRole('button', { name: '5', pressed: true })).toBeTruthy();
});
