import { Avatar } from '#/shell/kit/Avatar.tsx';
import type { StudyingFriend } from './useFriendsStudyingNow.ts';

/** A friend, ringed in the colour of what they study. */
export function StudyingFace({ friend, presence }: StudyingFriend) {
  return (
    <span
      className="tone rounded-full border-2 border-tone-mark bg-surface p-0.5"
      style={{ '--tone': presence.subjectColor ?? 'var(--theme-primary)' }}
      aria-hidden="true"
    >
      <Avatar name={friend.displayName} avatarUrl={friend.avatarUrl} className="size-8 text-xs" />
    </span>
  );
}
