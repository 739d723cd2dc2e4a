import { ChartColumn, Flame } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import { useStudyStreak } from '#/data/hooks/useStudyStreak.ts';
import { studiedMinutes, studiedTimeText } from '#/data/study/studyTotals.ts';
import { Ruler } from '#/shell/kit/ProgressBar.tsx';
import { useStudyWeek } from '../stats/useStudyWeek.ts';
import { WeekBars } from '../stats/WeekBars.tsx';
import { HeadLink, HubFigure, HubTile } from './HubTile.tsx';

export function StatisticsTile({ today, isLeaving }: { today: number; isLeaving: boolean }) {
  const { totals, bars, goalMinutes } = useStudyWeek(today);
  const streak = useStudyStreak(today).days;
  const minutes = studiedMinutes(totals.today);

  return (
    <HubTile name="stats" isLeaving={isLeaving}>
      <HeadLink to="/lernen/statistik" icon={<ChartColumn />} title="Statistiken" />
      <div className="hub-stats">
        <div>
          <div className="mb-3 flex items-start justify-between gap-3">
            <HubFigure
              caption={<span className="caps">Heute</span>}
              value={minutes}
              unit={`/ ${goalMinutes} min`}
            />
            <span
              className="badge tone h-8 px-3 text-sm"
              style={{ '--tone': streak > 0 ? 'var(--hue-orange)' : 'rgb(var(--ink-500))' }}
              title="Tage in Folge gelernt"
            >
              <Flame className="size-4" aria-hidden="true" />
              {countOf(streak, 'Tag', 'Tage')}
            </span>
          </div>
          <Ruler
            percent={Math.min(100, (100 * minutes) / (goalMinutes || 1))}
            ticks={30}
            label="Tagesziel"
          />
        </div>
        <WeekBars bars={bars} today={today} />
        <p className="hub-foot">
          <span>
            Diese Woche <b className="text-strong">{studiedTimeText(totals.week)}</b>
          </span>
          <span>{bars.metCount} von 7 Tagen am Ziel</span>
        </p>
      </div>
    </HubTile>
  );
}
