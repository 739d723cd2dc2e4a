import { now } from '#/data/base/clock.ts';
import { dayOffsetFromToday, isoLocal, relativeDayText } from '#/data/base/dates.ts';
import { randomBase36 } from '#/data/base/newId.ts';
import type { StudyChecklistItem, StudyStatus } from '#/data/model/records.ts';

/** In the order in which an item passes through them. */
export const TRAFFIC_LIGHT_STATES: { key: string; status: StudyStatus; label: string }[] = [
  { key: 'r', status: 'red', label: 'Rot – noch offen' },
  { key: 'y', status: 'yellow', label: 'Gelb – in Arbeit' },
  { key: 'g', status: 'green', label: 'Grün – bereit' },
];

/** "past" when the day is over, else how close it is. */
export type DeadlineTone = 'past' | 'bad' | 'warn' | 'good';

export function buildChecklistItem(label: string): StudyChecklistItem {
  return { id: `sc-${randomBase36(7)}${now().toString(36)}`, label, status: 'red' };
}

export function nextStudyStatus(status: StudyStatus): StudyStatus {
  const index = TRAFFIC_LIGHT_STATES.findIndex((state) => state.status === status);
  return TRAFFIC_LIGHT_STATES[(index + 1) % TRAFFIC_LIGHT_STATES.length].status;
}

export function studyDeadlineTone(deadline: number): { text: string; tone: DeadlineTone } {
  const days = dayOffsetFromToday(deadline);
  const text = days === -1 ? 'vor 1 Tag' : relativeDayText(days);
  if (days < 0) return { text, tone: 'past' };
  if (days <= 3) return { text, tone: 'bad' };
  return { text, tone: days <= 7 ? 'warn' : 'good' };
}

/** For a date field; empty without a deadline. */
export function studyDeadlineInputValue(deadline: number | undefined): string {
  return deadline === undefined ? '' : isoLocal(deadline);
}
