import { createContext, use } from 'react';
import type { TransitionRequest } from '#/abitur/transition/transitionRequest.ts';
import type { OverlaidLesson } from '#/data/calendar/dayTimeline.ts';
import type { Absence, Grade, Task, TaskKind } from '#/data/model/records.ts';
import type { DoubtfulLine } from '#/shell/entry/DoubtNotice.tsx';
import type { TestPickerEntry, TestPickerMode } from '../../editors/testPicker.ts';

/** What each dialog is opened with. */
export interface HomeDialogContents {
  grade: { initial?: Partial<Grade>; doubtfulLine?: DoubtfulLine; onStored?: () => void };
  task: {
    initial?: Partial<Task>;
    defaultKind?: TaskKind;
    doubtfulLine?: DoubtfulLine;
    onStored?: () => void;
    onMakeGrade?: (task: Partial<Task>) => void;
  };
  taskDetail: { task: Task };
  lessonChange: { lesson: OverlaidLesson; date: number };
  absence: { initial?: Absence; dayTs?: number };
  courses: { requestId: string; request: TransitionRequest };
  testPicker: {
    mode: TestPickerMode;
    entries: TestPickerEntry[];
    onPick: (gradeId: string) => void;
  };
}

export type HomeDialogName = keyof HomeDialogContents;

/** Opens a dialog in place of the one that is open. */
export type OpenHomeDialog = <Name extends HomeDialogName>(
  name: Name,
  content: HomeDialogContents[Name],
) => void;

export const OpenHomeDialogContext = createContext<OpenHomeDialog | null>(null);

/** Always returns the same function. */
export function useOpenHomeDialog(): OpenHomeDialog {
  const open = use(OpenHomeDialogContext);
  if (!open) throw new Error('useOpenHomeDialog needs a HomeDialogHost around it');
  return open;
}
