import { Send } from 'lucide-react';
import { Button } from '#/shell/kit/Button.tsx';
import { NUDGE_LOOKS } from '#/social/bar/FriendNudgeButton.tsx';
import type { NudgeState } from '#/social/bar/useNudges.ts';

interface NudgeButtonProps {
  state: NudgeState;
  /** The field for a message is open. */
  open: boolean;
  onClick: () => void;
}

const LABELS: Record<NudgeState, string> = {
  idle: 'Anstupsen',
  sending: 'Gesendet …',
  sent: 'Angestupst!',
  undelivered: 'Offline',
  error: 'Fehler',
};

export function NudgeButton({ state, open, onClick }: NudgeButtonProps) {
  if (open)
    return (
      <Button size="sm" variant="soft" icon={<Send />} onClick={onClick}>
        Senden
      </Button>
    );
  const { icon, tone } = NUDGE_LOOKS[state];
  return (
    <Button
      size="sm"
      variant="soft"
      className={tone && 'tone bg-tone-soft text-tone-text'}
      style={{ '--tone': tone }}
      icon={icon}
      busy={state === 'sending'}
      onClick={onClick}
    >
      {LABELS[state]}
    </Button>
  );
}
