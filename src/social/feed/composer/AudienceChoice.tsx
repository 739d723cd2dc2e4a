import { CircleCheck, Users } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { classNames } from '#/shell/kit/classNames.ts';

interface AudienceChoiceProps {
  /** User ids of friends. */
  audience: string[];
  onChange: (audience: string[]) => void;
}

export function AudienceChoice({ audience, onChange }: AudienceChoiceProps) {
  const friends = useAppStore((state) => state.friends);
  const isEveryone = audience.length === friends.length;
  const toggle = (userId: string) =>
    onChange(
      audience.includes(userId) ? audience.filter((id) => id !== userId) : [...audience, userId],
    );

  return (
    <>
      <p className="small">
        Nur ausgewählte Freunde sehen diesen Post. Wer später dazukommt, sieht ihn <b>nicht</b>.
      </p>
      <button
        type="button"
        className={classNames(
          'row rounded-control px-3',
          isEveryone ? 'bg-accent-soft' : 'bg-well',
        )}
        aria-pressed={isEveryone}
        onClick={() => onChange(isEveryone ? [] : friends.map(({ userId }) => userId))}
      >
        <Users className="mx-2 size-5 shrink-0 text-accent-text" />
        <span className="grow">
          <b>Alle Freunde</b>
          <small>{countOf(friends.length, 'Freund', 'Freunde')}</small>
        </span>
        <CircleCheck
          className={classNames('size-5', isEveryone ? 'text-accent-text' : 'text-muted')}
        />
      </button>
      <div className="rows max-h-70 overflow-y-auto px-3">
        {friends.map(({ userId, displayName, avatarUrl }) => (
          <label key={userId} className="row cursor-pointer">
            <Avatar name={displayName} avatarUrl={avatarUrl} className="size-9" />
            <b className="cut grow">{displayName}</b>
            <input
              type="checkbox"
              className="size-5 shrink-0 accent-accent"
              aria-label={displayName}
              checked={audience.includes(userId)}
              onChange={() => toggle(userId)}
            />
          </label>
        ))}
      </div>
    </>
  );
}
