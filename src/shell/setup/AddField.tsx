import { Plus } from 'lucide-react';
import { type FormEvent, useEffect, useEffectEvent, useState } from 'react';
import { Button } from '../kit/Button.tsx';
import { FormField } from '../kit/FormField.tsx';

interface AddFieldProps {
  label: string;
  placeholder: string;
  /** The name of the button for screen readers. */
  buttonLabel: string;
  /** Gets the trimmed text, which is never empty. */
  onAdd: (text: string) => void;
}

/** Adds a subject or kind of test that the app does not suggest. The pupil types its name. */
export function AddField({ label, placeholder, buttonLabel, onAdd }: AddFieldProps) {
  const [typed, setTyped] = useState('');
  const text = typed.trim();

  const addRest = useEffectEvent(() => {
    if (text !== '') onAdd(text);
  });
  // Adds a typed name even if the pupil goes on without tapping the small button.
  useEffect(() => () => addRest(), []);

  function submit(event: FormEvent) {
    event.preventDefault();
    if (text === '') return;
    onAdd(text);
    setTyped('');
  }

  return (
    <form onSubmit={submit}>
      <FormField label={label}>
        <div className="flex gap-2">
          <input
            className="input"
            placeholder={placeholder}
            enterKeyHint="done"
            value={typed}
            onChange={(event) => setTyped(event.target.value)}
          />
          <Button
            type="submit"
            variant="soft"
            size="lg"
            icon={<Plus aria-hidden="true" />}
            aria-label={buttonLabel}
            disabled={text === ''}
          />
        </div>
      </FormField>
    </form>
  );
}
