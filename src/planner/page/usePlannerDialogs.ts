import { useMemo, useState } from 'react';
import { useNavigate } from 'react-router';
import type { OverlaidLesson } from '#/data/calendar/dayTimeline.ts';
import type { Absence, Grade, Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useOpenParam } from '#/shell/hooks/useOpenParam.ts';
import type { PlanActions } from '../days/plan.ts';

/** Each dialog replaces the one from which it was opened. */
export type PlannerDialog =
  | { kind: 'day'; day: number }
  | { kind: 'lesson'; lesson: OverlaidLesson; day: number }
  | { kind: 'lesson-change'; lesson: OverlaidLesson; day: number }
  | { kind: 'task'; task: Task }
  | { kind: 'task-editor'; initial: Partial<Task> }
  | { kind: 'grade'; grade: Grade }
  | { kind: 'grade-editor'; initial: Partial<Grade> }
  | { kind: 'absence'; day: number; initial?: Absence; lesson?: OverlaidLesson }
  | { kind: 'scan' }
  | { kind: 'share'; tab: 'share' | 'import' };

/** The lists that a phone shows as sheets. They stay open below the dialogs opened from them. */
export type PlannerList = 'timetable' | 'tasks';

export interface PlannerCommands extends PlanActions {
  show: (dialog: PlannerDialog | null) => void;
  showList: (list: PlannerList | null) => void;
  onOpenTask: (task: Task) => void;
  onNewTask: () => void;
  /** Closes all dialogs first: the page keeps its state, so they would be open on the way back. */
  leaveTo: (path: string) => void;
}

export function usePlannerDialogs() {
  const [dialog, show] = useState<PlannerDialog | null>(null);
  const [list, showList] = useState<PlannerList | null>(null);
  const navigate = useNavigate();

  const commands = useMemo((): PlannerCommands => {
    function leaveTo(path: string) {
      show(null);
      showList(null);
      navigate(path);
    }
    return {
      show,
      showList,
      leaveTo,
      onOpenDay: (day) => show({ kind: 'day', day }),
      onOpenLesson: (lesson, day) => show({ kind: 'lesson', lesson, day }),
      onEditLesson: (lesson, day) => show({ kind: 'lesson-change', lesson, day }),
      onOpenAbsence: (initial, day) => show({ kind: 'absence', day, initial }),
      onOpenTask: (task) => show({ kind: 'task', task }),
      onNewTask: () => show({ kind: 'task-editor', initial: {} }),
      onToggleTask: (taskId) => useAppStore.getState().toggleTask(taskId),
      onOpenDeadline({ task, exam }) {
        if (task) show({ kind: 'task', task });
        else if (exam) show({ kind: 'grade', grade: exam });
        else leaveTo('/noten');
      },
    };
  }, [navigate]);

  useOpenParam((id) => {
    const { tasks, allYearGrades } = useAppStore.getState();
    const task = tasks.find((one) => one.id === id);
    const exam = allYearGrades.find((one) => one.id === id);
    if (task || exam) commands.onOpenDeadline({ task, exam });
    return Boolean(task || exam);
  });

  return { dialog, list, commands };
}
