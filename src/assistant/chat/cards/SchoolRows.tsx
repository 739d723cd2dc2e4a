import { countOf } from '#/data/base/german.ts';
import {
  expandTeacherName,
  isCancelledLesson,
  lessonChangeCaption,
  lessonChangeLabel,
  type OverlaidLesson,
} from '#/data/calendar/dayTimeline.ts';
import { gradeKindLabel } from '#/data/model/kindLabel.ts';
import type { Grade, Subject, Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { hasResult } from '#/data/subjects/gradeScales.ts';
import { useSubjectPath } from '#/grades/hooks/useSubjectPath.ts';
import { gradeTitle } from '#/grades/rules/gradeKinds.ts';
import { TaskRow } from '#/planner/tasks/TaskRow.tsx';
import { GradeBadge } from '#/shell/kit/GradeBadge.tsx';
import { shortDateLabel } from '../../questions/answerDays.ts';
import { useChat } from '../useChatHandlers.ts';
import { AnswerPill, AnswerRow, DayPill } from './AnswerRow.tsx';
import { AverageBadge } from './SubjectCards.tsx';
import { useSubject } from './useShownRecords.ts';

export function AverageRow(props: { subject: Subject; value: number; count: number }) {
  const { subject, value, count } = props;
  const { navigate } = useChat();
  const subjectPath = useSubjectPath();
  return (
    <AnswerRow
      subject={subject}
      title={subject.name}
      detail={[countOf(count, 'Note', 'Noten')]}
      trailing={<AverageBadge value={value} system={subject.system} />}
      label={`${subject.name} öffnen`}
      onClick={() => navigate(subjectPath(subject.id))}
    />
  );
}

export function LessonRow({ lesson }: { lesson: OverlaidLesson }) {
  const subject = useSubject(lesson.subjectId);
  const isCancelled = isCancelledLesson(lesson);
  const caption = isCancelled ? 'fällt aus' : lessonChangeCaption(lesson);
  const teacher = expandTeacherName(lesson.change?.teacher ?? '') || subject?.teacher;
  const change = lessonChangeLabel(lesson);
  return (
    <AnswerRow
      subject={subject}
      leading={<time className="answer-time">{lesson.start}</time>}
      title={subject?.name ?? 'Unbekanntes Fach'}
      detail={caption ? [caption] : [lesson.room || subject?.room, teacher]}
      trailing={change && <AnswerPill>{change.label}</AnswerPill>}
      muted={isCancelled}
      strike={isCancelled}
    />
  );
}

export function AnswerTaskRow({ task }: { task: Task }) {
  const { today, openTask } = useChat();
  const subject = useSubject(task.subjectId);
  const toggleTask = useAppStore((state) => state.toggleTask);
  return (
    <TaskRow task={task} subject={subject} now={today} onToggle={toggleTask} onOpen={openTask} />
  );
}

export function GradeRow({ grade }: { grade: Grade }) {
  const { config, openGrade } = useChat();
  const subject = useSubject(grade.subjectId);
  const title = gradeTitle(grade, config);
  const system = hasResult(grade) ? subject?.system : undefined;
  return (
    <AnswerRow
      subject={subject}
      title={title}
      detail={[
        subject?.name,
        gradeKindLabel(grade.kind, config),
        system && shortDateLabel(grade.date),
      ]}
      trailing={
        system ? (
          <GradeBadge value={grade.value} tendency={grade.tendency} system={system} size="sm" />
        ) : (
          <DayPill day={grade.date} />
        )
      }
      label={`${grade.isPending ? 'Prüfung' : 'Note'} öffnen: ${title}`}
      onClick={() => openGrade(grade)}
    />
  );
}
