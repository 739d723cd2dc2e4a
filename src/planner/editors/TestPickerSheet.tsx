import { ChevronRight, ClipboardPen, PencilLine } from 'lucide-react';
import { classNames } from '#/shell/kit/classNames.ts';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import type { TestPickerEntry, TestPickerMode } from './testPicker.ts';

const TEST_PICKER_MODES = {
  entry: {
    tone: 'var(--hue-violet)',
    Icon: PencilLine,
    eyebrow: 'Noten nachtragen',
    title: 'Welchen Test eintragen?',
  },
  'new-day': {
    tone: 'var(--hue-violet)',
    Icon: PencilLine,
    eyebrow: 'Neuer Termin',
    title: 'Für welchen Test?',
  },
  exam: {
    tone: 'var(--hue-rose)',
    Icon: ClipboardPen,
    eyebrow: 'Anstehende Tests',
    title: 'Für welchen Test lernen?',
  },
};

interface TestPickerSheetProps extends DialogProps {
  mode: TestPickerMode;
  entries: TestPickerEntry[];
  /** Must also close the sheet. */
  onPick: (gradeId: string) => void;
}

export function TestPickerSheet({ open, onClose, mode, entries, onPick }: TestPickerSheetProps) {
  const { tone, Icon, eyebrow, title } = TEST_PICKER_MODES[mode];
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title={title}
      eyebrow={eyebrow}
      eyebrowIcon={<Icon />}
      maxWidth="28rem"
    >
      <ul className="tone stack gap-2" style={{ '--tone': tone }}>
        {entries.map((entry, index) => (
          <li
            key={entry.id}
            className="arrives"
            style={{ animationDelay: `${0.04 + 0.045 * index}s` }}
          >
            <TestButton entry={entry} onClick={() => onPick(entry.id)} />
          </li>
        ))}
      </ul>
    </ModalDialog>
  );
}

function TestButton({ entry, onClick }: { entry: TestPickerEntry; onClick: () => void }) {
  return (
    <button
      type="button"
      className="row rounded-md bg-tone-soft px-3.5 py-3 transition-transform active:scale-[0.97]"
      onClick={onClick}
    >
      <i
        className="tone h-8 w-1 shrink-0 rounded-full bg-tone-mark"
        style={{ '--tone': entry.subjectColor }}
      />
      <span className="grow">
        <b>{entry.subjectName}</b>
        <small className="text-second">
          {entry.examKindLabel} ·{' '}
          <span className={classNames(entry.urgent && 'font-bold text-tone-text')}>
            {entry.whenLabel}
          </span>
        </small>
        {entry.note && <small className="text-xs">{entry.note}</small>}
      </span>
      <ChevronRight className="shrink-0 text-tone-text" aria-hidden="true" />
    </button>
  );
}
