import { Medal } from 'lucide-react';
import { Link } from 'react-router';
import { countOf } from '#/data/base/german.ts';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import type { StudyLeaderboardEntry } from '#/data/services/leaderboardService.ts';
import { studiedTimeText } from '#/data/study/studyTotals.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { StreakFlame } from '#/shell/kit/StreakFlame.tsx';
import { firstName } from '../focus/firstNames.ts';
import { useFocusTimer } from '../focus/useFocusTimer.ts';
import { useFriendsStudyingNow } from '../focus/useFriendsStudyingNow.ts';
import { MEDAL_COLORS } from './leaderboard.ts';

/** For the first three places: the grid column, and the step's height in px. */
const PODIUM_STEPS = [
  { column: 2, height: 64 },
  { column: 1, height: 48 },
  { column: 3, height: 38 },
];

const STUDYING_RING = 'outline-2 outline-(--hue-emerald) outline-offset-2';

interface Place extends StudyLeaderboardEntry {
  /** The position in the ranking, 0 for the first place. */
  index: number;
  isOwn: boolean;
  isStudying: boolean;
}

interface LeaderboardRowsProps {
  rows: StudyLeaderboardEntry[];
  ownId: string;
  podium: boolean;
}

export function LeaderboardRows({ rows, ownId, podium }: LeaderboardRowsProps) {
  const studyingIds = useFriendsStudyingNow().map(({ friend }) => friend.userId);
  const { learningPresence } = useFeatureFlags();
  const { running } = useFocusTimer();
  const places = rows.map((row, index) => {
    const isOwn = row.userId === ownId;
    const isStudying = isOwn ? learningPresence && running : studyingIds.includes(row.userId);
    return { ...row, index, isOwn, isStudying };
  });

  return (
    <>
      {podium && places.length >= 2 && (
        <div className="mb-2.5 grid grid-cols-3 items-end gap-1.5" aria-hidden="true">
          {places.slice(0, PODIUM_STEPS.length).map((place) => (
            <PodiumStep key={place.userId} {...place} />
          ))}
        </div>
      )}
      <ol className="-mx-2.5 grid grid-cols-1 gap-0.5">
        {places.map((place) => (
          <li key={place.userId}>
            <RankRow {...place} />
          </li>
        ))}
      </ol>
    </>
  );
}

function RankRow(place: Place) {
  const { index, isOwn, displayName, streak } = place;
  return (
    <Link
      className={classNames(
        'row rounded-control px-2.5 py-1.5',
        isOwn ? 'bg-accent-soft' : 'hover:bg-well',
      )}
      to={isOwn ? '/profil' : `/freunde/${place.userId}`}
      title={rowTitle(place)}
    >
      <span className="head grid size-6 flex-none place-items-center text-second text-sm">
        {index < MEDAL_COLORS.length ? <PlaceMedal index={index} className="size-6" /> : index + 1}
      </span>
      <PlaceAvatar {...place} className="size-9" />
      <span className="grow">
        <b>
          {displayName}
          {isOwn && ' (du)'}
        </b>
        {streak > 0 && (
          <span className="meta flex items-center gap-1">
            <StreakFlame size={13} />
            {countOf(streak, 'Tag', 'Tage')}
          </span>
        )}
      </span>
      <span className="num whitespace-nowrap font-bold text-accent-text">
        {studiedTimeText(place.totalMs)}
      </span>
    </Link>
  );
}

function PodiumStep(place: Place) {
  const { index } = place;
  const { column, height } = PODIUM_STEPS[index];
  return (
    <div
      className="tone row-start-1 grid grid-cols-1 justify-items-center gap-1 text-sm"
      style={{ '--tone': MEDAL_COLORS[index], gridColumn: column }}
    >
      <PlaceAvatar {...place} className={index === 0 ? 'size-12' : 'size-10'} />
      <PlaceMedal index={index} className="mt-0.5 size-4" />
      <b className="title max-w-full">
        {firstName(place.displayName)}
        {place.isOwn && ' (du)'}
      </b>
      <span className="num font-semibold text-accent-text text-xs">
        {studiedTimeText(place.totalMs)}
      </span>
      <span
        className="head grid w-full place-items-center rounded-t-sm bg-linear-to-b from-(--tone)/40 to-(--tone)/5 text-lg"
        style={{ height }}
      >
        {index + 1}
      </span>
    </div>
  );
}

function PlaceAvatar({
  displayName,
  avatarUrl,
  isStudying,
  className,
}: Place & { className: string }) {
  return (
    <Avatar
      name={displayName}
      avatarUrl={avatarUrl}
      className={classNames(className, isStudying && STUDYING_RING)}
    />
  );
}

function PlaceMedal({ index, className }: { index: number; className: string }) {
  return (
    <Medal
      className={classNames('tone text-tone-mark', className)}
      style={{ '--tone': MEDAL_COLORS[index] }}
      role="img"
      aria-label={`Platz ${index + 1}`}
    />
  );
}

function rowTitle({ isOwn, isStudying, displayName }: Place): string {
  if (!isStudying) return `Profil von ${displayName}`;
  return isOwn ? 'Du lernst gerade' : `${displayName} lernt gerade`;
}
