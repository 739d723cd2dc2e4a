import { expect, test } from 'vitest';
import { type AppSettings, DEFAULT_SETTINGS } from '../model/settings.ts';
import type { GroupMembership } from '../services/groupService.ts';
import type { SharedTask } from '../services/sharedTaskService.ts';
import { type OfferedHomework, receivedHomework } from './receivedHomework.ts';

const october = (day: number, hour = 0) => new Date(2026, 9, day, hour).getTime();
const NOW = october(14, 15);

const membership = (groupId: string, subjectName: string | null): GroupMembership => ({
  groupId,
  name: groupId,
  subjectName,
  kind: subjectName ? 'kurs' : 'klasse',
  joinedAt: october(10),
});
const ben = { userId: 'ben', displayName: 'Ben' };
const me = { userId: 'me', displayName: 'Mia' };
const contacts: Omit<OfferedHomework, 'shared'> = {
  memberships: [membership('8b', null), membership('course', 'Englisch')],
  membersByGroup: new Map([
    ['8b', [me, ben, { userId: 'cem', displayName: 'Cem' }]],
    ['course', [me, ben]],
  ]),
  names: new Map(),
};

const shared = (fields: Partial<SharedTask>): SharedTask => ({
  id: 'task',
  ownerUserId: 'ben',
  title: 'S. 12',
  kind: 'hausaufgabe',
  subjectName: 'Mathe',
  createdAt: october(12),
  ...fields,
});
const receiver = (prefs: Partial<AppSettings>) => ({
  userId: 'me',
  subjectNames: ['Mathematik', 'Englisch', 'Physik'],
  prefs: { ...DEFAULT_SETTINGS, ...prefs },
});

type Case = [
  rule: string,
  task: Partial<SharedTask>,
  prefs: Partial<AppSettings>,
  isReceived: boolean,
];

test.each<Case>([
  ['homework of a classmate is received by default', {}, {}, true],
  ["not the pupil's own homework", { ownerUserId: 'me' }, {}, false],
  ['not from before the pupil joined', { createdAt: october(9), dueDate: october(13) }, {}, false],
  ['older homework that is due today', { createdAt: october(9), dueDate: october(14) }, {}, true],
  ['not in a subject that the pupil does not have', { subjectName: 'Latein' }, {}, false],
  ['from the class also in subjects of a course', { subjectName: 'Englisch' }, {}, true],
  ['not in a muted subject', {}, { homeworkClassDisabledSubjects: ['Mathematik'] }, false],
  [
    'not in a subject that is not chosen for the sender',
    {},
    { homeworkClassSubjectsByUserId: { ben: [] } },
    false,
  ],
  ['from a course in any subject', { sharedGroupId: 'course', subjectName: 'Latein' }, {}, true],
  ['not from outside the course', { sharedGroupId: 'course', ownerUserId: 'cem' }, {}, false],
  [
    'not from a course that is switched off',
    { sharedGroupId: 'course' },
    { homeworkCourseDisabledGroupIds: ['course'] },
    false,
  ],
  [
    'not from a course member who is switched off',
    { sharedGroupId: 'course' },
    { homeworkCourseEnabledByMembershipKey: { 'course:ben': false } },
    false,
  ],
])('homework from groups: %s', (_rule, task, prefs, isReceived) => {
  const offered = { ...contacts, shared: [shared({ sharedGroupId: '8b', ...task })] };
  const { friendTasks } = receivedHomework(offered, receiver(prefs), NOW);
  expect(friendTasks.map(({ ownerName }) => ownerName)).toEqual(isReceived ? ['Ben'] : []);
});

const friendsMode = { homeworkSharingMode: 'friends' } as const;
const benOn = { homeworkFriendEnabledByUserId: { ben: true } };

test.each<Case>([
  ['homework of a friend is not received by default', {}, {}, false],
  ['homework of a friend is received once it is switched on', {}, benOn, true],
  ['not homework without a subject', { subjectName: undefined }, benOn, false],
  ['not what is shared with a class', { sharedGroupId: '8b' }, benOn, false],
  [
    'not while homework comes from the class',
    {},
    { ...benOn, homeworkSharingMode: 'klasse' },
    false,
  ],
  [
    'not in a subject that is not chosen for the friend',
    {},
    { ...benOn, homeworkFriendSubjectsByUserId: { ben: ['Physik'] } },
    false,
  ],
  ['not homework that was created over 60 days ago', { createdAt: october(-50) }, benOn, false],
])('homework from friends: %s', (_rule, task, prefs, isReceived) => {
  const offered = { ...contacts, shared: [shared(task)] };
  const { friendTasks } = receivedHomework(offered, receiver({ ...friendsMode, ...prefs }), NOW);
  expect(friendTasks.map(({ ownerName }) => ownerName)).toEqual(isReceived ? ['Freund'] : []);
});

test("subjects that only the friend has are listed once, even while the friend's homework is off", () => {
  const offered = ['Latein', 'Mathe', 'Latein'].map((subjectName) => shared({ subjectName }));
  const { classSubjectNames } = receivedHomework(
    { ...contacts, shared: offered },
    receiver(friendsMode),
    NOW,
  );
  expect(classSubjectNames).toEqual(['Latein']);
});
