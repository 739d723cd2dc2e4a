import { expect, test } from 'vitest';
import { noWeekResolver } from '#/data/calendar/dayTimeline.ts';
import type { Absence } from '#/data/model/records.ts';
import { DEFAULT_ABSENCE_SETTINGS } from '#/data/model/settings.ts';
import { buildAbsence, buildHoliday, buildLesson } from '#/testing/buildRecords.ts';
import { draftAbsence, newAbsenceForm } from './absenceForm.ts';
import { continuation, continuedAbsence } from './continuedAbsence.ts';

const october = (day: number) => new Date(2026, 9, day).getTime();
const context = {
  lessons: [1, 2, 3, 4, 5].map((weekday) => buildLesson({ weekday })),
  holidays: [buildHoliday('Herbstferien', '2026-10-26', '2026-10-30')],
  weekOf: noWeekResolver,
  settings: DEFAULT_ABSENCE_SETTINGS,
};
/** "krank" on that day. */
const ill = (day: number) => draftAbsence(newAbsenceForm(october(day)), context).fields;

test.each<[rule: string, known: Partial<Absence>, day: number, isContinued: boolean]>([
  ['the day after', { endDate: october(6) }, 7, true],
  ['the same day again', { endDate: october(6) }, 6, true],
  ['a day after a gap', { endDate: october(6) }, 8, false],
  ['Monday after Friday', { startDate: october(9), endDate: october(9) }, 12, true],
  ['Monday after Thursday', { startDate: october(8), endDate: october(8) }, 12, false],
  ['after the holidays', { startDate: october(23), endDate: october(30) }, 31, false],
  ['of another kind', { endDate: october(6), kind: 'beurlaubt' }, 7, false],
  ['after single lessons', { endDate: october(6), scope: 'lessons' }, 7, false],
  ['after an excused one', { endDate: october(6), status: 'entschuldigt' }, 7, false],
  ['within an excused one', { endDate: october(9), status: 'entschuldigt' }, 7, true],
])('an absence continues another: %s', (_rule, fields, day, isContinued) => {
  const known = buildAbsence({ kind: 'krank', startDate: october(5), ...fields });
  expect(continuedAbsence(ill(day), [known], context)).toBe(isContinued ? known : undefined);
});

test('a Wandertag in the Projektwoche keeps its name', () => {
  const event = { ...ill(7), kind: 'schulveranstaltung', status: 'entschuldigt' } as const;
  const week = buildAbsence({ ...event, endDate: october(9), note: 'Projektwoche' });
  const continued = (note: string) =>
    continuedAbsence({ ...event, note }, [week], { holidays: [] }) !== undefined;
  expect([continued('Projektwoche'), continued('Wandertag')]).toEqual([true, false]);
});

test('a longer absence has all lessons, notes and a later deadline, unless the pupil has chosen one', () => {
  const stored = { ...buildAbsence(), ...ill(6), note: 'Fieber' };
  const fields = { ...ill(7), note: 'Attest' };
  const longer = continuation(stored, fields, context);
  expect(longer).toMatchObject({ endDate: october(7), note: 'Fieber · Attest' });
  expect(longer.missed?.map(({ date }) => date)).toEqual([october(6), october(7)]);
  expect(longer.excuseDueDate).toBe(ill(7).excuseDueDate);

  const excuseDueDate = october(20);
  expect(continuation({ ...stored, excuseDueDate }, fields, context)).toMatchObject({
    excuseDueDate,
  });
  expect(continuation(stored, ill(6), context)).toEqual({ note: 'Fieber' });
});
