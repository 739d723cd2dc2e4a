import { Check, X } from 'lucide-react';
import { type FormEvent, type ReactNode, useState } from 'react';
import { toggleInList } from '#/data/base/toggleInList.ts';
import type { SharedSubject } from '#/data/model/schedulePayload.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { CodeInput } from '#/shell/kit/CodeInput.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import type { ScheduleLookup } from '#/timetable/sharing/useScheduleLookup.ts';

// The parts of the two panels that take something over from a friend's timetable.

export interface PanelProps {
  title: string;
  text: string;
  closeLabel?: string;
  onClose: () => void;
  children: ReactNode;
}

export function Panel({ title, text, closeLabel = 'Schließen', onClose, children }: PanelProps) {
  const close = (
    <Button variant="text" size="sm" icon={<X />} aria-label={closeLabel} onClick={onClose} />
  );
  return (
    <Card className="grid grid-cols-1 gap-3">
      <div>
        <SectionHeader title={title} right={close} />
        <p className="small">{text}</p>
      </div>
      {children}
    </Card>
  );
}

export interface CodeFormProps {
  lookup: ScheduleLookup;
  label: string;
  buttonLabel: string;
}

export function CodeForm({ lookup, label, buttonLabel }: CodeFormProps) {
  function submit(event: FormEvent) {
    event.preventDefault();
    if (lookup.isCodeComplete && !lookup.busy) void lookup.checkCode();
  }

  return (
    <form className="grid gap-3" onSubmit={submit}>
      <CodeInput label={label} value={lookup.code} onChange={lookup.setCode} />
      {lookup.error && <Notice>{lookup.error}</Notice>}
      <Button
        type="submit"
        variant="soft"
        busy={lookup.isChecking}
        disabled={!lookup.isCodeComplete}
      >
        {buttonLabel}
      </Button>
    </form>
  );
}

export interface SubjectChoiceProps {
  subjects: SharedSubject[];
  buttonLabel: (chosenCount: number) => string;
  onTake: (subjectIds: string[]) => void;
}

/** All subjects are chosen at first. */
export function SubjectChoice({ subjects, buttonLabel, onTake }: SubjectChoiceProps) {
  const [chosen, setChosen] = useState(() => subjects.map(({ id }) => id));
  return (
    <>
      <Chips wrap label="Fächer">
        {subjects.map(({ id, name, color }) => (
          <Chip
            key={id}
            className="max-w-full"
            tone={color}
            active={chosen.includes(id)}
            icon={chosen.includes(id) && <Check />}
            onClick={() => setChosen(toggleInList(chosen, id))}
          >
            <span className="cut">{name}</span>
          </Chip>
        ))}
      </Chips>
      <Button variant="primary" disabled={chosen.length === 0} onClick={() => onTake(chosen)}>
        {buttonLabel(chosen.length)}
      </Button>
    </>
  );
}
