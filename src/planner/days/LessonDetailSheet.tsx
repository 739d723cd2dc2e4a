import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import './days.css';
import {
  BookOpen,
  CalendarDays,
  Clock,
  MapPin,
  NotebookPen,
  Thermometer,
  TriangleAlert,
  User,
} from 'lucide-react';
import { dayStartMs, isSameDay } from '#/data/base/dates.ts';
import {
  isCancelledLesson,
  lessonChangeCaption,
  lessonChangeLabel,
  type OverlaidLesson,
} from '#/data/calendar/dayTimeline.ts';
import { missesLesson } from '#/data/calendar/missedLessons.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import type { Absence, Grade, Subject, Task } from '#/data/model/records.ts';
import { ABSENCE_STATUS_LABELS } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { ABSENCE_STATUS_COLORS, NO_SUBJECT_COLOR } from '#/shell/entry/entryColors.ts';
import { type SheetChip, SheetHeaderBand } from '#/shell/kit/SheetHeaderBand.tsx';
import { SheetSection } from '#/shell/kit/SheetSection.tsx';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import { absenceOnDay } from '../absences/absences.ts';
import { TaskRow } from '../tasks/TaskRow.tsx';
import { SheetAction, SheetAppointmentRow, SheetExamRow, SheetNote } from './SheetRows.tsx';
import { lessonSheetContents, shortRelativeDayLabel } from './sheetContents.ts';

/** Every `day` is a local midnight. The sheet calls `onClose` before every other callback. */
interface LessonDetailSheetProps extends DialogProps {
  lesson: OverlaidLesson | null;
  /** Any time on the lesson's day. */
  date: number | null;
  onOpenTask: (task: Task) => void;
  onOpenGrade: (grade: Grade) => void;
  onAddHomework: (subjectId: string) => void;
  onAbsence: (day: number, lesson: OverlaidLesson) => void;
  onOpenSubject: (subjectId: string) => void;
  onEditLesson: (lesson: OverlaidLesson, day: number) => void;
  onOpenDay: (day: number) => void;
}

interface PartProps extends LessonDetailSheetProps {
  lesson: OverlaidLesson;
  day: number;
  subject: Subject | undefined;
  leave: (next: () => void) => void;
}

/** Shows one lesson on one day, and the tests, appointments and open tasks of its subject. */
export function LessonDetailSheet(props: LessonDetailSheetProps) {
  const { open, onClose, lesson, date } = props;
  const subject = useAppStore((state) => state.subjects.find(({ id }) => id === lesson?.subjectId));

  function leave(next: () => void) {
    onClose();
    next();
  }

  const parts =
    lesson && date !== null ? { ...props, lesson, day: dayStartMs(date), subject, leave } : null;
  return (
    <ModalDialog
      open={open && parts !== null}
      onClose={onClose}
      dialogLabel={subject?.name ?? 'Fach'}
      maxWidth="38rem"
      headerBand={parts && <LessonBand {...parts} />}
      footer={parts && <LessonActions {...parts} />}
    >
      {parts && <LessonEntries {...parts} />}
    </ModalDialog>
  );
}

function LessonBand({ lesson, day, subject, leave, onClose, onEditLesson, onOpenDay }: PartProps) {
  const dayLabel = shortRelativeDayLabel(day, useToday());
  const absence = useAppStore((state) => absenceOnDay(state.allYearAbsences, day, lesson));
  const isCancelled = isCancelledLesson(lesson);
  const wholeDay = {
    icon: <CalendarDays />,
    label: 'Ganzer Tag',
    onClick: () => leave(() => onOpenDay(day)),
  };
  return (
    <SheetHeaderBand
      tone={isCancelled ? 'var(--hue-grey)' : (subject?.color ?? NO_SUBJECT_COLOR)}
      icon={subject ? <SubjectIcon subject={subject} className="" /> : <BookOpen />}
      eyebrow={`${dayLabel} · ${isCancelled ? 'Entfällt' : 'Stunde'}`}
      title={subject?.name ?? 'Fach'}
      strike={isCancelled}
      chips={[...lessonFacts(lesson, subject, absence), wholeDay]}
      onEdit={() => leave(() => onEditLesson(lesson, day))}
      onClose={onClose}
    />
  );
}

function lessonFacts(lesson: OverlaidLesson, subject?: Subject, absence?: Absence): SheetChip[] {
  const room = lesson.room || subject?.room;
  const change = lessonChangeCaption(lesson) ?? lessonChangeLabel(lesson)?.label;

  const chips: SheetChip[] = [{ icon: <Clock />, label: `${lesson.start} – ${lesson.end}` }];
  // If the lesson change only added this room, the chip for the change already names it.
  if (room && room !== change) chips.push({ icon: <MapPin />, label: room });
  if (subject?.teacher) chips.push({ icon: <User />, label: subject.teacher });
  if (change) chips.push({ icon: <TriangleAlert />, label: change, color: 'var(--hue-amber)' });
  if (absence && missesLesson(absence, lesson)) {
    chips.push({
      icon: <Thermometer />,
      label: `Gefehlt · ${ABSENCE_STATUS_LABELS[absence.status]}`,
      color: ABSENCE_STATUS_COLORS[absence.status],
    });
  }
  return chips;
}

function LessonActions({ lesson, day, leave, onAddHomework, onAbsence, onOpenSubject }: PartProps) {
  return (
    <div className="flex w-full flex-wrap gap-[8px]">
      <SheetAction
        variant="primary"
        icon={<NotebookPen />}
        onClick={() => leave(() => onAddHomework(lesson.subjectId))}
      >
        Hausaufgabe
      </SheetAction>
      <SheetAction icon={<Thermometer />} onClick={() => leave(() => onAbsence(day, lesson))}>
        Gefehlt
      </SheetAction>
      <SheetAction icon={<BookOpen />} onClick={() => leave(() => onOpenSubject(lesson.subjectId))}>
        Zum Fach
      </SheetAction>
    </div>
  );
}

function LessonEntries({ lesson, day, subject, leave, onOpenTask, onOpenGrade }: PartProps) {
  const allTasks = useAppStore((state) => state.tasks);
  const grades = useAppStore((state) => state.grades);
  const entries = { tasks: allTasks, grades };
  const { exams, appointments, tasks } = lessonSheetContents(entries, day, lesson.subjectId);
  const today = useToday();
  const openTask = (task: Task) => leave(() => onOpenTask(task));

  return (
    <>
      {exams.length > 0 && (
        <SheetSection title="Prüfungen">
          {exams.map((grade) => (
            <SheetExamRow
              key={grade.id}
              grade={grade}
              subject={subject}
              sub={examLine(grade, day, today)}
              onOpen={() => leave(() => onOpenGrade(grade))}
            />
          ))}
        </SheetSection>
      )}
      {appointments.length > 0 && (
        <SheetSection title="Termine">
          {appointments.map((task) => (
            <SheetAppointmentRow
              key={task.id}
              task={task}
              sub={shortRelativeDayLabel(task.dueDate ?? day, today)}
              onOpen={() => openTask(task)}
            />
          ))}
        </SheetSection>
      )}
      <SheetSection title="Offene Aufgaben" count={tasks.length || undefined}>
        <div>
          {tasks.length === 0 && (
            <SheetNote>Alles erledigt in {subject?.name ?? 'diesem Fach'}.</SheetNote>
          )}
          {tasks.map((task) => (
            <TaskRow
              key={task.id}
              task={task}
              now={today}
              onToggle={useAppStore.getState().toggleTask}
              onOpen={openTask}
            />
          ))}
        </div>
      </SheetSection>
    </>
  );
}

function examLine({ title, date }: Grade, day: number, today: number): string {
  if (isSameDay(date, day)) return title || 'In dieser Stunde';
  return [title, shortRelativeDayLabel(date, today)].filter(Boolean).join(' · ');
}
