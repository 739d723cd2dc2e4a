import type { Lesson } from '../model/records.ts';
import type { AppData } from '../store/core/types.ts';
import { presentSchoolYear } from './schoolYears.ts';

type ShownYear = Pick<AppData, 'schoolYears' | 'activeSchoolYearId'>;

/** The error of a change of the rotation weeks while an earlier school year is shown. */
export const WEEKS_LOCKED = 'Die A-/B-Wochen kannst du nur im aktuellen Schuljahr ändern.';

const NO_LESSONS: Lesson[] = [];

/** Whether the device shows an earlier school year than the pupil's own. */
export function isLookingBack({ schoolYears, activeSchoolYearId }: ShownYear): boolean {
  return (presentSchoolYear(schoolYears)?.id ?? null) !== activeSchoolYearId;
}

/** Whether the pupil still goes to school and the device shows the present year. */
export function isSchoolRunning(state: ShownYear & Pick<AppData, 'schoolFinished'>): boolean {
  return !state.schoolFinished && !isLookingBack(state);
}

/** The lessons that take place: none while an earlier year is shown, or after the end of school. */
export function runningLessons(
  state: ShownYear & Pick<AppData, 'schoolFinished' | 'lessons'>,
): Lesson[] {
  return isSchoolRunning(state) ? state.lessons : NO_LESSONS;
}
