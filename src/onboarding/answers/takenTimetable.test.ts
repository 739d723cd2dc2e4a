import { expect, test } from 'vitest';
import { buildLesson, buildSubject } from '#/testing/buildRecords.ts';
import { withFriendSubjects } from '#/timetable/sharing/friendSubjects.ts';
import { NO_ANSWERS, withOwnSubject } from './answers.ts';
import { withRecognizedLessons } from './takenTimetable.ts';

const SLOT = { weekday: 1, start: '08:00', end: '08:45' };
const answers = withOwnSubject({ ...NO_ANSWERS, system: 'austria' }, 'Mathematik');

test('recognised lessons join the chosen subjects, and unknown ones are added', () => {
  const rows = ['Mathe', 'Robotik'].map((subjectName) => ({ ...SLOT, subjectName, room: '204' }));
  expect(withRecognizedLessons(answers, rows)).toMatchObject({
    subjects: [{ name: 'Mathematik' }, { short: 'Rob', category: 'nebenfach', system: 'austria' }],
    lessons: [{ subjectName: 'Mathematik', room: '204' }, { subjectName: 'Robotik' }],
  });
});

test('the ticked subjects of a friend come with their lessons, in the spelling of the pupil', () => {
  const names = ['MATHEMATIK', 'Kunst', 'Latein'];
  const subjects = names.map((name) => buildSubject({ id: name, name }));
  const lessons = names.map((subjectId) => buildLesson({ subjectId, room: '204' }));
  const result = withFriendSubjects(answers, { version: 1, subjects, lessons }, names.slice(0, 2));
  expect(result.subjects.map(({ name }) => name)).toEqual(['Mathematik', 'Kunst']);
  expect(result.lessons).toEqual(
    ['Mathematik', 'Kunst'].map((subjectName) => ({ ...SLOT, subjectName })),
  );
});
