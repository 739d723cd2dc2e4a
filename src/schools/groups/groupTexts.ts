import { countOf } from '#/data/base/german.ts';
import type { Group } from '#/data/services/groupService.ts';

export function courseTitleAndMeta(group: Group): { title: string; meta: string[] } {
  const parts = present(group.name.split('\t'));
  const title = group.courseType?.trim()
    ? present([parts[0], group.courseType, group.teacherName]).join(' · ')
    : parts.join(' ');
  return { title, meta: present([group.courseNumber, memberCountText(group.memberCount)]) };
}

export function memberCountText(count: number): string {
  return countOf(count, 'Mitglied', 'Mitglieder');
}

function present(texts: (string | null | undefined)[]): string[] {
  return texts.flatMap((text) => text?.trim() || []);
}
