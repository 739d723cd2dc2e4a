/*
 * Draws one lesson of a week column as a button, together with a chip for its test or appointment.
 * The column supplies the position, the matching entry and the number of open tasks; the block
 * turns them into visible text and into text for screen readers. Presses are handled by
 * `useLessonPress`, whose result is spread onto the button.
 */
import './week.css';
import { ListTodo, MapPin, User } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import {
  isCancelledLesson,
  lessonChangeLabel,
  type OverlaidLesson,
} from '#/data/calendar/dayTimeline.ts';
import type { Subject } from '#/data/model/records.ts';
import { NO_SUBJECT_COLOR } from '#/shell/entry/entryColors.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import { SubjectName } from '#/shell/kit/SubjectName.tsx';
import type { PlannerDeadline } from '../days/dayItems.ts';
import { ItemChip } from '../days/ItemChip.tsx';
import { lessonDetails } from '../days/itemTexts.ts';
import type { PlanActions } from '../days/plan.ts';
import { useLessonPress } from '../days/useLessonPress.ts';

interface LessonBlockProps {
  lesson: OverlaidLesson;
  day: number;
  subject: Subject | undefined;
  /**
   * CSS lengths relative to the column, spread into the inline style. `WeekDayColumn` computes top
   * and height from the time, left and width from the lanes.
   */
  place: { top: string; height: string; left: string; width: string };
  /** The lesson's test or appointment. */
  item: PlannerDeadline | undefined;
  openTasks: number;
  actions: PlanActions;
}

/** The style sheet decides by the size of the block which lines are shown. */
export function LessonBlock(props: LessonBlockProps) {
  const { lesson, day, subject, place, item, openTasks, actions } = props;
  const press = useLessonPress(lesson, day, actions);
  // Also used in the spoken text, so a lesson without a subject still has a name there.
  const name = subject?.name ?? 'Fach';
  const isCancelled = isCancelledLesson(lesson);
  const change = lessonChangeLabel(lesson);
  // For a cancelled lesson both values are undefined, which drops the whole info line. The first
  // detail can be the teacher instead of a place, so the markup compares it with the subject's
  // trimmed teacher name to choose the icon.
  const [info, teacher] = isCancelled ? [] : lessonDetails(lesson, subject);
  // Spoken after the name in a visually hidden span. The visible name and the pill are then
  // `aria-hidden`, otherwise both would be read twice.
  const openText = countOf(openTasks, 'offene Aufgabe', 'offene Aufgaben');

  // The chip has an action of its own and therefore stands beside the button: HTML forbids
  // interactive content inside a button.
  return (
    <div
      className={classNames('lesson-block tone', isCancelled && 'lesson-block-cancelled')}
      style={{ ...place, '--tone': subject?.color ?? NO_SUBJECT_COLOR }}
    >
      <button type="button" className="lesson-block-face" {...press}>
        <span className="lesson-block-name">
          {subject && <SubjectIcon subject={subject} className="" />}
          {openTasks > 0 && <span className="vh">{`${name}, ${openText}`}</span>}
          <b className="grow" aria-hidden={openTasks > 0}>
            {subject ? <SubjectName oneLine subject={subject} /> : name}
          </b>
          <span className="vh">{`${lesson.start} bis ${lesson.end}`}</span>
          {change && !isCancelled && (
            <span className="lesson-block-pill lesson-block-beside">{change.short}</span>
          )}
          {openTasks > 0 && (
            <span className="lesson-block-pill" title={openText} aria-hidden="true">
              <ListTodo />
              {openTasks}
            </span>
          )}
        </span>
        {change && (
          <span className="lesson-block-change">
            <span className="lesson-block-pill lesson-block-long">{change.label}</span>
            <span className="lesson-block-pill lesson-block-short">{change.short}</span>
          </span>
        )}
        {info && (
          <span className="lesson-block-info cut">
            {info === subject?.teacher?.trim() ? <User /> : <MapPin />}
            {info}
            {teacher && <span className="lesson-block-teacher">{` · ${teacher}`}</span>}
          </span>
        )}
      </button>
      {item && <ItemChip isShort item={item} subject={subject} onOpen={actions.onOpenDeadline} />}
    </div>
  );
}
