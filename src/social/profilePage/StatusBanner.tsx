/*
 * Turns the current activity into a coloured card with one line of text, plus a progress bar
 * during a lesson. The colour is taken from `friendStatusText`, while the wording is chosen here
 * by the kind of activity.
 */
import { Brain, Coffee } from 'lucide-react';
import type { ReactNode } from 'react';
import { MINUTE_MS } from '#/data/base/dates.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { type FriendActivity, friendStatusText } from '../presence/friendActivity.ts';

/** What the person does right now. */
export function StatusBanner({ activity, now }: { activity: FriendActivity; now: Date }) {
  // The card and the bar share this tone, and the text classes of `Line` build on it.
  const tone = friendStatusText(activity, now).color;
  return (
    <Card tone={tone} className="grid gap-2.5 rounded-md px-4 py-3.5">
      <StatusLine activity={activity} now={now} />
      {activity.kind === 'lesson' && (
        <ProgressBar
          label="Fortschritt der Stunde"
          tone={tone}
          percent={Math.max(4, activity.progressPct)}
        />
      )}
    </Card>
  );
}

function StatusLine({ activity, now }: { activity: FriendActivity; now: Date }) {
  // There is no default case, so a new kind of activity needs its own branch; otherwise the card
  // stays without text.
  switch (activity.kind) {
    case 'lesson':
      return (
        <Line icon={<span className="pulse" />} end={`noch ${activity.remainingMin} min`}>
          {activity.subject} <span className="font-normal text-second">bis {activity.until}</span>
        </Line>
      );
    case 'studying': {
      // A start that lies after `now` would give a negative number: 20 seconds ahead is floored to
      // -1, and `Math.max` makes it 0. Started minutes are not counted, so 119 seconds are 1
      // minute.
      const minutes = Math.max(0, Math.floor((now.getTime() - activity.startedAt) / MINUTE_MS));
      return (
        <Line icon={<Brain aria-hidden="true" />} end={`seit ${minutes} min`}>
          Lernt {activity.subject || 'Allgemein'}
        </Line>
      );
    }
    case 'break':
      return (
        <Line
          icon={<Coffee aria-hidden="true" />}
          end={`bis ${activity.until} (${activity.remainingMin} min)`}
        >
          Pause{activity.nextSubject && ` · danach ${activity.nextSubject}`}
        </Line>
      );
    case 'free':
      return (
        <p className="flex items-center gap-2.5 text-second">
          <span className="dot bg-ink-400" />
          Gerade kein Unterricht oder Fokus-Timer aktiv
        </p>
      );
  }
}

/**
 * The middle part grows and may wrap, which keeps `end` on the right and in one piece even with a
 * long subject name.
 */
function Line({ icon, end, children }: { icon: ReactNode; end: string; children: ReactNode }) {
  return (
    <p className="flex items-center gap-2.5 font-semibold text-tone-text">
      {icon}
      <span className="wrap-anywhere grow text-strong">{children}</span>
      <span className="num whitespace-nowrap text-sm">{end}</span>
    </p>
  );
}
