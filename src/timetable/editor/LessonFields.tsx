import { useState } from 'react';
import { WEEKDAY_SHORT } from '#/data/base/dates.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { SegmentedControl } from '#/shell/kit/SegmentedControl.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';
import {
  clockAfter,
  type LessonSlot,
  movedTo,
  SCHOOL_WEEKDAYS,
  singleLessonMinutes,
} from './lessonTimes.ts';

const TIME_FIELDS = [
  { key: 'start', label: 'Von' },
  { key: 'end', label: 'Bis' },
] as const;

type Times = Pick<LessonSlot, 'start' | 'end'>;

interface SlotFieldsProps {
  slot: LessonSlot;
  onChange: (patch: Partial<LessonSlot>) => void;
}

/** Weekday, times and the quick choice of a length. */
export function SlotFields({ slot, onChange }: SlotFieldsProps) {
  const single = useAppStore(({ lessons, settings }) =>
    singleLessonMinutes(lessons, settings?.region.country),
  );
  const durations = [...new Set([single, 60, 2 * single])];
  return (
    <>
      <FormField label="Wochentag">
        <SegmentedControl
          tinted
          options={SCHOOL_WEEKDAYS.map((value) => ({ value, label: WEEKDAY_SHORT[value] }))}
          value={slot.weekday}
          onChange={(weekday) => onChange({ weekday })}
        />
      </FormField>
      <TimeFields times={slot} onChange={onChange} />
      <FormField label="Dauer (Schnellwahl)">
        <div className="grid grid-cols-3 gap-2">
          {durations.map((minutes) => (
            <Button
              key={minutes}
              disabled={!slot.start}
              onClick={() => onChange({ end: clockAfter(slot.start, minutes) })}
            >
              {minutes === 60 ? '1 Std' : `${minutes} min`}
            </Button>
          ))}
        </div>
      </FormField>
    </>
  );
}

interface TimeFieldsProps {
  times: Times;
  onChange: (patch: Partial<Times>) => void;
}

export function TimeFields({ times, onChange }: TimeFieldsProps) {
  // A new start keeps the lesson's length. The length comes from the times before the typing,
  // because the start can be empty meanwhile.
  const [timesBefore, setTimesBefore] = useState(times);

  return (
    <div className="grid grid-cols-(--two-columns) gap-3">
      {TIME_FIELDS.map(({ key, label }) => (
        <TextField
          key={key}
          label={label}
          type="time"
          className="num min-h-14 font-bold font-display text-xl"
          data-enter-saves=""
          value={times[key]}
          onFocus={() => setTimesBefore(times)}
          onChange={(time) =>
            onChange(key === 'start' ? movedTo(timesBefore, time) : { end: time })
          }
        />
      ))}
    </div>
  );
}
