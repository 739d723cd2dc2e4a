import type { StudyChecklistItem, StudyStatus } from '#/data/model/records.ts';

export function countWithStatus(items: StudyChecklistItem[], status: StudyStatus): number {
  return items.filter((item) => item.status === status).length;
}

export function readyPercent(items: StudyChecklistItem[]): number {
  if (items.length === 0) return 0;
  return Math.round((100 * countWithStatus(items, 'green')) / items.length);
}
