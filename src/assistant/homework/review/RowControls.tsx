import './review.css';
import { ChevronDown, Trash2 } from 'lucide-react';
import type { ReactNode, Ref } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { DateInput } from '#/shell/kit/DateInput.tsx';
import { growWithText } from '#/shell/kit/growWithText.ts';

export const NO_SUBJECT_TONE = 'var(--hue-grey)';

interface SubjectMenuProps {
  subjects: Subject[];
  /** The id of the subject, or empty. */
  value: string;
  onChange: (subjectId: string) => void;
}

export function SubjectMenu({ subjects, value, onChange }: SubjectMenuProps) {
  const subject = subjects.find(({ id }) => id === value);
  return (
    <span className="homework-subject tone" style={{ '--tone': subject?.color ?? NO_SUBJECT_TONE }}>
      <i className="dot" />
      <span className="cut" aria-hidden="true">
        {subject?.name ?? 'Kein Fach'}
      </span>
      <ChevronDown aria-hidden="true" />
      <select aria-label="Fach" value={value} onChange={(event) => onChange(event.target.value)}>
        <option value="">Kein Fach</option>
        {subjects.map(({ id, name }) => (
          <option key={id} value={id}>
            {name}
          </option>
        ))}
      </select>
    </span>
  );
}

interface DayChipProps {
  /** YYYY-MM-DD, or empty. */
  value: string;
  onChange: (day: string) => void;
  /** The colour that fills the chip. */
  tone?: string;
  className?: string;
  ref?: Ref<HTMLSpanElement>;
  children: ReactNode;
}

/** A chip that opens the platform's date picker. */
export function DayChip({ value, onChange, tone, className, ref, children }: DayChipProps) {
  return (
    <span
      ref={ref}
      className={classNames(
        'chip homework-day gap-[6px] px-[10px] text-sm after:content-none',
        tone && 'tone bg-tone text-white *:text-inherit',
        className,
      )}
      style={{ '--tone': tone }}
      title="Fälligkeit ändern"
      // On a desktop, a click into a date field only places the caret.
      onClickCapture={(event) => openDatePicker(event.currentTarget)}
    >
      {children}
      <DateInput aria-label="Eigenes Datum" value={value} onChange={onChange} />
    </span>
  );
}

export function openDatePicker(chip: HTMLElement | null): void {
  const field = chip?.querySelector('input');
  try {
    field?.showPicker();
  } catch {
    field?.focus();
  }
}

interface TitleInputProps {
  /** The accessible name and the placeholder. */
  label: string;
  value: string;
  onChange: (title: string) => void;
}

/** A text without line breaks, wrapped so that all of it is visible. */
export function TitleInput({ label, value, onChange }: TitleInputProps) {
  return (
    <textarea
      ref={growWithText}
      className="input sm field-sizing-content resize-none rounded-sm p-[10px_12px] font-semibold"
      rows={1}
      aria-label={label}
      placeholder={`${label} …`}
      value={value}
      onChange={(event) => onChange(event.target.value.replaceAll('\n', ' '))}
    />
  );
}

export function RemoveRowButton({ onClick }: { onClick: () => void }) {
  return <Button variant="quiet" icon={<Trash2 />} title="Zeile entfernen" onClick={onClick} />;
}
