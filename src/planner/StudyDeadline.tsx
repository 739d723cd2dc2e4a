import { CalendarDays, CalendarPlus, X } from 'lucide-react';
import { useState } from 'react';
import { dayKeyToMs, formatDate, WEEKDAY_NAMES } from '#/shell/dates.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { DateInput } from './DateInput.tsx';
import { type DeadlineTone, studyDeadlineInputValue, studyDeadlineTone } from './studyChecklist.ts';

const TONES: Record<DeadlineTone, string> = {
  past: 'var(--hue-grey)',
  bad: 'var(--hue-red)',
  warn: 'var(--hue-amber)',
  good: 'var(--hue-emerald)',
};

export interface StudyDeadlineProps {
  deadline?: number;
  onChange: (deadline: number | undefined) => void;
}

/** The day until which the topics should be known. */
export function StudyDeadline({ deadline, onChange }: StudyDeadlineProps) {
  const [isChoosing, setIsChoosing] = useState(false);

  function choose(day: string) {
    setIsChoosing(false);
    onChange(day ? dayKeyToMs(day) : undefined);
  }

  if (deadline !== undefined) {
    const { text, tone } = studyDeadlineTone(deadline);
    const weekday = WEEKDAY_NAMES[new Date(deadline).getDay()];
    return (
      <div className="study-deadline tone" style={{ '--tone': TONES[tone] }}>
        <CalendarDays aria-hidden="true" />
        <p>
          <b>
            {weekday}, {formatDate(deadline)}
          </b>
          <small>Ziel · {text}</small>
        </p>
        <DateInput
          aria-label="Ziel-Datum"
          value={studyDeadlineInputValue(deadline)}
          onChange={choose}
        />
        <button
          type="button"
          className="remove"
          aria-label="Ziel entfernen"
          title="Ziel entfernen"
          onClick={() => choose('')}
        >
          <X />
        </button>
      </div>
    );
  }
  if (!isChoosing) {
    return (
      <Button
        variant="text"
        className="-ml-2 justify-self-start"
        icon={<CalendarPlus />}
        onClick={() => setIsChoosing(true)}
      >
        Ziel-Datum festlegen
      </Button>
    );
  }
  return (
    <div className="flex gap-2">
      <DateInput autoFocus aria-label="Ziel-Datum" value="" onChange={choose} />
      <Button onClick={() => setIsChoosing(false)}>Abbrechen</Button>
    </div>
  );
}
