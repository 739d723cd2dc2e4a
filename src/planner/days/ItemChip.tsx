import './days.css';
import { CalendarDays, Check, GraduationCap } from 'lucide-react';
import type { Subject } from '#/data/model/records.ts';
import { APPOINTMENT_COLOR } from '#/data/model/schoolConstants.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { NO_SUBJECT_COLOR } from '#/shell/entry/entryColors.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { isAppointmentItem, isExamItem, type PlannerDeadline } from './dayItems.ts';
import { deadlineLabel } from './itemTexts.ts';

interface ItemChipProps {
  item: PlannerDeadline;
  subject: Subject | undefined;
  isShort?: boolean;
  onOpen: (item: PlannerDeadline) => void;
}

/** A test, an appointment or a task in the week or the month. */
export function ItemChip({ item, subject, isShort, onOpen }: ItemChipProps) {
  const { config } = useGradingSettings();
  const isAppointment = isAppointmentItem(item);
  const isGraded = item.exam !== undefined && !item.exam.isPending;
  const isAhead = isExamItem(item) && !isGraded;
  return (
    <button
      type="button"
      className={classNames(
        'item-chip tone',
        (isAppointment || isAhead) && 'item-chip-strong',
        item.task?.done && 'item-chip-done',
      )}
      style={{ '--tone': itemColor(item, subject) }}
      title={deadlineLabel(item, subject, config)}
      onClick={() => onOpen(item)}
    >
      {isAppointment && <CalendarDays />}
      {isAhead && <GraduationCap />}
      {!isAppointment && !isAhead && <Check />}
      <span className="cut">{deadlineLabel(item, subject, config, isShort)}</span>
    </button>
  );
}

export function itemColor(item: PlannerDeadline, subject: Subject | undefined): string {
  return isAppointmentItem(item) ? APPOINTMENT_COLOR : (subject?.color ?? NO_SUBJECT_COLOR);
}
