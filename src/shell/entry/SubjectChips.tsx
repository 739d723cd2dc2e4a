import { currentLessonAt } from '#/data/calendar/lessonsNow.ts';
import { useTaughtLessons } from '#/data/hooks/useTaughtLessons.ts';
import type { Subject } from '#/data/model/records.ts';
import { useNow } from '../hooks/useNow.ts';
import { Badge } from '../kit/Badge.tsx';
import { Chip } from '../kit/Chip.tsx';
import { Chips } from '../kit/Chips.tsx';
import { SubjectIcon } from '../kit/SubjectIcon.tsx';

interface SubjectChipsProps {
  subjects: Subject[];
  /** A subject's id, or empty for none. */
  value: string;
  onChange: (subjectId: string) => void;
  allowNone?: boolean;
  wrap?: boolean;
}

/** The subjects to choose from. The one that is taught now is marked. */
export function SubjectChips(props: SubjectChipsProps) {
  const { subjects, value, onChange, allowNone = false, wrap = false } = props;
  const now = useNow();
  const current = currentLessonAt(useTaughtLessons(now), subjects, now);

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
