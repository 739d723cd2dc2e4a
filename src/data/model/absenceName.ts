import type { Absence } from './records.ts';
import { absenceKindCounts, absenceKindLabel } from './schoolConstants.ts';

/** "Krank"; a school event has the name that the pupil has given it, such as "Wandertag". */
export function absenceName({ kind, note }: Pick<Absence, 'kind' | 'note'>): string {
  return (!absenceKindCounts(kind) && note) || absenceKindLabel(kind);
}
