import { Check } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, useState } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';
import { isComposing } from '#/shell/layers/escapeKey.ts';

/** Builds a title from a few fields. The first one is the page number, which is required. */
export interface TitleComposer {
  chipLabel: string;
  title: string;
  icon: ReactNode;
  fields: { label: string; placeholder?: string; isWide?: boolean }[];
  /** Shown in place of the title until a page number is entered. */
  pattern: string;
  compose: (...values: string[]) => string;
}

interface ShortcutSheetProps extends DialogProps {
  composer: TitleComposer;
  onDone: (title: string) => void;
}

/** The small sheet above the task editor. A new `key` empties its fields. */
export function ShortcutSheet({ open, composer, onClose, onDone }: ShortcutSheetProps) {
  const [values, setValues] = useState(() => composer.fields.map(() => ''));
  const result = values[0].trim() ? composer.compose(...values) : null;

  function finish() {
    if (result) onDone(result);
  }

  function finishOnEnter(event: KeyboardEvent) {
    if (event.key !== 'Enter' || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    finish();
  }

  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      eyebrow="Shortcut"
      eyebrowIcon={composer.icon}
      title={composer.title}
      maxWidth="26rem"
      zIndexClass="z-(--z-dialog-2)"
      hasChanges={false}
      footer={
        <>
          <Button onClick={onClose}>Abbrechen</Button>
          <Button variant="primary" icon={<Check />} disabled={!result} onClick={finish}>
            Fertig
          </Button>
        </>
      }
    >
      <div className="grid grid-cols-(--two-columns) gap-3">
        {composer.fields.map(({ label, placeholder, isWide }, index) => (
          <div key={label} className={classNames(isWide && 'col-span-full')}>
            <TextField
              label={label}
              data-autofocus={index === 0 ? '' : undefined}
              inputMode={index === 0 ? 'numeric' : undefined}
              placeholder={placeholder}
              value={values[index]}
              onChange={(text) => setValues(values.with(index, text))}
              onKeyDown={finishOnEnter}
            />
          </div>
        ))}
      </div>
      <p className="small wrap-anywhere">
        Ergibt: <b className="text-accent-text">{result ?? composer.pattern}</b>
      </p>
    </ModalDialog>
  );
}
