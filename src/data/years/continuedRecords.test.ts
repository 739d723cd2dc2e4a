import { expect, test } from 'vitest';
import type { Lesson, SubjectNote } from '#/data/model/records.ts';
import {
  buildAbsence,
  buildFocusSession,
  buildGrade,
  buildLesson,
  buildSubject,
  buildTask,
} from '#/testing/buildRecords.ts';
import { type Continuation, continuedRecords, type YearRecords } from './continuedRecords.ts';

const day = (month: number, date: number) => new Date(2027, month - 1, date).getTime();
const FIRST_DAY = day(9, 14);

const maths = buildSubject({ id: 'old-maths', name: 'Mathe' });
const latin = buildSubject({ id: 'old-latin', name: 'Latein' });
const physics = buildSubject({ id: 'physics', name: 'Physik', createdAt: FIRST_DAY });
const newMaths = buildSubject({ id: 'new-maths', name: 'Mathematik' });

const NOTHING: YearRecords = {
  subjects: [maths, latin, physics],
  tasks: [],
  grades: [],
  lessons: [],
  lessonChanges: [],
  absences: [],
  subjectNotes: [],
  focusSessions: [],
  decks: [],
};

function moved(records: Partial<YearRecords>, fields: Partial<Continuation> = {}): YearRecords {
  return continuedRecords(
    { ...NOTHING, ...records },
    {
      schoolYearId: 'new',
      subjects: [newMaths],
      lessons: [],
      since: FIRST_DAY,
      from: FIRST_DAY,
      until: day(9, 22),
      summer: day(8, 2),
      termOn: () => 1,
      ...fields,
    },
  );
}

const ofMaths = { subjectId: maths.id };
const lesson = (fields: Partial<Lesson>) => buildLesson({ ...ofMaths, ...fields });
const note = (updatedAt: number): SubjectNote => {
  return { id: 'note', ...ofMaths, title: 'Regeln', color: '', createdAt: 0, updatedAt };
};

test.each<[rule: string, records: Partial<YearRecords>, count: number]>([
  ['a grade of the first school day', { grades: [buildGrade({ ...ofMaths, date: FIRST_DAY })] }, 1],
  [
    'a grade of a phone that was offline',
    { grades: [buildGrade({ ...ofMaths, date: day(9, 28) })] },
    1,
  ],
  ['an absence of that phone', { absences: [buildAbsence({ startDate: day(9, 28) })] }, 1],
  ['a grade of July', { grades: [buildGrade({ ...ofMaths, date: day(7, 20) })] }, 0],
  [
    'an announced test that is past',
    { grades: [buildGrade({ ...ofMaths, date: day(7, 20), isPending: true })] },
    0,
  ],
  [
    'a grade in a subject that the new year lacks',
    { grades: [buildGrade({ subjectId: latin.id, date: FIRST_DAY })] },
    0,
  ],
  ['a lesson entered since', { lessons: [lesson({ updatedAt: FIRST_DAY })] }, 1],
  ['a lesson of last year', { lessons: [lesson({ updatedAt: day(2, 1) })] }, 0],
  [
    'a whole day of which most lessons were changed',
    { lessons: [FIRST_DAY, FIRST_DAY, 0].map((updatedAt) => lesson({ updatedAt })) },
    3,
  ],
  [
    'homework of the new year that is done',
    { tasks: [buildTask({ createdAt: FIRST_DAY, done: true })] },
    1,
  ],
  ['homework of July that is still open', { tasks: [buildTask({ dueDate: day(7, 20) })] }, 0],
  [
    'open homework without a day, noted in June',
    { tasks: [buildTask({ createdAt: day(6, 9) })] },
    0,
  ],
  ['the same, noted in the holidays', { tasks: [buildTask({ createdAt: day(8, 9) })] }, 1],
  ['a to-do without a day', { tasks: [buildTask({ kind: 'todo', createdAt: 0 })] }, 1],
  ['an absence since', { absences: [buildAbsence({ startDate: FIRST_DAY })] }, 1],
  ['an absence of July', { absences: [buildAbsence({ startDate: day(7, 20) })] }, 0],
  [
    'a restored planner, but for the lesson changed in it afterwards',
    {
      subjects: [{ ...maths, updatedAt: day(9, 15) }],
      lessons: [0, 2000, 90_000].map((ms, weekday) =>
        lesson({ weekday, updatedAt: day(9, 15) + ms }),
      ),
      subjectNotes: [note(day(9, 15) + 3000)],
    },
    1,
  ],
  ['a note changed since', { subjectNotes: [note(FIRST_DAY)] }, 1],
  ['a note of last year', { subjectNotes: [note(day(2, 1))] }, 0],
  ['a note that was changed in the archive', { subjectNotes: [note(day(10, 4))] }, 0],
  ['a study time since', { focusSessions: [buildFocusSession(FIRST_DAY, 25)] }, 1],
])('how many records move: %s', (_rule, records, count) => {
  const { subjects: _subjects, ...lists } = moved(records);
  expect(Object.values(lists).flat()).toHaveLength(count);
});

test('in the summer holidays, only an announced test moves, not a late grade', () => {
  const today = { ...ofMaths, date: day(8, 20) };
  const grades = [buildGrade({ ...today, isPending: true }), buildGrade(today)];
  expect(moved({ grades }, { from: day(8, 20) }).grades).toMatchObject([{ isPending: true }]);
});

test('a grade is converted when the subject has points from now on', () => {
  const subjects = [{ ...newMaths, system: 'oberstufe' } as const];
  const grades = [buildGrade({ ...ofMaths, date: FIRST_DAY, value: 2 })];
  const [grade] = moved({ grades }, { subjects, termOn: () => 3 }).grades;
  expect(grade).toMatchObject({ subjectId: newMaths.id, schoolYearId: 'new', value: 11, term: 3 });
});

test('a lesson stays where the new timetable has another at the same time in the same week', () => {
  const typed = (start: string, weeks?: string[]) =>
    lesson({ start, end: `${start.slice(0, 2)}:45`, weeks, updatedAt: FIRST_DAY });
  const lessons = [typed('08:00'), typed('09:00'), typed('10:00', ['b'])];
  const ofNewYear = [
    buildLesson({ start: '08:00', end: '08:45' }),
    buildLesson({ start: '10:00', end: '10:45', weeks: ['a'] }),
  ];
  const starts = moved({ lessons }, { lessons: ofNewYear }).lessons.map(({ start }) => start);
  expect(starts).toEqual(['09:00', '10:00']);
});

test('a changed lesson is copied, so that the archive keeps it, with the substitutions since', () => {
  const lessons = [
    lesson({ id: 'kept', updatedAt: 0 }),
    lesson({ id: 'changed', updatedAt: FIRST_DAY }),
  ];
  const lessonChanges = lessons.flatMap(({ id }) =>
    [day(3, 1), FIRST_DAY].map((date) => {
      return { id: `${id} ${date}`, lessonId: id, date, kind: 'entfall' } as const;
    }),
  );
  const continued = moved({ lessons, lessonChanges });
  const [copy] = continued.lessons;
  expect(copy.id).not.toBe('changed');
  expect(continued.lessonChanges).toMatchObject([
    { date: FIRST_DAY, lessonId: copy.id, schoolYearId: 'new' },
  ]);

  // Another device continues the year, too: only a later change of the lesson replaces the copy.
  const later = lessons.map((one) => ({ ...one, updatedAt: FIRST_DAY + 2 }));
  const ofNewYear = { lessons: [{ ...copy, updatedAt: FIRST_DAY + 1 }] };
  expect(moved({ lessons }, ofNewYear).lessons).toEqual([]);
  expect(moved({ lessons: later.slice(1) }, ofNewYear).lessons).toMatchObject([{ id: copy.id }]);
});

test('a new subject moves if something was entered in it', () => {
  expect(moved({}).subjects).toEqual([]);
  const lessons = [buildLesson({ subjectId: physics.id, updatedAt: FIRST_DAY })];
  const result = moved({ lessons });
  expect(result.subjects).toMatchObject([{ id: physics.id, schoolYearId: 'new' }]);
  expect(result.lessons).toMatchObject([{ subjectId: physics.id, schoolYearId: 'new' }]);
});
