import { Send, X } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, useState } from 'react';
import { Button } from '#/shell/kit/Button.tsx';

interface MemberMessageFieldProps {
  label: string;
  maxLength: number;
  value: string;
  onChange: (value: string) => void;
  onSend: () => void;
  onClose: () => void;
  /** Buttons beside the field. */
  children?: ReactNode;
}

/** A text field in which Enter sends the message and Escape closes the field. */
export function MemberMessageField(props: MemberMessageFieldProps) {
  function onKeyDown(event: KeyboardEvent) {
    if (event.key === 'Enter') props.onSend();
    if (event.key !== 'Escape') return;
    event.stopPropagation();
    props.onClose();
  }

  return (
    <div className="flex max-w-136 gap-1.5">
      <input
        className="input min-h-11 min-w-0"
        aria-label={props.label}
        placeholder={props.label}
        maxLength={props.maxLength}
        enterKeyHint="send"
        // biome-ignore lint/a11y/noAutofocus: the pupil has just opened the field
        autoFocus
        value={props.value}
        onChange={({ target }) => props.onChange(target.value)}
        onKeyDown={onKeyDown}
      />
      {props.children}
    </div>
  );
}

interface ReportFieldProps {
  busy: boolean;
  onSend: (reason: string) => void;
  onClose: () => void;
}

export function ReportField({ busy, onSend, onClose }: ReportFieldProps) {
  const [typed, setTyped] = useState('');
  const reason = typed.trim();

  function send() {
    if (reason && !busy) onSend(reason);
  }

  return (
    <MemberMessageField
      label="Grund der Meldung"
      maxLength={200}
      value={typed}
      onChange={setTyped}
      onSend={send}
      onClose={onClose}
    >
      <Button
        variant="primary"
        className="flex-none"
        icon={<Send />}
        aria-label="Meldung senden"
        busy={busy}
        disabled={!reason}
        onClick={send}
      />
      <Button className="flex-none" icon={<X />} aria-label="Abbrechen" onClick={onClose} />
    </MemberMessageField>
  );
}
