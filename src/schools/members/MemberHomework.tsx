import { membershipKey } from '#/data/homework/receiveRules.ts';
import type { GroupMember } from '#/data/services/groupMemberService.ts';
import type { Group } from '#/data/services/groupService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { subjectNamesExcept } from '#/data/subjects/subjectNames.ts';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';
import { setCourseMember } from '../homework/homeworkSwitches.ts';
import { ReceivedSubjectChips } from '../homework/ReceivedSubjectChips.tsx';
import { useHomeworkSwitches } from '../homework/useHomeworkSwitches.ts';
import type { CourseSubjects } from './useGroupMembers.ts';

interface MemberHomeworkProps {
  group: Group;
  member: GroupMember;
  /** Null while they load. */
  courseSubjects: CourseSubjects | null;
}

/** Which homework of a member is received: all or none in a course, by subject in a class. */
export function MemberHomework(props: MemberHomeworkProps) {
  const { group, member } = props;
  const { settings, switchReceiving } = useHomeworkSwitches();
  if (group.kind === 'klasse') {
    return (
      <div className="grid grid-cols-1 gap-2">
        <span className="small">Hausaufgaben aus diesen Fächern empfangen</span>
        <ClassSubjects {...props} />
      </div>
    );
  }

  const key = membershipKey(group.id, member.userId);
  const label = 'Hausaufgaben aus diesem Kurs empfangen';
  return (
    <div className="flex items-center justify-between gap-3.5 @min-[700px]:justify-start">
      <span className="small">{label}</span>
      <ToggleSwitch
        label={label}
        checked={settings.homeworkCourseEnabledByMembershipKey[key] !== false}
        onChange={(isOn) => switchReceiving(setCourseMember(key, isOn))}
      />
    </div>
  );
}

function ClassSubjects({ member, courseSubjects }: MemberHomeworkProps) {
  const subjects = useAppStore((state) => state.subjects);
  if (!courseSubjects) return <LoadingLine>Fächer prüfen …</LoadingLine>;

  const ownNames = subjects.map(({ name }) => name);
  const names = subjectNamesExcept(
    ownNames,
    courseSubjects.mine,
    courseSubjects.byUser.get(member.userId),
  );
  if (names.length === 0) return <p className="small">Keine gemeinsamen Klassenfächer.</p>;
  return (
    <ReceivedSubjectChips
      settingsKey="homeworkClassSubjectsByUserId"
      person={member}
      subjectNames={names}
    />
  );
}
