import {
  fetchAllGroupsForPeriod,
  fetchMyBannedGroupIds,
  fetchMyGroupIdsForPeriod,
  type Group,
} from '#/data/services/groupService.ts';
import {
  fetchSchoolById,
  fetchSchoolMemberCount,
  type School,
} from '#/data/services/schoolService.ts';

/** A school with its groups in one school period, and those the pupil is in or banned from. */
export interface SchoolGroups {
  school: School | null;
  memberCount: number;
  groups: Group[];
  myGroupIds: Set<string>;
  bannedGroupIds: Set<string>;
}

export async function fetchSchoolGroups(
  schoolId: string,
  periodId: string,
  cohort: string,
): Promise<SchoolGroups> {
  const [groups, myGroupIds, bannedGroupIds, school, memberCount] = await Promise.all([
    fetchAllGroupsForPeriod(schoolId, periodId, cohort),
    fetchMyGroupIdsForPeriod(periodId),
    fetchMyBannedGroupIds(),
    fetchSchoolById(schoolId),
    fetchSchoolMemberCount(schoolId),
  ]);
  return { groups, myGroupIds, bannedGroupIds, school, memberCount };
}
