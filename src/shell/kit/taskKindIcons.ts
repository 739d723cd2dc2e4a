import {
  CalendarDays,
  ClipboardList,
  ClipboardPen,
  GraduationCap,
  Layers,
  ListTodo,
  type LucideIcon,
  NotebookPen,
} from 'lucide-react';
import type { TaskKind } from '#/data/model/records.ts';

const TASK_KIND_ICONS: Record<TaskKind, LucideIcon> = {
  hausaufgabe: NotebookPen,
  termin: CalendarDays,
  test: ClipboardPen,
  schulaufgabe: GraduationCap,
  projekt: Layers,
  todo: ListTodo,
};

/** The pupil's own kinds share one icon. */
export function iconForTaskKind(kind: string): LucideIcon {
  return TASK_KIND_ICONS[kind as TaskKind] ?? ClipboardList;
}
