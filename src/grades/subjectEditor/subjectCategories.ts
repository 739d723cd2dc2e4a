import { now } from '#/data/base/clock.ts';
import { randomBase36 } from '#/data/base/newId.ts';
import { SUBJECT_CATEGORIES, UPPER_SUBJECT_CATEGORIES } from '#/data/model/schoolConstants.ts';
import type { SubjectCategory } from '#/data/model/settings.ts';
import { isCourseCategory } from './courseLevels.ts';

/** "ä" and "a" differ, "A" and "a" do not. */
const labelCollator = new Intl.Collator('de-DE', { sensitivity: 'accent' });

/** Offers the upper-school categories in the upper school, or if `current` is one of them. */
export function offeredSubjectCategories(
  ownCategories: SubjectCategory[],
  current: string,
  isUpperSchool: boolean,
): SubjectCategory[] {
  const offersUpper = isUpperSchool || isCourseCategory(current);
  return [
    ...SUBJECT_CATEGORIES,
    ...(offersUpper ? UPPER_SUBJECT_CATEGORIES : []),
    ...ownCategories,
  ];
}

export function findCategoryByLabel(
  label: string,
  categories: SubjectCategory[],
): SubjectCategory | undefined {
  return categories.find((category) => labelCollator.compare(category.label, label) === 0);
}

export function buildSubjectCategory(label: string): SubjectCategory {
  return { id: `fachkategorie-${now().toString(36)}-${randomBase36(4)}`, label };
}
