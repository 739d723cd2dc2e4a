import type { Subject } from '#/data/model/records.ts';
import type { DraftFields } from './draft.ts';
import { LINE_KINDS, type LineKind, signsOfKind } from './kindSigns.ts';
import { KIND_WEIGHTS } from './kindWeights.ts';
import type { Numbers } from './lineNumbers.ts';
import type { TokenLine } from './tokenLine.ts';

/** Below this chance, the pupil probably meant something else. */
const LEAST_CHANCE = 0.2;

/**
 * Whether a line reads unlike those of other pupils that were entries of this kind: "Physik Test ne 5,
 * Mama nichts sagen" is no task, whatever its verb says.
 */
export function isUnlikelyKind(
  line: TokenLine,
  numbers: Numbers,
  { kind, taskKind, absenceKind, value, date }: DraftFields,
  subjects: Subject[],
): boolean {
  // Without a mark and a day, the editor opens anyway.
  if (kind === 'grade' && value === undefined && date === undefined) return false;
  const isUnlikely = (end: number) => {
    const { task, test, grade, absence } = chancesOfKinds(
      signsOfKind(line, numbers, subjects, end),
    );
    // A visit to the doctor can be both, which its time decides.
    const isAppointment = taskKind === 'termin' || absenceKind === 'arzt';
    const chances = {
      task: isAppointment ? task + absence : task,
      grade: value === undefined ? test + grade : grade,
      absence: isAppointment ? task + absence : absence,
    };
    return chances[kind] < LEAST_CHANCE;
  };
  // A clause with "weil" may speak for a kind, but not against it.
  return isUnlikely(line.words.length) && isUnlikely(line.reasonStart);
}

/** The chance of each kind, from 0 to 1. */
export function chancesOfKinds(signs: Iterable<string>): Record<LineKind, number> {
  const sums = LINE_KINDS.map(() => 0);
  for (const sign of signs) {
    KIND_WEIGHTS.get(sign)?.forEach((weight, kind) => {
      sums[kind] += weight / 10;
    });
  }
  const powers = sums.map(Math.exp);
  const total = powers.reduce((sum, power) => sum + power);
  const [task, test, grade, absence, question] = powers.map((power) => power / total);
  return { task, test, grade, absence, question };
}
