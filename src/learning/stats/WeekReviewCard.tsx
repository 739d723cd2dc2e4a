import { TrendingDown, TrendingUp } from 'lucide-react';
import { useAppStore } from '#/data/store/store.ts';
import { studiedTimeText } from '#/data/study/studyTotals.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Stepper } from '#/shell/kit/Stepper.tsx';
import { StatsCard } from './StatsCard.tsx';
import { weekTrendPercent } from './subjectStudyTotals.ts';
import { useStudyWeek } from './useStudyWeek.ts';
import { WeekBars } from './WeekBars.tsx';

const GOAL_STEP_MINUTES = 5;
const MAX_GOAL_MINUTES = 240;

export function WeekReviewCard({ today, className }: { today: number; className?: string }) {
  const { totals, bars, goalMinutes } = useStudyWeek(today);
  return (
    <StatsCard label="Wochenrückblick" title="Lernzeit & Tagesziel" className={className}>
      <div className="mb-6 flex flex-wrap items-center gap-x-4 gap-y-2.5">
        <p className="flex items-baseline gap-3 text-second">
          <b className="big num marker">{studiedTimeText(totals.week)}</b> gesamt
        </p>
        <TrendBadge percent={weekTrendPercent(totals)} />
      </div>
      <WeekBars bars={bars} today={today} goalMinutes={goalMinutes} className="min-h-40" />
      <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-2 pt-3.5 text-second text-sm">
        <span>
          <b className="text-strong">{bars.metCount}</b> von 7 Tagen geschafft
        </span>
        <DailyGoalStepper minutes={goalMinutes} />
      </div>
    </StatsCard>
  );
}

function TrendBadge({ percent }: { percent: number }) {
  if (percent === 0) return null;
  const isRising = percent > 0;
  return (
    <Badge
      tone={isRising ? 'var(--hue-emerald)' : 'var(--hue-rose)'}
      icon={isRising ? <TrendingUp /> : <TrendingDown />}
    >
      {isRising && '+'}
      {percent}% vs. letzte Woche
    </Badge>
  );
}

function DailyGoalStepper({ minutes }: { minutes: number }) {
  const setSettings = useAppStore((state) => state.setSettings);
  const setGoal = (dailyStudyGoalMinutes: number) => void setSettings({ dailyStudyGoalMinutes });
  return (
    <div className="flex flex-wrap items-center gap-2.5 font-semibold">
      Tagesziel
      <Stepper
        size="sm"
        lessLabel="Tagesziel senken"
        moreLabel="Tagesziel erhöhen"
        onLess={() => setGoal(Math.max(GOAL_STEP_MINUTES, minutes - GOAL_STEP_MINUTES))}
        onMore={() => setGoal(Math.min(MAX_GOAL_MINUTES, minutes + GOAL_STEP_MINUTES))}
      >
        {minutes} min
      </Stepper>
    </div>
  );
}
