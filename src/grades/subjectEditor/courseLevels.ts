import type { Subject } from '#/data/model/records.ts';

/** What a subject is in the upper school; every other category counts as basic. */
export type CourseLevel = 'basic' | 'advanced' | 'profilfach' | 'w-seminar';

type CourseFields = Pick<Subject, 'leistungsfach' | 'category'>;

export function courseLevel({ leistungsfach, category }: CourseFields): CourseLevel {
  if (leistungsfach) return 'advanced';
  return isCourseCategory(category) ? category : 'basic';
}

/** The fields of a subject that changes its level; a category of the pupil's own stays. */
export function fieldsOfCourseLevel(level: CourseLevel, category: string): Required<CourseFields> {
  if (isCourseCategory(level)) return { leistungsfach: false, category: level };
  return {
    leistungsfach: level === 'advanced',
    category: isCourseCategory(category) ? 'nebenfach' : category,
  };
}

/** Profile subjects and W-Seminars are told by their category, which only the upper school has. */
export function isCourseCategory(category: string): category is 'profilfach' | 'w-seminar' {
  return category === 'profilfach' || category === 'w-seminar';
}
