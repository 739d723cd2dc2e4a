import { currentLessonAt } from '#/data/calendar/scheduleNow.ts';
import { useWeekResolver } from '#/data/hooks/useWeekResolver.ts';
import type { Lesson, Subject } from '#/data/model/records.ts';
import { Badge } from '../kit/Badge.tsx';
import { Chip } from '../kit/Chip.tsx';
import { Chips } from '../kit/Chips.tsx';
import { SubjectIcon } from '../kit/SubjectIcon.tsx';

export interface SubjectChipsProps {
  subjects: Subject[];
  /** A subject's id, or empty for none. */
  value: string;
  onChange: (subjectId: string) => void;
  /** The timetable marks the subject that is taught at `now`. */
  lessons: Lesson[];
  now: Date;
  allowNone?: boolean;
  wrap?: boolean;
}

export function SubjectChips(props: SubjectChipsProps) {
  const { subjects, value, onChange, lessons, now, allowNone = false, wrap = false } = props;
  const current = currentLessonAt(lessons, subjects, now, useWeekResolver());

  return (
    <Chips wrap={wrap}>
      {allowNone && (
        <Chip active={value === ''} onClick={() => onChange('')}>
          Kein Fach
        </Chip>
      )}
      {subjects.map((subject) => {
        const isNow = subject.id === current?.subject.id;
        return (
          <Chip
            key={subject.id}
            tone={subject.color}
            active={subject.id === value}
            now={isNow}
            icon={<SubjectIcon subject={subject} className="" />}
            onClick={() => onChange(subject.id)}
          >
            <span className="cut">{subject.name}</span>
            {isNow && (
              <Badge caps live>
                JETZT
              </Badge>
            )}
          </Chip>
        );
      })}
    </Chips>
  );
}
