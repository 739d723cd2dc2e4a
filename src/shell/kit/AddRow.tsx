import { type FormEvent, type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { Button } from './Button.tsx';

interface AddRowProps {
  placeholder: string;
  /** For screen readers; defaults to the placeholder. */
  label?: string;
  buttonLabel: string;
  buttonIcon?: ReactNode;
  /** Gets the trimmed text. After `false` or an error, the text returns unless more was typed. */
  onAdd: (name: string) => Promise<boolean> | boolean;
  /** Also adds what is still in the field when the row vanishes, for example with its dialog. */
  addsRest?: boolean;
}

/** Adds an entry by its name. */
export function AddRow(props: AddRowProps) {
  const { placeholder, label, buttonLabel, buttonIcon, onAdd, addsRest = false } = props;
  const [text, setText] = useState('');
  const name = text.trim();

  const addRest = useEffectEvent(() => {
    if (!addsRest || !name) return;
    setText('');
    void onAdd(name);
  });
  useEffect(() => () => addRest(), []);

  async function submit(event: FormEvent) {
    event.preventDefault();
    if (!name) return;
    // Emptied at once, because the next name may be typed while this one is stored.
    setText('');
    try {
      if (await onAdd(name)) return;
    } catch (error) {
      console.warn('AddRow error:', error);
    }
    setText((typedSince) => typedSince || text);
  }

  return (
    <form className="add-row" onSubmit={submit}>
      <input
        className="input"
        aria-label={label ?? placeholder}
        placeholder={placeholder}
        enterKeyHint="done"
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
      <Button type="submit" variant="soft" icon={buttonIcon} disabled={!name}>
        {buttonLabel}
      </Button>
    </form>
  );
}
