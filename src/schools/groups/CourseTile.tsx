import type { Group } from '#/data/services/groupService.ts';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import { useCourseColor } from './useCourseColor.ts';

export function CourseTile({ course }: { course: Pick<Group, 'name' | 'subjectName'> }) {
  const name = course.subjectName ?? course.name;
  return <SubjectTile subject={{ name, color: useCourseColor(name) }} />;
}
