import type { OverlaidLesson } from '#/data/calendar/dayTimeline.ts';
import { useLongPress } from '#/shell/touch/useLongPress.ts';
import type { PlanActions } from './plan.ts';

/** In every view, a tap shows a lesson's details; a long press opens the form that changes it. */
export function useLessonPress(lesson: OverlaidLesson, day: number, actions: PlanActions) {
  return useLongPress(
    () => actions.onEditLesson(lesson, day),
    () => actions.onOpenLesson(lesson, day),
  );
}
