import { membershipKey } from '#/data/homework/receiveRules.ts';
import { groupLabel } from '#/data/homework/sharingGroups.ts';
import type { GroupMember } from '#/data/services/groupMemberService.ts';
import type { GroupMembership } from '#/data/services/groupService.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';
import { CourseTile } from '../groups/CourseTile.tsx';
import { setCourseMember, toggleCourse } from './homeworkSwitches.ts';
import { PersonRow } from './SharingParts.tsx';
import { useHomeworkSwitches } from './useHomeworkSwitches.ts';

interface CourseSwitchesProps {
  course: GroupMembership;
  /** Without the pupil; undefined if they could not be read. */
  members: GroupMember[] | undefined;
}

export function CourseSwitches({ course, members }: CourseSwitchesProps) {
  const { settings, switchReceiving } = useHomeworkSwitches();
  const isOn = !settings.homeworkCourseDisabledGroupIds.includes(course.groupId);

  function memberRow(person: GroupMember) {
    const key = membershipKey(course.groupId, person.userId);
    const isReceived = settings.homeworkCourseEnabledByMembershipKey[key] !== false;
    return (
      <PersonRow key={key} person={person} detail={isReceived ? 'Empfangen' : 'Aus'}>
        <ToggleSwitch
          label={`Von ${person.displayName} empfangen`}
          checked={isReceived}
          onChange={(checked) => switchReceiving(setCourseMember(key, checked))}
        />
      </PersonRow>
    );
  }

  return (
    <div>
      <div className="row">
        <CourseTile course={course} />
        <div className="grow">
          <b>{groupLabel(course)}</b>
          <small className="flex flex-wrap items-center gap-x-2">
            {course.subjectName && <Badge>{course.subjectName}</Badge>}
            {members && `${members.length} Mitschüler`}
          </small>
        </div>
        <span className="small max-md:hidden">{isOn ? 'Empfang aktiv' : 'Ausgeschaltet'}</span>
        <ToggleSwitch
          label={`${groupLabel(course)} empfangen`}
          checked={isOn}
          onChange={() => switchReceiving(toggleCourse(course.groupId))}
        />
      </div>
      {isOn && members && members.length > 0 && (
        <div className="well mb-3 px-3 pt-2.5">
          <p className="small">Mitglieder im Kurs:</p>
          <div className="rows">{members.map(memberRow)}</div>
        </div>
      )}
    </div>
  );
}
