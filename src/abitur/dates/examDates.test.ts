import { expect, test } from 'vitest';
import { buildSubject } from '#/testing/buildRecords.ts';
import {
  abiturExamOverview,
  abiturHomeCard,
  examDateFromInput,
  examDateInputValue,
} from './examDates.ts';

const subjects = ['a', 'b', 'c', 'd', 'former'].map((id) => buildSubject({ id }));
const march = (day: number, hour = 12) => new Date(2027, 2, day, hour).getTime();

test('the next exam comes first, then the later ones, then the past ones', () => {
  const examSubjectIds = ['a', 'b', 'gone', 'c', 'd'];
  const dates = { a: march(30), b: march(1), c: march(29), gone: march(28), former: march(28) };
  // The clocks change on the 28th. "gone" is no subject any more, "former" no exam subject.
  expect(
    abiturExamOverview(subjects, { examSubjectIds, examDates: dates }, march(27, 23)),
  ).toMatchObject({
    hero: { exam: { subjectId: 'c' }, daysUntil: 2 },
    rest: [{ subjectId: 'a' }, { subjectId: 'b' }],
    ohneTermin: [{ id: 'd' }],
  });
});

test.each<[kind: string, examSubjectIds: string[], examDates: Record<string, number>]>([
  ['keine-faecher', [], {}],
  ['keine-termine', ['a'], {}],
  ['keine-termine', ['a', 'b'], { a: march(9) }],
  ['geschafft', ['a'], { a: march(9) }],
  ['naechste', ['a'], { a: march(10) }],
])('on the evening of the 10th the overview begins with %s', (kind, examSubjectIds, examDates) => {
  expect(abiturExamOverview(subjects, { examSubjectIds, examDates }, march(10, 20)).hero.kind).toBe(
    kind,
  );
});

test.each([
  [3, {}, undefined],
  [4, {}, 'frage'],
  [4, { examDatesPromptDismissed: true }, undefined],
  [4, { examDatesPromptDismissed: true, examDates: { a: march(10) } }, 'countdown'],
  [4, { examDates: { a: march(9) } }, undefined],
])('the home card in half-year %i with %j is %s', (derivedTerm, abitur, kind) => {
  expect(
    abiturHomeCard({
      subjects,
      abitur: { examSubjectIds: ['a'], ...abitur },
      isOberstufe: true,
      derivedTerm,
      now: march(10),
    })?.kind,
  ).toBe(kind);
});

test('an exam day is stored as its local noon, also when the clocks change', () => {
  expect(examDateFromInput('2027-03-28')).toBe(march(28));
  expect(examDateInputValue(march(28))).toBe('2027-03-28');
});
