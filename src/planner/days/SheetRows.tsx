import './days.css';
import { CalendarDays, ChevronRight, Clock, GraduationCap } from 'lucide-react';
import type { ReactNode } from 'react';
import type { AbiturExamDate } from '#/abitur/dates/examDates.ts';
import { gradeKindLabel } from '#/data/model/kindLabel.ts';
import type { Grade, Subject, Task } from '#/data/model/records.ts';
import { APPOINTMENT_COLOR } from '#/data/model/schoolConstants.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { NO_SUBJECT_COLOR } from '#/shell/entry/entryColors.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button, type ButtonProps } from '#/shell/kit/Button.tsx';
import { GradeBadge } from '#/shell/kit/GradeBadge.tsx';
import { SubjectTile, Tile } from '#/shell/kit/Tile.tsx';

// Rows for the day sheet, the lesson sheet and the home page.

interface RowProps {
  subject?: Subject;
  /** In the second line. */
  sub?: string;
  onOpen: () => void;
}

export function SheetAppointmentRow({ task, subject, sub, onOpen }: RowProps & { task: Task }) {
  const meta = [subject?.name, sub].filter(Boolean).join(' · ');
  return (
    <SheetRow tone={APPOINTMENT_COLOR} onClick={onOpen}>
      <CalendarDays aria-hidden="true" />
      <span className="grow">
        <b className="title">{task.title}</b>
        {meta && (
          <span className="meta flex items-center gap-1.5">
            {subject && <i className="dot tone" style={{ '--tone': subject.color }} />}
            {meta}
          </span>
        )}
      </span>
    </SheetRow>
  );
}

export function SheetExamRow({ grade, subject, sub, onOpen }: RowProps & { grade: Grade }) {
  const { config } = useGradingSettings();
  return (
    <SheetRow tone={subject?.color ?? NO_SUBJECT_COLOR} onClick={onOpen}>
      {subject ? (
        <SubjectTile subject={subject} />
      ) : (
        <Tile tone={NO_SUBJECT_COLOR}>
          <GraduationCap />
        </Tile>
      )}
      <span className="grow">
        <span className="flex flex-wrap items-center gap-x-2 gap-y-1">
          <b className="title">{subject?.name ?? 'Fach'}</b>
          <Badge>{gradeKindLabel(grade.kind, config)}</Badge>
          {grade.isPending && (
            <Badge tone="var(--hue-amber)" icon={<Clock />}>
              Note steht aus
            </Badge>
          )}
        </span>
        <span className="meta">{sub || grade.title || 'Prüfung'}</span>
      </span>
      {!grade.isPending && (
        <GradeBadge
          size="sm"
          value={grade.value}
          tendency={grade.tendency}
          system={subject?.system ?? 'deutschland'}
        />
      )}
    </SheetRow>
  );
}

export function SheetAbiturExamRow(props: { exam: AbiturExamDate; onOpen: () => void }) {
  const { color, subjectName } = props.exam;
  return (
    <SheetRow tone={color} onClick={props.onOpen}>
      <Tile tone={color}>
        <GraduationCap />
      </Tile>
      <span className="grow">
        <b className="title">{subjectName}</b>
        <span className="meta">Abiturprüfung</span>
      </span>
    </SheetRow>
  );
}

export function SheetRow(props: { tone: string; onClick: () => void; children: ReactNode }) {
  return (
    <button
      type="button"
      className="day-sheet-row tone"
      style={{ '--tone': props.tone }}
      onClick={props.onClick}
    >
      {props.children}
      <ChevronRight aria-hidden="true" />
    </button>
  );
}

/** A small button, three of which fit beside each other on the narrowest phone. */
export function SheetAction(props: ButtonProps) {
  return (
    <Button
      className="flex-auto gap-[6px] px-[8px] text-[0.875rem] max-[379px]:[&_svg]:hidden"
      {...props}
    />
  );
}

/** Shown in place of an empty list. */
export function SheetNote({ children }: { children: ReactNode }) {
  return <div className="well small flex items-center gap-3 px-3.5 py-3">{children}</div>;
}
