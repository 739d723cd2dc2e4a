import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import '#/shell/entry/entry.css';
import {
  CalendarDays,
  Circle,
  CircleCheck,
  Clock,
  Flag,
  StickyNote,
  TriangleAlert,
  Users,
} from 'lucide-react';
import { calendarDaysBetween, formatDate, relativeDayText } from '#/data/base/dates.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { taskKindLabel } from '#/data/model/kindLabel.ts';
import type { Task, TaskKind } from '#/data/model/records.ts';
import { APPOINTMENT_COLOR } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { DetailHeader } from '#/shell/entry/DetailHeader.tsx';
import { PRIORITY_COLORS, PRIORITY_LABELS } from '#/shell/entry/entryColors.ts';
import { PhotoGallery } from '#/shell/entry/PhotoGallery.tsx';
import { StudyChecklist } from '#/shell/entry/StudyChecklist.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { askToDelete } from '#/shell/kit/askToConfirm.tsx';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { MetaTile, MetaTiles } from '#/shell/kit/MetaTile.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import type { SheetChip } from '#/shell/kit/SheetHeaderBand.tsx';
import { iconForTaskKind } from '#/shell/kit/taskKindIcons.ts';
import { UNSHARED_TEXT } from './taskLabels.ts';
import { type TaskStatus, taskStatus } from './taskStatus.ts';

const STATUS_CHIPS: Record<TaskStatus, SheetChip> = {
  'takes-place-today': { icon: <CalendarDays />, label: 'Heute', color: APPOINTMENT_COLOR },
  past: { icon: <CalendarDays />, label: 'Vorbei', color: '#64748b' },
  done: { icon: <CircleCheck />, label: 'Erledigt', color: '#059669' },
  overdue: { icon: <TriangleAlert />, label: 'Überfällig', color: '#e11d48' },
  'due-today': { icon: <CalendarDays />, label: 'Heute fällig', color: '#b45309' },
};

const KINDS_WITH_CHECKLIST: TaskKind[] = ['test', 'schulaufgabe', 'projekt'];

interface TaskDetailSheetProps extends DialogProps {
  /** The sheet shows the stored task with this id, and later changes to it. */
  task: Task | null;
  /** The parent component has to close the sheet and open a `TaskEditorDialog`. */
  onEdit: (task: Task) => void;
}

export function TaskDetailSheet({ open, task: given, onClose, onEdit }: TaskDetailSheetProps) {
  const task = useAppStore((state) => state.tasks.find(({ id }) => id === given?.id)) ?? given;
  const noun = task?.kind === 'termin' ? 'Termin' : 'Aufgabe';
  const deleting = useAction(async () => {
    if (!task || !(await askToDelete(`${noun} „${task.title}“ wirklich löschen?`))) return;
    await useAppStore.getState().deleteTask(task.id);
    onClose();
  });

  return (
    <ModalDialog
      open={open && task !== null}
      onClose={onClose}
      dialogLabel={task?.title ?? noun}
      zIndexClass="z-(--z-dialog-2)"
      headerBand={task && <TaskBand task={task} onClose={onClose} onEdit={onEdit} />}
      onDelete={deleting.run}
    >
      {task && <TaskDetails key={task.id} task={task} />}
      {deleting.error && <Notice>Das hat nicht geklappt. Versuch es noch einmal.</Notice>}
    </ModalDialog>
  );
}

function TaskBand(props: { task: Task } & Pick<TaskDetailSheetProps, 'onClose' | 'onEdit'>) {
  const { task, onClose, onEdit } = props;
  const subject = useAppStore((state) => state.subjects.find(({ id }) => id === task.subjectId));
  const { config } = useGradingSettings();
  const status = taskStatus(task, useToday());
  const KindIcon = iconForTaskKind(task.kind);
  return (
    <DetailHeader
      kindLabel={taskKindLabel(task.kind, config)}
      kindIcon={<KindIcon />}
      subject={subject}
      title={task.title}
      status={status ? STATUS_CHIPS[status] : undefined}
      done={status === 'done'}
      onEdit={() => onEdit(task)}
      onClose={onClose}
    />
  );
}

function TaskDetails({ task }: { task: Task }) {
  const today = useToday();
  const { updateTask } = useAppStore.getState();
  const isUnshared = useAppStore((state) => state.unsharedTaskIds.includes(task.id));
  const checklist = task.studyChecklist ?? [];
  return (
    <>
      {isUnshared && !task.done && <Notice kind="info">{UNSHARED_TEXT}</Notice>}
      {task.kind !== 'termin' && <DoneToggle task={task} />}
      <TaskFacts task={task} today={today} />
      {task.description?.trim() && (
        <MetaTile icon={<StickyNote />} label="Notiz">
          <p className="whitespace-pre-wrap font-normal wrap-anywhere">{task.description}</p>
        </MetaTile>
      )}
      {(KINDS_WITH_CHECKLIST.includes(task.kind) || checklist.length > 0) && (
        <StudyChecklist
          items={checklist}
          onChange={(studyChecklist) => updateTask(task.id, { studyChecklist })}
          deadline={task.studyDeadline}
          onDeadlineChange={(studyDeadline) => updateTask(task.id, { studyDeadline })}
        />
      )}
      <PhotoGallery refId={task.id} refType="task" />
    </>
  );
}

function DoneToggle({ task: { id, done, doneAt } }: { task: Task }) {
  async function toggle() {
    try {
      await useAppStore.getState().toggleTask(id);
    } catch (error) {
      console.warn('toggleTask error:', error);
    }
  }

  return (
    <Button
      wide
      variant={done ? 'tone' : 'soft'}
      className={classNames(done && 'tone')}
      style={{ '--tone': done ? 'var(--hue-emerald)' : undefined }}
      icon={done ? <CircleCheck /> : <Circle />}
      onClick={toggle}
    >
      <span className="grow text-left">{done ? 'Erledigt' : 'Als erledigt markieren'}</span>
      {done && doneAt && <span className="font-normal text-sm">am {formatDate(doneAt)}</span>}
    </Button>
  );
}

function TaskFacts({ task, today }: { task: Task; today: number }) {
  const { dueDate, priority = 2, createdAt, sharedFrom = [], shared, takenOver } = task;
  const isAppointment = task.kind === 'termin';
  return (
    <MetaTiles>
      {typeof dueDate === 'number' && (
        <div className="col-span-full">
          <MetaTile icon={<CalendarDays />} label={isAppointment ? 'Am' : 'Fällig'}>
            <span className={classNames(taskStatus(task, today) === 'overdue' && 'bad')}>
              {formatTaskDetailDate(dueDate)}
            </span>
            <span className="meta">{relativeDayText(calendarDaysBetween(dueDate, today))}</span>
          </MetaTile>
        </div>
      )}
      {!isAppointment && (
        <MetaTile icon={<Flag />} label="Priorität">
          <Badge tone={PRIORITY_COLORS[priority]}>{PRIORITY_LABELS[priority]}</Badge>
        </MetaTile>
      )}
      {createdAt > 0 && (
        <MetaTile icon={<Clock />} label="Angelegt">
          {formatDate(createdAt)}
        </MetaTile>
      )}
      {sharedFrom.length > 0 && (
        <MetaTile icon={<Users />} label="Geteilt von">
          {sharedFrom.join(', ')}
          {/* Any other task has it in its own note. */}
          {shared && takenOver?.description && (
            <p className="whitespace-pre-wrap font-normal wrap-anywhere">{takenOver.description}</p>
          )}
        </MetaTile>
      )}
    </MetaTiles>
  );
}

function formatTaskDetailDate(time: number): string {
  return formatDate(time, { weekday: 'long', day: '2-digit', month: 'long', year: 'numeric' });
}
