import { type FormEvent, type ReactNode, useState } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { useAction } from '#/shell/useAction.ts';

export interface AddRowProps {
  placeholder: string;
  buttonLabel: string;
  buttonIcon?: ReactNode;
  /** Gets the trimmed text. The field is emptied unless the promise brings false or fails. */
  onAdd: (label: string) => Promise<boolean>;
}

/** Adds an entry by its name. */
export function AddRow({ placeholder, buttonLabel, buttonIcon, onAdd }: AddRowProps) {
  const [text, setText] = useState('');
  const label = text.trim();
  const adding = useAction(async () => {
    if (await onAdd(label)) setText('');
  });

  function submit(event: FormEvent) {
    event.preventDefault();
    if (label && !adding.busy) adding.run();
  }

  return (
    <form className="add-row" onSubmit={submit}>
      <input
        className="input"
        aria-label={placeholder}
        placeholder={placeholder}
        enterKeyHint="done"
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
      <Button type="submit" variant="soft" icon={buttonIcon} disabled={!label}>
        {buttonLabel}
      </Button>
    </form>
  );
}
