import { Suspense } from 'react';
import { startOfToday } from '#/data/base/dates.ts';
import type { OverlaidLesson } from '#/data/calendar/dayTimeline.ts';
import { useWeekResolver } from '#/data/hooks/useWeekResolver.ts';
import type { Grade, Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { GradeDetailSheet } from '#/grades/entry/GradeDetailSheet.tsx';
import { GradeEditorDialog } from '#/grades/entry/GradeEditorDialog.tsx';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { LessonChangeEditor } from '#/timetable/substitutions/LessonChangeEditor.tsx';
import { AbsenceEditorDialog } from '../absences/AbsenceEditorDialog.tsx';
import { absenceOnDay } from '../absences/absences.ts';
import { DayDetailSheet } from '../days/DayDetailSheet.tsx';
import { LessonDetailSheet } from '../days/LessonDetailSheet.tsx';
import { TaskEditorDialog } from '../editors/TaskEditorDialog.tsx';
import { TaskDetailSheet } from '../tasks/TaskDetailSheet.tsx';
import type { PlannerCommands, PlannerDialog } from './usePlannerDialogs.ts';

const TimetableScanModal = lazyPart(
  async () => (await import('#/timetable/capture/TimetableScanModal.tsx')).TimetableScanModal,
  () => null,
);
const TimetableShareDialog = lazyPart(
  async () => (await import('#/timetable/sharing/TimetableShareDialog.tsx')).TimetableShareDialog,
  () => null,
);

interface PlannerDialogsProps {
  dialog: PlannerDialog | null;
  commands: PlannerCommands;
}

/** All sheets and editors of the planner, and which of them open another one. */
export function PlannerDialogs(props: PlannerDialogsProps) {
  return (
    <>
      <DaySheets {...props} />
      <EntryDialogs {...props} />
      <TimetableDialogs {...props} />
    </>
  );
}

function DaySheets({ dialog, commands }: PlannerDialogsProps) {
  const { show } = commands;
  const day = dialogOf(dialog, 'day');
  const lesson = dialogOf(dialog, 'lesson');
  const addTask = (initial: Partial<Task>) => show({ kind: 'task-editor', initial });
  const common = {
    onClose: () => show(null),
    onOpenTask: commands.onOpenTask,
    onOpenGrade: (grade: Grade) => show({ kind: 'grade', grade }),
  };

  function editAbsence(day: number, lesson?: OverlaidLesson) {
    const initial = absenceOnDay(useAppStore.getState().allYearAbsences, day, lesson);
    show({ kind: 'absence', day, initial, lesson: initial ? undefined : lesson });
  }

  return (
    <>
      <DayDetailSheet
        {...common}
        open={day !== undefined}
        ts={day?.day ?? null}
        onOpenAbitur={() => commands.leaveTo('/noten')}
        onAddTaskOnDay={(dueDate) => addTask({ kind: 'hausaufgabe', dueDate })}
        onAddTerminOnDay={(dueDate) => addTask({ kind: 'termin', dueDate })}
        onAddGradeOnDay={(date) =>
          show({ kind: 'grade-editor', initial: { date, isPending: date >= startOfToday() } })
        }
        onOpenLesson={commands.onOpenLesson}
        onOpenAbsence={editAbsence}
      />
      <LessonDetailSheet
        {...common}
        open={lesson !== undefined}
        lesson={lesson?.lesson ?? null}
        date={lesson?.day ?? null}
        onAddHomework={(subjectId) => addTask({ kind: 'hausaufgabe', subjectId })}
        onAbsence={editAbsence}
        onOpenSubject={(subjectId) => commands.leaveTo(`/noten/${subjectId}`)}
        onEditLesson={commands.onEditLesson}
        onOpenDay={commands.onOpenDay}
      />
    </>
  );
}

function EntryDialogs({ dialog, commands: { show } }: PlannerDialogsProps) {
  const stateOf = (kind: PlannerDialog['kind']) => ({
    open: dialog?.kind === kind,
    onClose: () => show(null),
  });
  const absence = dialogOf(dialog, 'absence');
  const change = dialogOf(dialog, 'lesson-change');
  return (
    <>
      <TaskDetailSheet
        {...stateOf('task')}
        task={dialogOf(dialog, 'task')?.task ?? null}
        onEdit={(initial) => show({ kind: 'task-editor', initial })}
      />
      <TaskEditorDialog
        {...stateOf('task-editor')}
        initial={dialogOf(dialog, 'task-editor')?.initial}
      />
      <GradeDetailSheet
        {...stateOf('grade')}
        grade={dialogOf(dialog, 'grade')?.grade ?? null}
        onEdit={(initial) => show({ kind: 'grade-editor', initial })}
      />
      <GradeEditorDialog
        {...stateOf('grade-editor')}
        initial={dialogOf(dialog, 'grade-editor')?.initial}
      />
      <AbsenceEditorDialog
        {...stateOf('absence')}
        dayTs={absence?.day}
        initial={absence?.initial}
        lesson={absence?.lesson}
      />
      <LessonChangeEditor
        {...stateOf('lesson-change')}
        lesson={change?.lesson}
        date={change?.day ?? startOfToday()}
      />
    </>
  );
}

/** Seldom used, so each dialog is lazy-loaded when it first opens. */
function TimetableDialogs({ dialog, commands: { show } }: PlannerDialogsProps) {
  const weekOf = useWeekResolver();
  const share = dialogOf(dialog, 'share');
  const isScanning = dialog?.kind === 'scan';
  const hasShared = useFormKey(share !== undefined, undefined) > 0;
  const hasScanned = useFormKey(isScanning, undefined) > 0;
  const close = () => show(null);
  return (
    <Suspense>
      {hasShared && (
        <TimetableShareDialog open={share !== undefined} initialTab={share?.tab} onClose={close} />
      )}
      {hasScanned && (
        <TimetableScanModal
          open={isScanning}
          initialWeekId={weekOf(new Date(startOfToday()))}
          onClose={close}
        />
      )}
    </Suspense>
  );
}

function dialogOf<Kind extends PlannerDialog['kind']>(dialog: PlannerDialog | null, kind: Kind) {
  return dialog?.kind === kind ? (dialog as Extract<PlannerDialog, { kind: Kind }>) : undefined;
}
