import { useAppStore } from '#/data/store/store.ts';
import type { GroupMembership } from './sharingGroups.ts';

const NO_MEMBERSHIPS: GroupMembership[] = [];

export interface HomeworkAudience {
  /** In the active school period; none while they load, or when that failed. */
  memberships: GroupMembership[];
  hasFriends: boolean;
}

/** With whom the pupil could share homework. The task editor asks anew at every opening. */
export function useHomeworkAudience(): HomeworkAudience {
  const hasFriends = useAppStore((state) => state.friends.length > 0);
  // Classes and courses cannot be joined yet. Load them here, and the friends when none are known.
  return { memberships: NO_MEMBERSHIPS, hasFriends };
}
