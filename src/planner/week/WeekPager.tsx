/*
 * Lets the pupil scroll vertically from week to week, one page per week. Only a few pages around
 * the shown Monday exist, and the parent owns that Monday. When scrolling settles on another page,
 * the new Monday is reported upwards, and the pages are then built around it.
 */
import '../days/days.css';
import './week.css';
import { CalendarDays } from 'lucide-react';
import { memo } from 'react';
import type { PlanViewProps } from '../days/plan.ts';
import { snapIndex } from '../days/snapPager.ts';
import { useScrollSettle } from '../days/useScrollSettle.ts';
import { WeekGrid } from './WeekGrid.tsx';
import { mondayAt } from './weeks.ts';

/** How many weeks are rendered above and below the shown one. */
const WEEK_PAGER_RADIUS = 2;
/**
 * Offsets in weeks from the shown one: -2, -1, 0, 1, 2.
 */
const PAGES = Array.from({ length: 2 * WEEK_PAGER_RADIUS + 1 }, (_, at) => at - WEEK_PAGER_RADIUS);

interface WeekPagerProps extends PlanViewProps {
  /** The Monday of the shown week. */
  monday: number;
  onMondayChange: (monday: number) => void;
  /** The day under a dragged task. */
  dragHoverTs: number | null;
}

export const WeekPager = memo(function WeekPager(props: WeekPagerProps) {
  const { plan, actions, monday: shown, onMondayChange, dragHoverTs } = props;
  const container = useScrollSettle({
    shown,
    // The scroll position of the shown week. Two pages lie above it, so with a height of 600 it is
    // 1200.
    home: ({ clientHeight }) => WEEK_PAGER_RADIUS * clientHeight,
    onSettle: ({ scrollTop, clientHeight }, home) => {
      const weeks = snapIndex(scrollTop, home, clientHeight);
      // Zero means that the scroll came back to the shown week, so there is nothing to report.
      if (weeks !== 0) onMondayChange(mondayAt(shown, weeks));
    },
  });

  return (
    <section className="card plan-card">
      <header>
        <CalendarDays aria-hidden="true" />
        <span className="grow">Stundenplan & Termine</span>
        <span className="text-muted">Mo–Fr</span>
      </header>
      <div ref={container} className="plan-pager">
        {PAGES.map((page) => {
          // Also the key, so a week that is still among the pages after a change keeps its
          // elements and only moves.
          const monday = mondayAt(shown, page);
          // The other pages get null for the hovered day, so their memoised grids do not render
          // again while a task is dragged.
          const isShown = page === 0;
          return (
            <div
              key={monday}
              // `content-visibility` avoids the layout of weeks that are out of sight.
              className="h-full snap-start py-px [content-visibility:auto]"
              inert={!isShown}
              aria-hidden={!isShown}
            >
              <WeekGrid
                plan={plan}
                actions={actions}
                monday={monday}
                dragHoverTs={isShown ? dragHoverTs : null}
              />
            </div>
          );
        })}
      </div>
    </section>
  );
});
