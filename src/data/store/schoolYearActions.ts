import type { GetState, SetState } from './types.ts';

export type SchoolYearActions = ReturnType<typeof createSchoolYearActions>;

export function createSchoolYearActions(_set: SetState, _get: GetState) {
  return {};
}
