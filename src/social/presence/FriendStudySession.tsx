import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import type { Friend } from '#/data/model/friendTypes.ts';
import { fetchWeeklyLeaderboard } from '#/data/services/leaderboardService.ts';
import { weekStartMonday } from '#/data/study/studyPeriods.ts';
import { useNow } from '#/shell/hooks/useNow.ts';
import { FriendStudySessionDialog, type SharedStreak } from './FriendStudySessionDialog.tsx';
import type { LearningPresence } from './friendActivity.ts';

interface FriendStudySessionProps {
  friend: Friend;
  presence: LearningPresence;
  onClose: () => void;
}

/** Open while mounted. */
export function FriendStudySession(props: FriendStudySessionProps) {
  const now = useNow(1000).getTime();
  const streak = useSharedStreak(props.friend.userId, weekStartMonday(now));
  return <FriendStudySessionDialog {...props} now={now} streak={streak} />;
}

function useSharedStreak(userId: string, weekStart: number): SharedStreak {
  const [streak, setStreak] = useState<SharedStreak>();
  useEffect(() => {
    setStreak(undefined);
    return takeAnswer(
      fetchWeeklyLeaderboard([userId], weekStart),
      ([entry]) => setStreak(entry?.streak ?? null),
      () => setStreak('failed'),
    );
  }, [userId, weekStart]);
  return streak;
}
