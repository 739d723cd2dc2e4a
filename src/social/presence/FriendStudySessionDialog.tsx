import { Check, ChevronRight, Flame, Megaphone, X } from 'lucide-react';
import { Fragment, useState } from 'react';
import { Link } from 'react-router';
import { formatClock } from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import type { Friend } from '#/data/model/friendTypes.ts';
import { FOCUS_MODE_LABELS } from '#/data/study/focusModes.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { FOCUS_MODE_ICONS } from '#/shell/kit/focusModeIcons.ts';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import type { LearningPresence } from './friendActivity.ts';
import { sendNudge } from './presenceService.ts';

/** In days; undefined while it loads, null when the friend shares none. */
export type SharedStreak = number | 'failed' | null | undefined;

interface FriendStudySessionDialogProps {
  friend: Friend;
  presence: LearningPresence;
  now: number;
  streak: SharedStreak;
  onClose: () => void;
}

const CLOCK_UNITS = ['Std.', 'Min.', 'Sek.'];

export function FriendStudySessionDialog(props: FriendStudySessionDialogProps) {
  const { friend, presence, onClose } = props;
  const { nudge } = useFeatureFlags();
  const name = friend.displayName;
  const profileLink = { to: `/freunde/${friend.userId}`, onClick: onClose };
  const tone = { '--tone': presence.subjectColor ?? 'var(--theme-primary)' };

  return (
    <ModalDialog
      open
      onClose={onClose}
      title="Lernt gerade"
      dialogLabel={`Lernsitzung von ${name}`}
      maxWidth="26rem"
    >
      <div className="tone flex items-center gap-3" style={tone}>
        <Link
          {...profileLink}
          className="relative rounded-full"
          aria-label={`Profil von ${name} öffnen`}
        >
          <Avatar name={name} avatarUrl={friend.avatarUrl} className="size-14 text-lg" />
          <span className="absolute right-0 bottom-0 size-3.5 rounded-full bg-(--hue-emerald) ring-2 ring-sheet" />
        </Link>
        <div className="min-w-0">
          <Link {...profileLink} className="title wrap-anywhere text-lg">
            {name}
          </Link>
          <span className="flex items-center gap-1.5 text-second text-sm">
            <span className="dot" />
            {presence.subject || 'Freies Lernen'}
          </span>
        </div>
      </div>
      <div
        className="tone grid justify-items-center gap-2 rounded-md bg-tone-soft p-4"
        style={tone}
      >
        <SessionClock presence={presence} now={props.now} />
      </div>
      <StreakLine streak={props.streak} />
      {nudge && <StudyCall key={friend.userId} friendId={friend.userId} />}
      <Link {...profileLink} className="btn text">
        Profil ansehen
        <ChevronRight aria-hidden="true" />
      </Link>
    </ModalDialog>
  );
}

function SessionClock({ presence, now }: { presence: LearningPresence; now: number }) {
  const { startedAt, mode } = presence;
  const ModeIcon = FOCUS_MODE_ICONS[mode];
  const hasStart = !Number.isNaN(startedAt);
  const clock = formatClock(hasStart ? now - startedAt : 0);
  const parts = clock.split(':');
  const start = new Date(startedAt).toLocaleTimeString('de-DE', { timeStyle: 'short' });

  return (
    <>
      <span className="caps text-tone-text">Sitzung läuft seit</span>
      <div role="timer" aria-label={`Sitzungsdauer ${clock}`} className="flex gap-1.5">
        {CLOCK_UNITS.slice(-parts.length).map((unit, index) => (
          <Fragment key={unit}>
            {index > 0 && <span className="big text-5xl">:</span>}
            <span className="grid justify-items-center">
              <b className="big num text-5xl">{parts[index]}</b>
              <span className="small">{unit}</span>
            </span>
          </Fragment>
        ))}
      </div>
      <p className="flex items-center gap-1.5 text-second text-sm">
        <ModeIcon className="size-4" aria-hidden="true" />
        {FOCUS_MODE_LABELS[mode]} · Start {hasStart ? start : '–'}
      </p>
      {mode === 'pomodoro' && <p className="small">Inklusive Pomodoro-Pausen</p>}
    </>
  );
}

function StreakLine({ streak }: { streak: SharedStreak }) {
  function text() {
    if (streak === undefined) return 'Streak wird geladen …';
    if (streak === 'failed') return 'Streak konnte nicht geladen werden';
    if (streak === null) return 'Streak noch nicht geteilt';
    if (streak === 0) return 'Kein aktiver Streak';
    return (
      <span>
        <b className="text-strong">{countOf(streak, 'Tag', 'Tage')}</b> Streak
      </span>
    );
  }

  return (
    <p className="flex items-center justify-center gap-1.5 text-second">
      <Flame
        className={Number(streak) > 0 ? 'text-(--hue-orange)' : 'text-muted'}
        aria-hidden="true"
      />
      {text()}
    </p>
  );
}

function StudyCall({ friendId }: { friendId: string }) {
  const [isSent, setIsSent] = useState(false);
  const { run, busy, error } = useAction(async () => {
    const { delivered } = await sendNudge(friendId, 'Lern mit mir!').catch((cause) => {
      throw new Error('Der Lernruf kam nicht an. Versuch es nochmal.', { cause });
    });
    if (delivered === 0)
      throw new Error('Gerade kein Gerät erreichbar. Versuch es später nochmal.');
    setIsSent(true);
  });

  function look() {
    if (isSent) return { icon: <Check />, children: 'Lernruf gesendet' };
    if (error) return { icon: <X />, children: 'Nochmal versuchen' };
    return { icon: <Megaphone />, children: busy ? 'Wird gesendet …' : 'Lernruf senden' };
  }

  return (
    <>
      <Button variant="primary" busy={busy} disabled={isSent} onClick={run} {...look()} />
      {error && <Notice>{error}</Notice>}
    </>
  );
}
