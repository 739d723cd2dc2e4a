import { membershipKey } from '#/data/homework/receiveRules.ts';
import type { GroupMember } from '#/data/services/groupMemberService.ts';
import type { Group } from '#/data/services/groupService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';
import { setCourseMember } from '../homework/homeworkSwitches.ts';
import { ReceivedSubjectChips } from '../homework/ReceivedSubjectChips.tsx';
import { useHomeworkSwitches } from '../homework/useHomeworkSwitches.ts';

interface MemberHomeworkProps {
  group: Group;
  member: GroupMember;
}

/** Which homework of a member is received: all or none in a course, by subject in a class. */
export function MemberHomework({ group, member }: MemberHomeworkProps) {
  const { settings, switchReceiving } = useHomeworkSwitches();
  if (group.kind === 'klasse') {
    return (
      <div className="grid grid-cols-1 gap-2">
        <span className="small">Hausaufgaben aus diesen Fächern empfangen</span>
        <ClassSubjects member={member} />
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

function ClassSubjects({ member }: Pick<MemberHomeworkProps, 'member'>) {
  const subjects = useAppStore((state) => state.subjects);
  const names = subjects.map(({ name }) => name);
  if (names.length === 0) return <p className="small">Keine gemeinsamen Klassenfächer.</p>;
  return (
    <ReceivedSubjectChips
      settingsKey="homeworkClassSubjectsByUserId"
      person={member}
      subjectNames={names}
    />
  );
}
