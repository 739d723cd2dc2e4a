import { joinFirstNames } from './firstNames.ts';
import { StudyingFace } from './StudyingFace.tsx';
import { useFriendsStudyingNow } from './useFriendsStudyingNow.ts';

export function FriendsStudyingToo() {
  const studying = useFriendsStudyingNow();
  const names = joinFirstNames(studying.map(({ friend }) => friend.displayName));
  return (
    <p
      className="on-page mx-auto mt-5 flex min-h-9 items-center gap-2.5 px-4 text-second text-sm"
      aria-live="polite"
    >
      <span className="flex -space-x-2">
        {studying.slice(0, 3).map((entry) => (
          <StudyingFace key={entry.friend.userId} {...entry} />
        ))}
      </span>
      {studying.length > 0 && `${names} ${studying.length === 1 ? 'lernt' : 'lernen'} auch`}
    </p>
  );
}
