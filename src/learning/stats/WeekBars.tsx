import { Check } from 'lucide-react';
import type { WeekGoalBars } from '#/data/study/studyTotals.ts';
import { studiedTimeText } from '#/data/study/studyTotals.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import './weekBars.css';

/** Keeps the bar of a short study day visible. */
const MIN_BAR_PERCENT = 8;

interface WeekBarsProps {
  bars: WeekGoalBars;
  /** Local midnight. */
  today: number;
  /** Draws the goal as a line. */
  goalMinutes?: number;
  className?: string;
}

export function WeekBars({ bars, today, goalMinutes, className }: WeekBarsProps) {
  const ofGoal = goalMinutes === undefined ? '' : ` von ${goalMinutes} min`;
  return (
    <figure
      className={classNames('week-bars', className)}
      aria-label="Lernzeit pro Tag dieser Woche"
    >
      {goalMinutes !== undefined && (
        <span className="week-bars-goal" style={{ '--share': bars.goalPct / 100 }}>
          <small>Ziel</small>
        </span>
      )}
      {bars.days.map(({ dayStart, label, ms, pct, met }) => {
        const text = `${label}: ${studiedTimeText(ms)}${ofGoal}`;
        return (
          <div
            key={dayStart}
            className="week-bars-day"
            data-met={met || undefined}
            data-today={dayStart === today || undefined}
            role="img"
            aria-label={text}
            title={text}
          >
            <span>
              {ms > 0 && (
                <i
                  className="forced-color-adjust-none forced-colors:[background:ButtonText]"
                  style={{ height: `${Math.max(MIN_BAR_PERCENT, pct)}%` }}
                />
              )}
              {met && pct >= 2 * MIN_BAR_PERCENT && <Check aria-hidden="true" />}
            </span>
            {label}
          </div>
        );
      })}
    </figure>
  );
}
