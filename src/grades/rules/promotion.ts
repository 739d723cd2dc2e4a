import type { Region, SchoolYear, Subject } from '#/data/model/records.ts';
import { rowOfPlace } from '#/data/model/rowOfPlace.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import { matchesAnySubjectName } from '#/data/subjects/sameSubject.ts';
import { nextGradeLevel } from '#/data/years/schoolSetup.ts';

/** Subjects that do not decide whether a pupil of a Bavarian Realschule is moved up or passes. */
export const REALSCHULE_MINOR_SUBJECTS = [
  'Sport',
  'Musik',
  'Kunst',
  'Kunsterziehung',
  'Werken',
  'Textiles Gestalten',
  'Textilgestaltung',
  'Textiles Werken',
];

/** The keys are those of `rowOfPlace`. Elsewhere, every subject can decide. */
const MINOR_SUBJECTS: Record<string, string[] | undefined> = {
  'DE-BY G': ['Sport'],
  'DE-BY R': REALSCHULE_MINOR_SUBJECTS,
};

/** The states where pupils go on to the next class whatever their marks are. */
const STATES_WITHOUT_PROMOTION = ['DE-HH'];

type PromotionYear = Pick<SchoolYear, 'oberstufe' | 'schoolType' | 'gradeLevel'> | undefined;

/** Whether the class is followed by another for which its marks decide, not a final exam. */
export function isMovedUp(schoolYear: PromotionYear, region: Region): boolean {
  const { oberstufe, schoolType = null, gradeLevel } = schoolYear ?? {};
  if (oberstufe || STATES_WITHOUT_PROMOTION.includes(region.subdivision ?? '')) return false;
  if (gradeLevel === undefined) return true;
  if (isBeruflichSchoolType(schoolType)) return gradeLevel < 12;
  return nextGradeLevel({ region, schoolType, gradeLevel }) !== null;
}

export function decidesOnPromotion(
  { name }: Pick<Subject, 'name'>,
  schoolYear: PromotionYear,
  region: Region,
): boolean {
  const minorNames = rowOfPlace(MINOR_SUBJECTS, region, schoolYear?.schoolType) ?? [];
  return !matchesAnySubjectName(name, minorNames);
}
