import { Check, LogIn } from 'lucide-react';
import { memo } from 'react';
import type { Group } from '#/data/services/groupService.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { WindowedList } from '#/shell/kit/WindowedList.tsx';
import { CourseTile } from '../groups/CourseTile.tsx';
import { courseTitleAndMeta } from '../groups/groupTexts.ts';
import type { SchoolGroups } from '../groups/schoolGroupsService.ts';

const ROW_HEIGHT_PX = 62;

interface CourseListProps {
  courses: Group[];
  school: SchoolGroups;
  readOnly: boolean;
  busyId: string | null;
  onJoin: (course: Group) => void;
}

export const CourseList = memo(function CourseList({
  courses,
  school,
  busyId,
  ...shared
}: CourseListProps) {
  return (
    <WindowedList items={courses} keyOf={({ id }) => id} rowHeight={ROW_HEIGHT_PX}>
      {(course) => (
        <CourseRow
          course={course}
          isJoined={school.myGroupIds.has(course.id)}
          isBanned={school.bannedGroupIds.has(course.id)}
          busy={busyId === course.id}
          {...shared}
        />
      )}
    </WindowedList>
  );
});

interface CourseRowProps extends Pick<CourseListProps, 'readOnly' | 'onJoin'> {
  course: Group;
  isJoined: boolean;
  isBanned: boolean;
  busy: boolean;
}

const CourseRow = memo(function CourseRow(props: CourseRowProps) {
  const { course, isJoined, isBanned, busy, readOnly, onJoin } = props;
  const { title, meta } = courseTitleAndMeta(course);
  return (
    <div className="row course-row">
      <CourseTile course={course} />
      <div className="grow">
        <b>{title}</b>
        <small>{meta.join(' · ')}</small>
        {isBanned && !isJoined && (
          <small className="tone text-tone-text" style={{ '--tone': 'var(--hue-red)' }}>
            Du wurdest aus dieser Gruppe verbannt.
          </small>
        )}
      </div>
      {isJoined && (
        <span
          className="badge tone course-action"
          style={{ '--tone': 'var(--hue-emerald)' }}
          role="img"
          aria-label="Beigetreten"
          title="Beigetreten"
        >
          <Check className="size-4" strokeWidth={2.6} />
          <span className="@max-[700px]:hidden">Beigetreten</span>
        </span>
      )}
      {!isJoined && !readOnly && (
        <Button
          size="sm"
          variant="soft"
          className="course-action"
          icon={<LogIn />}
          aria-label={`${title} beitreten`}
          busy={busy}
          disabled={isBanned}
          onClick={() => onJoin(course)}
        >
          <span className="@max-[700px]:hidden">Beitreten</span>
        </Button>
      )}
    </div>
  );
});
