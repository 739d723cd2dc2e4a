import { formatDurationMs } from '#/data/base/dates.ts';
import type { Friend } from '#/data/model/friendTypes.ts';
import { BREAK_STATUS_COLOR, type FriendActivity } from '../presence/friendActivity.ts';

export interface ActiveFriend {
  friend: Friend;
  activity: FriendActivity;
}

interface FriendGroup {
  caption: string;
  members: ActiveFriend[];
}

const BUSIEST_FIRST: FriendActivity['kind'][] = ['studying', 'lesson', 'break', 'free'];

const GROUPS: [caption: string, kinds: FriendActivity['kind'][]][] = [
  ['Lernt gerade', ['studying']],
  ['Im Unterricht', ['lesson', 'break']],
  ['Gerade frei', ['free']],
];

/** Sorts friends by activity. Friends with the same activity keep their order. */
export function busiestFirst(friends: ActiveFriend[]): ActiveFriend[] {
  return BUSIEST_FIRST.flatMap((kind) => friends.filter(({ activity }) => activity.kind === kind));
}

/** The groups of the friends bar, without the empty ones. */
export function groupByActivity(friends: ActiveFriend[]): FriendGroup[] {
  return GROUPS.map(([caption, kinds]) => ({
    caption,
    members: friends.filter(({ activity }) => kinds.includes(activity.kind)),
  })).filter(({ members }) => members.length > 0);
}

/** For `--tone`; the style sheet mixes the text colour from it. Undefined if the friend is free. */
export function activityColor(activity: FriendActivity): string | undefined {
  if (activity.kind === 'free') return undefined;
  if (activity.kind === 'break') return BREAK_STATUS_COLOR;
  return activity.color ?? 'var(--theme-primary)';
}

/** The text under a friend's name in the friends bar. */
export function activityRowText(activity: FriendActivity, now: Date): string {
  switch (activity.kind) {
    case 'studying': {
      const duration = formatDurationMs(Math.max(0, now.getTime() - activity.startedAt));
      return `${activity.subject || 'Allgemein'} · seit ${duration}`;
    }
    case 'lesson':
      return `${activity.subject} · bis ${activity.until}`;
    case 'break':
      return `Pause · bis ${activity.until}`;
    case 'free':
      return 'gerade nichts los';
  }
}

/** The text under the name in a friend's card. */
export function activityCardText(activity: FriendActivity, now: Date): string {
  switch (activity.kind) {
    case 'studying':
      return `lernt ${activityRowText(activity, now)}`;
    case 'lesson':
      return `hat gerade ${activity.subject} · noch ${activity.remainingMin} Min`;
    case 'break':
      return `hat Pause · noch ${activity.remainingMin} Min`;
    case 'free':
      return 'Gerade nichts los';
  }
}
