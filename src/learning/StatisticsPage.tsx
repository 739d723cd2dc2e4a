import { useToday } from '#/data/hooks/useToday.ts';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { CardProgressCard } from './stats/CardProgressCard.tsx';
import { FriendsLeaderboard } from './stats/FriendsLeaderboard.tsx';
import { PastSessionsCard } from './stats/PastSessionsCard.tsx';
import { RecordsCard } from './stats/RecordsCard.tsx';
import { StreakCalendar } from './stats/StreakCalendar.tsx';
import { SubjectTimeCard } from './stats/SubjectTimeCard.tsx';
import { TestTimeCard } from './stats/TestTimeCard.tsx';
import { WeekReviewCard } from './stats/WeekReviewCard.tsx';
import './stats/statsCards.css';

export function StatisticsPage() {
  const today = useToday();
  return (
    <PageLayout
      title="Statistiken"
      subtitle="Deine Lernzeit, Streak und Karten-Fortschritt."
      contentClassName="stats-cards grid grid-cols-1 gap-(--gap-card) min-[900px]:grid-cols-12"
    >
      <WeekReviewCard today={today} className="min-[900px]:col-span-7" />
      <FriendsLeaderboard showPeriodToggle className="min-[900px]:col-span-5" />
      <SubjectTimeCard today={today} className="min-[900px]:col-span-7" />
      <CardProgressCard className="min-[900px]:col-span-5" />
      <RecordsCard today={today} className="min-[900px]:col-span-4" />
      <StreakCalendar today={today} className="min-[900px]:col-span-8" />
      <TestTimeCard className="self-start min-[900px]:col-span-5" />
      <PastSessionsCard className="self-start min-[900px]:col-span-7" />
    </PageLayout>
  );
}
