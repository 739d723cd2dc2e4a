import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import type { Friend } from '#/data/model/friendTypes.ts';
import { fetchWeeklyLeaderboard } from '#/data/services/leaderboardService.ts';
import { weekStartMonday } from '#/data/study/studyPeriods.ts';
import { useNow } from '#/shell/hooks/useNow.ts';
import { FriendStudySessionDialog } from './FriendStudySessionDialog.tsx';
import type { LearningPresence } from './friendActivity.ts';

interface FriendStudySessionProps {
  friend: Friend;
  presence: LearningPresence;
  onClose: () => void;
}

/** Open while mounted. Its key must be the friend's id, since a sent nudge is part of its state. */
export function FriendStudySession(props: FriendStudySessionProps) {
  const now = useNow(1000).getTime();
  const streak = useSharedStreak(props.friend.userId, weekStartMonday(now));
  return <FriendStudySessionDialog {...props} now={now} streak={streak} />;
}

function useSharedStreak(userId: string, weekStart: number): number | null | undefined {
  const [streak, setStreak] = useState<number | null>();
  useEffect(() => {
    setStreak(undefined);
    const reading = fetchWeeklyLeaderboard([userId], weekStart).catch(() => []);
    return takeAnswer(reading, ([entry]) => setStreak(entry?.streak ?? null));
  }, [userId, weekStart]);
  return streak;
}
