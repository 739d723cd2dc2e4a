import {
  FOCUS_BREAK_COLOR,
  type FocusTimerState,
  isFocusBreak,
} from '#/data/device/focusTimerState.ts';
import type { KindNames } from '#/data/model/kindLabel.ts';
import type { Grade, Subject } from '#/data/model/records.ts';
import { gradeTitle } from '#/grades/rules/gradeKinds.ts';

export const FREE_STUDY_LABEL = 'Freies Lernen';

export type FocusTargetIds = Pick<FocusTimerState, 'subjectId' | 'gradeId'>;

/** What the pupil studies while the focus timer runs. */
export interface FocusTarget {
  subject?: Subject;
  test?: Grade;
  /** The name of the test, else of the subject, else "Freies Lernen". */
  title: string;
  /** Like `title`, but with the subject before the name of a test: "Mathematik · Klausur". */
  label: string;
}

export function focusTarget(
  { subjectId, gradeId }: FocusTargetIds,
  subjects: Subject[],
  grades: Grade[],
  names: KindNames,
): FocusTarget {
  const subject = subjects.find(({ id }) => id === subjectId);
  const test = grades.find(({ id }) => id === gradeId);
  if (!test) {
    const name = subject?.name ?? FREE_STUDY_LABEL;
    return { subject, title: name, label: name };
  }
  const title = gradeTitle(test, names);
  return { subject, test, title, label: `${subject?.name ?? 'Fach'} · ${title}` };
}

/** Undefined where the theme's colour is used. */
export function focusColor(state: FocusTimerState, target: FocusTarget): string | undefined {
  return isFocusBreak(state) ? FOCUS_BREAK_COLOR : target.subject?.color;
}
