import { now } from '../../base/clock.ts';
import { sameContent } from '../../base/sameContent.ts';
import { db } from '../../clients/database.ts';
import {
  NOTHING_RECEIVED,
  type ReceivedHomework,
  type Receiver,
  receivedFromFriends,
  receivedFromGroups,
} from '../../homework/receivedHomework.ts';
import { homeworkSharingMode, sharingGroupsForSubject } from '../../homework/sharingGroups.ts';
import type { FriendTask, Task } from '../../model/records.ts';
import { DEFAULT_SETTINGS } from '../../model/settings.ts';
import { fetchMyClassRequest } from '../../services/classRequestService.ts';
import { fetchFeatureFlags } from '../../services/featureFlagService.ts';
import {
  fetchHomeworkSharingContactCoursesForPeriod,
  fetchMembersByGroup,
} from '../../services/groupMemberService.ts';
import type { GroupMembership } from '../../services/groupService.ts';
import { loadMemberships } from '../../services/knownMembershipsService.ts';
import { parentConsentOf } from '../../services/parentConsentService.ts';
import {
  fetchSharedTasksForFriends,
  fetchSharedTasksForGroups,
  publishSharedTask,
  unpublishSharedTask,
} from '../../services/sharedTaskService.ts';
import { isBlockedByParentConsent } from '../../social/parentConsent.ts';
import type { GetState, SetState } from '../core/types.ts';

// The work behind `sharedHomeworkActions.ts`, kept out of the first download.

/** Returns false when that should be tried again. */
export async function sendSharedCopy(
  taskId: string,
  task: Task | undefined,
  get: GetState,
): Promise<boolean> {
  if (!task?.shared) return unpublishSharedTask(taskId);

  const { homeworkSharing } = await fetchFeatureFlags();
  const { authUser, activeSchoolPeriodId, settings } = get();
  const lacksConsent = isBlockedByParentConsent(parentConsentOf(authUser?.id));
  if (!homeworkSharing || lacksConsent || !activeSchoolPeriodId) return true;

  const isWithFriends = settings?.homeworkSharingMode === 'friends' || !task.sharedGroupId;
  const blockedFor = isWithFriends
    ? settings?.homeworkFriendSharingDisabledUserIds
    : settings?.homeworkClassSharingDisabledUserIds;
  const subject = task.subjectId ? await db.subjects.get(task.subjectId) : undefined;
  return publishSharedTask(task, activeSchoolPeriodId, subject?.name, blockedFor);
}

export async function findSharingGroupIds(
  userId: string,
  periodId: string,
  subjectName: string,
): Promise<string[] | null> {
  const memberships = await loadMemberships(userId, periodId);
  if (!memberships) return null;
  return sharingGroupsForSubject(memberships, subjectName).map(({ groupId }) => groupId);
}

/** Throws when something cannot be read: the homework received so far stays then. */
export async function readReceivedHomework(set: SetState, get: GetState): Promise<void> {
  const { authUser, activeSchoolPeriodId: periodId } = get();
  if (!authUser || !periodId) {
    // Without an account there is no class to ask for.
    set({ hasJoinedGroup: periodId !== null, myKlasseId: null, myKlasseName: null });
    return showReceived(NOTHING_RECEIVED, set, get);
  }
  const isStillAsked = () =>
    get().authUser?.id === authUser.id && get().activeSchoolPeriodId === periodId;

  const memberships = await loadMemberships(authUser.id, periodId);
  if (!memberships) return;
  // Whoever waits for a class need not be told to join one.
  const hasJoinedGroup =
    memberships.length > 0 || (await fetchMyClassRequest(periodId).catch(() => null)) !== null;
  if (!isStillAsked()) return;
  const klasse = memberships.find(({ kind }) => kind === 'klasse');
  set({
    hasJoinedGroup,
    myKlasseId: klasse?.groupId ?? null,
    myKlasseName: klasse?.name ?? null,
  });

  const { settings, subjects } = get();
  const receiver: Receiver = {
    userId: authUser.id,
    subjectNames: subjects.map(({ name }) => name),
    prefs: settings ?? DEFAULT_SETTINGS,
  };
  const received =
    homeworkSharingMode(settings?.homeworkSharingMode, memberships) === 'friends'
      ? await readFromFriends(receiver, get)
      : await readFromGroups(receiver, periodId, memberships);
  if (isStillAsked()) await showReceived(received, set, get);
}

async function readFromFriends(receiver: Receiver, get: GetState): Promise<ReceivedHomework> {
  const shared = await fetchSharedTasksForFriends();
  if (shared.length > 0 && get().friends.length === 0) await get().loadFriends();
  return receivedFromFriends(shared, get().friends, receiver, now());
}

async function readFromGroups(
  receiver: Receiver,
  periodId: string,
  memberships: GroupMembership[],
): Promise<ReceivedHomework> {
  if (memberships.length === 0) return NOTHING_RECEIVED;
  const groupIds = memberships.map(({ groupId }) => groupId);
  const [shared, membersByGroup, courseSubjectsByUser] = await Promise.all([
    fetchSharedTasksForGroups(groupIds),
    fetchMembersByGroup(periodId, groupIds),
    fetchHomeworkSharingContactCoursesForPeriod(periodId),
  ]);
  const contacts = { memberships, membersByGroup, courseSubjectsByUser };
  return receivedFromGroups(shared, contacts, receiver, now());
}

async function showReceived(
  { friendTasks, classSubjectNames }: ReceivedHomework,
  set: SetState,
  get: GetState,
): Promise<void> {
  if (!sameContent(classSubjectNames, get().classSubjectNames)) set({ classSubjectNames });
  if (sameContent(contentOf(friendTasks), contentOf(get().friendTasks))) return;
  await db.transaction('rw', db.friendTasks, async () => {
    await db.friendTasks.clear();
    await db.friendTasks.bulkAdd(friendTasks);
  });
  set({ friendTasks });
}

/** Equal for two reads between which nothing has changed. */
function contentOf(tasks: FriendTask[]) {
  return Object.fromEntries(tasks.map((task) => [task.id, { ...task, fetchedAt: 0 }]));
}
