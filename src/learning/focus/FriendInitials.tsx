import type { StudyingFriend } from './useFriendsStudyingNow.ts';

/** The first letters of a friend's name, on the colour of what they study. */
export function FriendInitials({ friend, presence, length }: StudyingFriend & { length: number }) {
  return (
    <span
      className="tone grid size-9 place-items-center rounded-full bg-tone font-bold text-white text-xs ring-2 ring-surface"
      style={{ '--tone': presence.subjectColor ?? 'var(--theme-primary)' }}
      aria-hidden="true"
    >
      {[...friend.displayName].slice(0, length).join('')}
    </span>
  );
}
