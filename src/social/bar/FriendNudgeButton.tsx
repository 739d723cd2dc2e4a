import { BellOff, Check, Hand, TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { classNames } from '#/shell/kit/classNames.ts';
import type { NudgeState } from './useNudges.ts';

export const NUDGE_LOOKS: Record<NudgeState, { title: string; icon: ReactNode; tone?: string }> = {
  idle: { title: 'Anstupsen', icon: <Hand /> },
  sending: { title: 'Wird gesendet …', icon: <span className="spin" /> },
  sent: { title: 'Angestupst!', icon: <Check />, tone: 'var(--hue-emerald)' },
  undelivered: { title: 'Gerade nicht erreichbar', icon: <BellOff />, tone: 'var(--hue-amber)' },
  error: { title: 'Fehler – nochmal versuchen', icon: <TriangleAlert />, tone: 'var(--hue-red)' },
};

interface FriendNudgeButtonProps {
  state: NudgeState;
  onPress: () => void;
  /** Replaces the title "Anstupsen". */
  idleTitle?: string;
}

export function FriendNudgeButton({ state, onPress, idleTitle }: FriendNudgeButtonProps) {
  const { icon, tone, title } = NUDGE_LOOKS[state];
  const label = state === 'idle' ? (idleTitle ?? title) : title;
  return (
    <button
      type="button"
      className={classNames(
        'grid size-11 shrink-0 place-items-center rounded-full transition-colors disabled:opacity-60 *:size-5',
        tone ? 'tone bg-tone-tile text-white' : 'bg-accent text-on-accent',
      )}
      style={{ '--tone': tone }}
      title={label}
      aria-label={label}
      disabled={state === 'sending'}
      onClick={onPress}
    >
      {icon}
    </button>
  );
}
