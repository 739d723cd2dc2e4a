import { expect, test } from 'vitest';
import { type AppSettings, DEFAULT_SETTINGS } from '../model/settings.ts';
import type { GroupMembership } from '../services/groupService.ts';
import type { SharedTask } from '../services/sharedTaskService.ts';
import { type GroupContacts, receivedFromFriends, receivedFromGroups } from './receivedHomework.ts';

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
const contacts: GroupContacts = {
  memberships: [membership('8b', null), membership('course', 'Englisch')],
  membersByGroup: new Map([
    ['8b', [me, ben, { userId: 'cem', displayName: 'Cem' }]],
    ['course', [me, ben]],
  ]),
  courseSubjectsByUser: new Map([['ben', ['Physik']]]),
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
  ['a classmate is on by default', {}, {}, true],
  ['not what the pupil shares', { ownerUserId: 'me' }, {}, false],
  ['not from before the join', { createdAt: october(9), dueDate: october(13) }, {}, false],
  ['unless it is due today', { createdAt: october(9), dueDate: october(14) }, {}, true],
  ['not a subject that the pupil lacks', { subjectName: 'Latein' }, {}, false],
  ['not a course subject of the pupil through the class', { subjectName: 'Englisch' }, {}, false],
  ['nor a course subject of the sender', { subjectName: 'Physik' }, {}, false],
  ['not a muted subject', {}, { homeworkClassDisabledSubjects: ['Mathematik'] }, false],
  [
    'only the subjects chosen for the sender',
    {},
    { homeworkClassSubjectsByUserId: { ben: [] } },
    false,
  ],
  ['a course brings any subject', { sharedGroupId: 'course', subjectName: 'Latein' }, {}, true],
  ['only from its members', { sharedGroupId: 'course', ownerUserId: 'cem' }, {}, false],
  [
    'a course can be off',
    { sharedGroupId: 'course' },
    { homeworkCourseDisabledGroupIds: ['course'] },
    false,
  ],
  [
    'so can one member',
    { sharedGroupId: 'course' },
    { homeworkCourseEnabledByMembershipKey: { 'course:ben': false } },
    false,
  ],
])('from groups: %s', (_rule, task, prefs, isReceived) => {
  const offered = [shared({ sharedGroupId: '8b', ...task })];
  const { friendTasks } = receivedFromGroups(offered, contacts, receiver(prefs), NOW);
  expect(friendTasks.map(({ ownerName }) => ownerName)).toEqual(isReceived ? ['Ben'] : []);
});

const benOn = { homeworkFriendEnabledByUserId: { ben: true } };

test.each<Case>([
  ['a friend is off by default', {}, {}, false],
  ['until switched on', {}, benOn, true],
  ['not without a subject', { subjectName: undefined }, benOn, false],
  [
    'only the chosen subjects',
    {},
    { ...benOn, homeworkFriendSubjectsByUserId: { ben: ['Physik'] } },
    false,
  ],
  ['not what is older than 60 days', { createdAt: october(-50) }, benOn, false],
])('from friends: %s', (_rule, task, prefs, isReceived) => {
  const { friendTasks } = receivedFromFriends([shared(task)], new Map(), receiver(prefs), NOW);
  expect(friendTasks.map(({ ownerName }) => ownerName)).toEqual(isReceived ? ['Freund'] : []);
});

test('subjects that the pupil lacks are named once, whatever the switches say', () => {
  const offered = ['Latein', 'Mathe', 'Latein'].map((subjectName) => shared({ subjectName }));
  expect(receivedFromFriends(offered, new Map(), receiver({}), NOW).classSubjectNames).toEqual([
    'Latein',
  ]);
});
