import { BookMarked, Calendar } from 'lucide-react';
import { useRef, useState } from 'react';
import { dayKeyToMs, daysFromToday, formatDate, relativeDayText } from '#/data/base/dates.ts';
import { Menu } from '#/shell/kit/ActionMenu.tsx';
import { DUE_KIND_LABELS, DUE_KINDS } from '../drafts/homeworkDraft.ts';
import { DayChip, openDatePicker } from '../review/RowControls.tsx';
import type { HomeworkReviewRow, RowChange } from './photoRows.ts';

export interface HomeworkDuePickerProps {
  row: HomeworkReviewRow;
  onChange: (change: RowChange) => void;
}

/** The day of a row, or a menu to choose a day. */
export function HomeworkDuePicker({ row, onChange }: HomeworkDuePickerProps) {
  const { dueDate, dueKind } = row;
  const dayChip = useRef<HTMLSpanElement>(null);
  const [anchor, setAnchor] = useState<DOMRect | null>(null);
  const pickDay = () => openDatePicker(dayChip.current);
  const entries = [
    ...DUE_KINDS.map((kind) => ({
      label: DUE_KIND_LABELS[kind],
      icon: <BookMarked />,
      action: () => onChange({ dueKind: kind }),
    })),
    { label: 'Datum auswählen …', icon: <Calendar />, action: pickDay },
  ];

  return (
    <>
      <span className="relative flex">
        {!dueDate && (
          <button
            type="button"
            className="chip gap-1.5 border border-control border-dashed bg-transparent px-2.5 text-sm"
            aria-haspopup="menu"
            aria-expanded={anchor !== null}
            onClick={(event) => setAnchor(event.currentTarget.getBoundingClientRect())}
          >
            <Calendar aria-hidden="true" />
            {missingDayLabel(row)}
          </button>
        )}
        {/* Rendered without a day, too: iOS sets a day as soon as the picker opens, and replacing
            the field would close the picker. */}
        <DayChip
          ref={dayChip}
          className={dueDate ? 'num' : 'pointer-events-none absolute inset-0 bg-transparent'}
          value={dueDate}
          onChange={(day) => onChange({ dueDate: day })}
        >
          {dueDate && formatDate(dayKeyToMs(dueDate))}
          {dueDate && <Calendar aria-hidden="true" />}
        </DayChip>
      </span>
      {dueDate && (
        <span className="small pl-0.5">
          {dueKind && `${DUE_KIND_LABELS[dueKind]} · `}
          {relativeDayText(daysFromToday(dueDate))}
        </span>
      )}
      {anchor && (
        <Menu
          label="Fälligkeit"
          entries={entries}
          anchor={anchor}
          onClose={() => setAnchor(null)}
          onAnchorClick={pickDay}
        />
      )}
    </>
  );
}

function missingDayLabel({ dueKind, subjectId }: HomeworkReviewRow): string {
  if (!dueKind) return 'Fälligkeit wählen';
  return `${DUE_KIND_LABELS[dueKind]} · ${subjectId ? 'kein Termin im Plan' : 'Fach wählen'}`;
}
