import { expect, test } from 'vitest';
import { type CourseHint, findCourseHint } from './classCourses.ts';

const courses = [
  { groupId: 'dubois', subjectName: 'Französisch' },
  { groupId: 'martin', subjectName: 'Franz' },
  { groupId: 'latin', subjectName: 'Latein' },
];

test.each<[rule: string, subjects: string[], declinedIds: string[], hint: CourseHint | null]>([
  [
    'all courses of one subject, under the name that the pupil gave it',
    ['Mathe', 'Französisch', 'Latein'],
    [],
    { subjectName: 'Französisch', groupIds: ['dubois', 'martin'] },
  ],
  ['not in a subject that the pupil does not have', ['Mathe'], [], null],
  [
    'a later course again, after the earlier ones were declined',
    ['Französisch'],
    ['dubois'],
    { subjectName: 'Französisch', groupIds: ['martin'] },
  ],
])('findCourseHint: %s', (_rule, subjects, declinedIds, hint) => {
  expect(findCourseHint(courses, subjects, declinedIds)).toEqual(hint);
});
