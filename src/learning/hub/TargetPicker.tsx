import { Check, ChevronsUpDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import type { Grade } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { type FocusTarget, FREE_STUDY_LABEL } from '../focus/focusTarget.ts';
import { useFocusTarget } from '../focus/useFocusTimer.ts';
import { DueDays } from './HubTile.tsx';

const OFFERED_TESTS = 6;

export interface TargetPickerProps {
  target: FocusTarget;
  tests: Grade[];
  onSelect: (subjectId?: string, gradeId?: string) => void;
}

export function TargetPicker({ target, tests, onSelect }: TargetPickerProps) {
  const [isOpen, setIsOpen] = useState(false);

  function choose(subjectId?: string, gradeId?: string) {
    setIsOpen(false);
    onSelect(subjectId, gradeId);
  }

  return (
    <>
      <button
        type="button"
        className="hub-target tone"
        style={{ '--tone': target.subject?.color }}
        aria-haspopup="dialog"
        onClick={() => setIsOpen(true)}
      >
        <i className="dot size-3.5" />
        <span className="head grow hyphens-auto wrap-anywhere text-xl">{target.label}</span>
        <ChevronsUpDown className="text-muted" aria-hidden="true" />
      </button>
      <ModalDialog
        open={isOpen}
        onClose={() => setIsOpen(false)}
        title="Wofür lernst du?"
        maxWidth="28rem"
      >
        <TargetList target={target} tests={tests} onSelect={choose} />
      </ModalDialog>
    </>
  );
}

function TargetList({ target, tests, onSelect }: TargetPickerProps) {
  const subjects = useAppStore((state) => state.subjects);
  return (
    <>
      {tests.length > 0 && (
        <section>
          <h3 className="caps mb-1">Anstehende Tests</h3>
          {tests.slice(0, OFFERED_TESTS).map((test) => (
            <TestOption
              key={test.id}
              test={test}
              isChosen={test.id === target.test?.id}
              onClick={() => onSelect(test.subjectId, test.id)}
            />
          ))}
        </section>
      )}
      <section>
        <h3 className="caps mb-1">Fach</h3>
        <Option label={FREE_STUDY_LABEL} isChosen={!target.subject} onClick={() => onSelect()} />
        {subjects.map(({ id, name, color }) => (
          <Option
            key={id}
            label={name}
            color={color}
            isChosen={id === target.subject?.id && !target.test}
            onClick={() => onSelect(id)}
          />
        ))}
      </section>
    </>
  );
}

interface OptionProps {
  label: string;
  color?: string;
  isChosen: boolean;
  onClick: () => void;
  children?: ReactNode;
}

function TestOption({ test, ...option }: { test: Grade } & Omit<OptionProps, 'label'>) {
  const { label, subject } = useFocusTarget({ subjectId: test.subjectId, gradeId: test.id });
  return (
    <Option {...option} label={label} color={subject?.color}>
      <DueDays date={test.date} />
    </Option>
  );
}

function Option({ label, color, isChosen, onClick, children }: OptionProps) {
  return (
    <button
      type="button"
      className="hub-choice tone min-h-12"
      style={{ '--tone': color }}
      aria-pressed={isChosen}
      onClick={onClick}
    >
      <i className="dot size-3" />
      <b className="title grow">{label}</b>
      {children}
      {isChosen && <Check className="text-tone-text" aria-hidden="true" />}
    </button>
  );
}
