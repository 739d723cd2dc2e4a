import { compareGerman } from '#/data/base/german.ts';
import type { Group } from '#/data/services/groupService.ts';

export interface CourseFilter {
  query: string;
  subjects: string[];
  courseTypes: string[];
}

export interface FacetCount {
  value: string;
  count: number;
}

export interface CourseFacets {
  subjects: FacetCount[];
  types: FacetCount[];
}

export const EMPTY_COURSE_FILTER: CourseFilter = { query: '', subjects: [], courseTypes: [] };

/** Created at the first comparison, because creating a collator takes time. */
let numberCollator: Intl.Collator | undefined;

/** A cache, because every keystroke searches all courses. */
const searchTexts = new WeakMap<Group, string>();

/** A course without a grade level is open to all, and a pupil without one sees every course. */
export function coursesOfLevel(groups: Group[], level: number | null): Group[] {
  return groups.filter(
    ({ kind, gradeLevel }) =>
      kind === 'kurs' && (level === null || gradeLevel === null || gradeLevel === level),
  );
}

/** Sorts by course number, 1m2 before 1m10. Courses without a number follow, sorted by name. */
export function compareCourses(a: Group, b: Group): number {
  numberCollator ??= new Intl.Collator('de-DE', { numeric: true });
  const [first, second] = [a.courseNumber?.trim(), b.courseNumber?.trim()];
  const byNumber =
    first && second ? numberCollator.compare(first, second) : Number(!first) - Number(!second);
  return byNumber || compareGerman(a.name, b.name);
}

/** Keeps the order of the courses. */
export function filterCourses(courses: Group[], filter: CourseFilter): Group[] {
  const words = foldForSearch(filter.query).split(/\s+/);
  const allows = (chosen: string[], value = '') => chosen.length === 0 || chosen.includes(value);
  return courses.filter(
    (course) =>
      allows(filter.subjects, course.subjectName ?? '') &&
      allows(filter.courseTypes, course.courseType?.trim()) &&
      words.every((word) => courseSearchText(course).includes(word)),
  );
}

export function courseFacets(courses: Group[]): CourseFacets {
  return {
    subjects: countValues(courses.map(({ subjectName }) => subjectName)),
    types: countValues(courses.map(({ courseType }) => courseType?.trim())),
  };
}

export function activeFacetCount({ subjects, courseTypes }: CourseFilter): number {
  return subjects.length + courseTypes.length;
}

function courseSearchText(course: Group): string {
  const { name, teacherName, courseNumber, subjectName, courseType } = course;
  const text =
    searchTexts.get(course) ??
    foldForSearch([name, teacherName, courseNumber, subjectName, courseType].join(' '));
  searchTexts.set(course, text);
  return text;
}

function foldForSearch(text: string): string {
  return text
    .toLowerCase()
    .normalize('NFD')
    .replace(/\p{Diacritic}/gu, '');
}

function countValues(values: (string | null | undefined)[]): FacetCount[] {
  const counts = new Map<string, number>();
  for (const value of values) if (value) counts.set(value, (counts.get(value) ?? 0) + 1);
  return [...counts]
    .map(([value, count]) => ({ value, count }))
    .sort((a, b) => compareGerman(a.value, b.value));
}
