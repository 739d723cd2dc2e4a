import type { SchoolYear } from '#/data/model/records.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import { OBERSTUFE_PASS_POINTS } from '#/data/subjects/gradeScales.ts';

/** Vocational schools let pupils pass with fewer points. */
const VOCATIONAL_PASS_POINTS = 4;

/** A result with fewer points is failed. */
export function passPointsOf(schoolYear: Pick<SchoolYear, 'schoolType'> | undefined): number {
  return isBeruflichSchoolType(schoolYear?.schoolType)
    ? VOCATIONAL_PASS_POINTS
    : OBERSTUFE_PASS_POINTS;
}
