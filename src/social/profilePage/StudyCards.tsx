/*
 * Draws the study figures of a profile as three tiles and a bar chart of the week. Nothing is
 * computed from raw study times here; the figures arrive ready, and the code decides what to show
 * when they are missing or empty. The tiles accept missing figures, whereas the chart needs them,
 * so its caller has to handle loading and failure.
 */
import { ChartColumn, Flame } from 'lucide-react';
import { formatDurationMs, MINUTE_MS, WEEKDAY_SHORT } from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { StatTile } from '#/shell/kit/StatTile.tsx';
import type { StudyFigures } from './studyFigures.ts';

/**
 * Has to fit into the 92px row of `WeekBars`; a larger value needs a higher row there.
 */
const TALLEST_BAR_PX = 88;

const minutesText = (minutes: number) => formatDurationMs(minutes * MINUTE_MS);

interface StudyTilesProps {
  /** Undefined while they load, null if that failed. */
  figures: StudyFigures | null | undefined;
  /**
   * Colours the tile of the week only.
   */
  tone?: string;
}

/**
 * Loading and failure look the same here: three dashes. The labels repeat those of `KnownTiles` in
 * the same order, so the tiles keep their places when the figures arrive.
 */
export function StudyTiles({ figures, tone }: StudyTilesProps) {
  return (
    <div className="grid grid-cols-(--two-columns) gap-(--gap-card) max-md:*:first:col-span-full md:grid-cols-3">
      {figures ? (
        <KnownTiles figures={figures} tone={tone} />
      ) : (
        ['Diese Woche', 'Streak', 'Ø pro Tag'].map((label) => (
          <StatTile key={label} label={label} value="–" />
        ))
      )}
    </div>
  );
}

function KnownTiles({ figures, tone }: { figures: StudyFigures; tone?: string }) {
  // `hasData` affects only the tile of the week. The streak is shown regardless, because the
  // pupil's own also counts flashcards and can be above 0 without any study time.
  const { hasData, averageMin, streak, longestStreak } = figures;
  return (
    <>
      <StatTile
        label="Diese Woche"
        value={hasData ? minutesText(figures.weekTotalMin) : '–'}
        hint={hasData ? `Ø ${figures.weekAverageMin} min am Tag` : 'noch nichts geteilt'}
        tone={tone}
      />
      <StatTile
        label="Streak"
        value={String(streak)}
        unit={streak === 1 ? 'Tag' : 'Tage'}
        hint={
          longestStreak > 0 ? `Längste Serie: ${countOf(longestStreak, 'Tag', 'Tage')}` : undefined
        }
        badge={
          streak > 0 && (
            <Flame className="-order-1 self-center text-(--hue-amber)" aria-hidden="true" />
          )
        }
      />
      <StatTile label="Ø pro Tag" value={String(averageMin)} unit="min" hint="letzte 30 Tage" />
    </>
  );
}

export function StudyWeekChart({ figures, today }: { figures: StudyFigures; today: Date }) {
  // `hasData` looks at all days that were read, not just this week. Somebody who studied last
  // month but not since Monday therefore gets seven flat bars and not the empty state.
  const { hasData, weekMinutes, weekTotalMin } = figures;
  return (
    <Card>
      <SectionHeader
        icon={<ChartColumn />}
        title="Lernwoche"
        right={
          hasData && (
            <span className="small">
              <b className="num">{minutesText(weekTotalMin)}</b> gesamt
            </span>
          )
        }
      />
      {hasData ? (
        <WeekBars minutes={weekMinutes} todayWeekday={today.getDay()} />
      ) : (
        <EmptyState
          compact
          icon={<ChartColumn />}
          title="Noch keine Lernzeiten geteilt"
          description="Sobald mit dem Fokus-Timer gelernt wird, wächst hier die Woche."
        />
      )}
    </Card>
  );
}

function WeekBars({ minutes, todayWeekday }: { minutes: number[]; todayWeekday: number }) {
  // The bars are relative to the best day of this week, so their heights cannot be compared
  // between two profiles.
  const most = Math.max(1, ...minutes);
  return (
    <div className="grid grid-cols-7 gap-2.5 text-center font-semibold text-second text-sm">
      {minutes.map((value, index) => {
        // Turns the Monday-first index into a `getDay()` number: 0 becomes 1 (Monday), 6 becomes 0
        // (Sunday).
        const weekday = (index + 1) % 7;
        const label = `${WEEKDAY_SHORT[weekday]}: ${minutesText(value)}`;
        // With 90 minutes as the maximum, 90 gives 88px and 30 gives 29px. Short times get at
        // least 6px, so they still differ from the 4px stub of a day without any.
        const height = value > 0 ? Math.max(6, Math.round((value / most) * TALLEST_BAR_PX)) : 4;
        return (
          <div
            key={weekday}
            role="img"
            aria-label={label}
            title={label}
            className="grid grid-rows-[92px_auto] gap-2"
          >
            <i
              className={classNames(
                'self-end rounded-[9px]',
                value > 0 ? 'bg-accent-mark' : 'bg-well-strong',
              )}
              style={{ height }}
            />
            <span className={classNames(weekday === todayWeekday && 'font-bold text-accent-text')}>
              {WEEKDAY_SHORT[weekday]}
            </span>
          </div>
        );
      })}
    </div>
  );
}
