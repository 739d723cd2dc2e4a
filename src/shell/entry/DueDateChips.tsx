import { BookMarked, CalendarDays } from 'lucide-react';
import { addDays, DATE_CHIP_WEEKDAYS, isoLocal } from '#/data/base/dates.ts';
import { nextSubjectLessonDates } from '#/data/calendar/lessonsNow.ts';
import { useTimetable } from '#/data/hooks/useTimetable.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { Chip } from '../kit/Chip.tsx';
import { Chips } from '../kit/Chips.tsx';

interface DueDateChipsProps {
  /** Empty without a subject: then no lessons are offered. */
  subjectId: string;
  /** YYYY-MM-DD, or empty. */
  value: string;
  onChange: (day: string) => void;
}

const LESSON_LABELS = ['Nächste Stunde', 'Übernächste'];

/** The days on which homework is usually due. Tapping the chosen day clears the date. */
export function DueDateChips({ subjectId, value, onChange }: DueDateChipsProps) {
  const timetable = useTimetable();
  const today = new Date(useToday());
  const lessonDays = nextSubjectLessonDates(subjectId, timetable, today, LESSON_LABELS.length);
  const chips = [
    { label: 'Heute', day: today, isLesson: false },
    { label: 'Morgen', day: addDays(today, 1), isLesson: false },
    ...lessonDays.map((day, index) => ({ label: LESSON_LABELS[index], day, isLesson: true })),
  ];

  return (
    <Chips>
      {chips.map(({ label, day, isLesson }) => {
        const dayKey = isoLocal(day);
        const isActive = dayKey === value;
        return (
          <Chip
            key={label}
            active={isActive}
            icon={isLesson ? <BookMarked /> : <CalendarDays />}
            sub={isLesson ? shortDay(day) : undefined}
            onClick={() => onChange(isActive ? '' : dayKey)}
          >
            {label}
          </Chip>
        );
      })}
    </Chips>
  );
}

/** Such as Mo 3.11. */
function shortDay(day: Date): string {
  return `${DATE_CHIP_WEEKDAYS[day.getDay()]} ${day.getDate()}.${day.getMonth() + 1}.`;
}
