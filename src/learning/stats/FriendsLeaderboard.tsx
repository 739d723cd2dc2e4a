import { RefreshCw, Users } from 'lucide-react';
import { useState } from 'react';
import { Link } from 'react-router';
import { useAppStore } from '#/data/store/store.ts';
import type { StudyPeriod } from '#/data/study/studyPeriods.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { SegmentedControl } from '#/shell/kit/SegmentedControl.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { WithoutFriends } from '#/social/friends/WithoutFriends.tsx';
import { LeaderboardRows } from './LeaderboardRows.tsx';
import { LEADERBOARD_PERIODS } from './leaderboard.ts';
import { StatsCard, StatsCardEmpty } from './StatsCard.tsx';
import { useRanking } from './useRanking.ts';

interface FriendsLeaderboardProps {
  showPeriodToggle?: boolean;
  podium?: boolean;
  className?: string;
}

/** Ranks the pupil and the friends by study time. Showing it also publishes the pupil's totals. */
export function FriendsLeaderboard(props: FriendsLeaderboardProps) {
  const userId = useAppStore((state) => state.authUser?.id);
  if (userId) return <Ranking key={userId} userId={userId} {...props} />;
  return (
    <StatsCard title="Rangliste der Woche" className={props.className}>
      <FriendsPrompt
        text="Melde dich an und füge Freunde hinzu, um euch zu vergleichen."
        linkLabel="Zu den Freunden"
      />
    </StatsCard>
  );
}

function Ranking(props: FriendsLeaderboardProps & { userId: string }) {
  const { userId, showPeriodToggle = false, podium = false, className } = props;
  const hasFriends = useAppStore((state) => state.friends.length > 0);
  const [period, setPeriod] = useState<StudyPeriod>('week');
  const { rows, isLoading, refresh } = useRanking(userId, period);
  const titleWord = LEADERBOARD_PERIODS.find(({ value }) => value === period)?.titleWord;

  return (
    <StatsCard
      title={`Rangliste ${titleWord}`}
      className={className}
      right={
        <Button
          size="sm"
          icon={<RefreshCw />}
          title="Aktualisieren"
          busy={isLoading}
          onClick={refresh}
        />
      }
    >
      {!hasFriends && (
        <WithoutFriends>
          <FriendsPrompt
            text="Du hast noch keine Freunde. Mit Freundecodes seht ihr, wer am meisten lernt."
            linkLabel="Freunde hinzufügen"
          />
        </WithoutFriends>
      )}
      {hasFriends && showPeriodToggle && (
        <div className="mb-3">
          <SegmentedControl options={LEADERBOARD_PERIODS} value={period} onChange={setPeriod} />
        </div>
      )}
      {hasFriends && rows && <LeaderboardRows rows={rows} ownId={userId} podium={podium} />}
      {hasFriends && !rows?.length && isLoading && <LoadingLine>Lädt …</LoadingLine>}
      {hasFriends && !rows && !isLoading && (
        <p className="small my-auto py-3 text-center">Die Rangliste konnte nicht geladen werden.</p>
      )}
      {hasFriends && rows?.length === 0 && !isLoading && (
        <StatsCardEmpty>
          Noch keine Lernzeiten {showPeriodToggle ? titleWord : 'diese Woche'} – sei die/der Erste!
        </StatsCardEmpty>
      )}
    </StatsCard>
  );
}

function FriendsPrompt({ text, linkLabel }: { text: string; linkLabel: string }) {
  return (
    <div className="my-auto grid justify-items-center gap-3 py-2 text-center">
      <Tile soft size="lg">
        <Users aria-hidden="true" />
      </Tile>
      <p className="small max-w-72">{text}</p>
      <Link className="btn soft" to="/einstellungen?section=friends">
        {linkLabel}
      </Link>
    </div>
  );
}
