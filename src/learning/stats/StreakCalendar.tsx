import { CalendarDays, Maximize2 } from 'lucide-react';
import { useLayoutEffect, useRef, useState } from 'react';
import { classNames } from '#/shell/kit/classNames.ts';
import { cardCells, dayMonthNumbers, NARROW_WEEKS } from './calendarWeeks.ts';
import { Heatmap, HeatmapLegend } from './Heatmap.tsx';
import { StreakCalendarDialog } from './StreakCalendarDialog.tsx';
import { type StudyCalendar, useStudyCalendar } from './useStudyCalendar.ts';

const WIDE_CARD_PX = 480;

export function StreakCalendar({ today, className }: { today: number; className?: string }) {
  const calendar = useStudyCalendar(today);
  const [card, isWide] = useIsWide();
  const [isOpen, setIsOpen] = useState(false);
  const { cells, year } = calendar;
  const recentCells = isWide ? cells : cells.slice(-7 * NARROW_WEEKS);
  const shownCells = year ? cardCells(cells, isWide, today) : recentCells;
  const showsStart = shownCells.some((cell) => cell.isSchoolYearStart);

  return (
    <>
      <button
        ref={card}
        type="button"
        className={classNames(
          'card arrives flex flex-col justify-between gap-4 text-left',
          className,
        )}
        title="Klicken für das ganze Schuljahr"
        onClick={() => setIsOpen(true)}
      >
        <span className="sec mb-0">
          <span className="chipicon">
            <CalendarDays aria-hidden="true" />
          </span>
          <span className="head grow font-semibold text-lg">Streak-Kalender</span>
          <Maximize2 className="text-muted" aria-hidden="true" />
        </span>
        <Heatmap {...calendar} cells={shownCells} />
        <HeatmapLegend startTitle={showsStart ? 'Erster offizieller Schultag' : undefined}>
          {rangeText(calendar, isWide)}
        </HeatmapLegend>
      </button>
      <StreakCalendarDialog open={isOpen} onClose={() => setIsOpen(false)} calendar={calendar} />
    </>
  );
}

function rangeText({ year }: StudyCalendar, isWide: boolean): string {
  if (!year) return isWide ? 'letztes Jahr' : `vor ${NARROW_WEEKS} Wochen`;
  const summer = year.hasSummerSessions ? `Ferien ab ${dayMonthNumbers(year.start)} · ` : '';
  return `${summer}Schuljahr ${year.name}`;
}

function useIsWide() {
  const card = useRef<HTMLButtonElement>(null);
  const [isWide, setIsWide] = useState(false);
  useLayoutEffect(() => {
    const element = card.current;
    if (!element) return;
    const observer = new ResizeObserver(() => setIsWide(element.offsetWidth >= WIDE_CARD_PX));
    observer.observe(element);
    return () => observer.disconnect();
  }, []);
  return [card, isWide] as const;
}
