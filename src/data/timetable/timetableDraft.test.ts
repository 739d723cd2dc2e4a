import { expect, test } from 'vitest';
import { buildLesson, buildSubject } from '#/testing/buildRecords.ts';
import {
  type DraftLesson,
  resolveDraftSubjects,
  rotationByNames,
  sharedTimetableDraft,
  weekIdsByNames,
  withTimetableDraft,
} from './timetableDraft.ts';

function row(subjectName: string, fields?: Partial<DraftLesson>): DraftLesson {
  return { subjectName, weekday: 1, start: '08:00', end: '08:45', ...fields };
}

test.each<[rule: string, own: string[], recognized: string[], subjects: string[]]>([
  ['the exact name wins', ['Kunst und Film/KF', 'Kunst/Ku'], ['kunst'], ['Kunst/Ku']],
  ['an equal short form wins', ['Geographie/Ek', 'Geologie/Geo'], ['GEO'], ['Geologie/Geo']],
  ['a similar name matches', ['Mathematik/M'], ['Mathe'], ['Mathematik/M']],
  ['one W-Seminar matches another', ['W-Seminar/W'], ['W-Sem Geschichte'], ['W-Seminar/W']],
  ['unknown subjects get a short form', [], ['Robotik', 'Yoga'], ['Robotik/Rob', 'Yoga/YOGA']],
])('resolveDraftSubjects: %s', (_rule, own, recognized, subjects) => {
  const known = own
    .map((text) => text.split('/'))
    .map(([name, short]) => buildSubject({ name, short }));
  const { ofRows } = resolveDraftSubjects({ rows: recognized.map((name) => row(name)) }, known);
  expect(ofRows.map(({ name, short }) => `${name}/${short}`)).toEqual(subjects);
});

test('each new subject is added once, in a colour of its own', () => {
  const { added } = resolveDraftSubjects(
    { rows: ['Chemie', 'Physik', 'chemie'].map((name) => row(name)) },
    [],
  );
  expect(added.map(({ name }) => name)).toEqual(['Chemie', 'Physik']);
  expect(added[0].color).not.toBe(added[1].color);
});

test('two subjects of a friend never become the same subject of the pupil; equal names are matched first', () => {
  const friends = ['Sport Neigungsgruppe', 'Sport', 'Mathe'].map((name) => buildSubject({ name }));
  const own = ['Sport', 'Mathematik'].map((name) => buildSubject({ name }));
  const rows = friends.map(({ name }) => row(name));
  const { ofRows, added } = resolveDraftSubjects({ rows, subjects: friends }, own);
  expect(ofRows).toEqual([friends[0], ...own]);
  expect(added).toEqual([friends[0]]);
});

test('a year that is being built gets the chosen subjects of a friend with their lessons', () => {
  const names = ['MATHEMATIK', 'Kunst', 'Latein'];
  const subjects = names.map((name) => buildSubject({ id: name, name, color: '#123456' }));
  const lessons = names.map((subjectId) => buildLesson({ subjectId, room: '204', weeks: ['A'] }));
  const draft = sharedTimetableDraft({ version: 1, subjects, lessons }, names.slice(0, 2));
  const year = { name: '9b', subjects: [buildSubject({ name: 'Mathematik' })], lessons: [] };

  const built = withTimetableDraft(year, draft, 'austria');
  expect(built).toMatchObject({
    name: '9b',
    subjects: [year.subjects[0], { name: 'Kunst', color: '#123456', system: 'austria' }],
    lessons: ['Mathematik', 'Kunst'].map((name) => row(name, { room: '204', weeks: ['A'] })),
  });
});

test("rotation weeks are matched by name and keep the pupil's ids; a single week is no rotation", () => {
  const rest = { anchorMonday: '2026-09-14', anchorIndex: 1, skipHolidayWeeks: true };
  const own = { ...rest, weeks: [{ id: 'a', name: 'ROT' }], pattern: ['a'] };
  const rotation = rotationByNames({ ...rest, pattern: ['Rot', 'Blau', 'rot'] }, own);
  expect(rotation).toEqual({
    ...rest,
    weeks: [
      { id: 'a', name: 'Rot' },
      { id: 'week-Blau', name: 'Blau' },
    ],
    pattern: ['a', 'week-Blau', 'a'],
  });
  expect(weekIdsByNames(['BLAU', 'Grün'], rotation)).toEqual(['week-Blau']);
  expect(weekIdsByNames(['Grün'], rotation)).toBeUndefined();
  expect(rotationByNames({ ...rest, pattern: ['A', 'a'] }, undefined)).toBeUndefined();
});
