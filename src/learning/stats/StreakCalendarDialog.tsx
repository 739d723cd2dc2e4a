import { CalendarDays, Info } from 'lucide-react';
import { formatDate } from '#/data/base/dates.ts';
import type { HeatmapCell } from '#/data/study/heatmap.ts';
import type { HeatmapRange } from '#/data/study/heatmapRange.ts';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { dayMonthNumbers, weekColumns } from './calendarWeeks.ts';
import { Heatmap, HeatmapLegend } from './Heatmap.tsx';
import type { StudyCalendar } from './useStudyCalendar.ts';

interface StreakCalendarDialogProps extends DialogProps {
  calendar: StudyCalendar;
}

export function StreakCalendarDialog({ open, onClose, calendar }: StreakCalendarDialogProps) {
  const { cells, year } = calendar;
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      dialogLabel="Streak-Kalender"
      title={year ? `Streak-Kalender · Schuljahr ${year.name}` : 'Streak-Kalender'}
      maxWidth="60rem"
      headerBadge={
        <span className="chipicon">
          <CalendarDays aria-hidden="true" />
        </span>
      }
    >
      {year ? (
        <>
          {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it */}
          <div className="heatmap-year" ref={scrollToToday} tabIndex={0}>
            <MonthLabels cells={cells} range={year} />
            <Heatmap {...calendar} />
          </div>
          <HeatmapLegend startTitle="Erster offizieller Schultag des Schuljahres">
            {year.hasSummerSessions && `Ferien ab ${dayMonthNumbers(year.start)} · Schuljahr ab `}
            {`${formatDate(year.rawStart)} – ${formatDate(year.end)}`}
          </HeatmapLegend>
        </>
      ) : (
        <p className="small">Kein Schuljahr aktiv.</p>
      )}
    </ModalDialog>
  );
}

function MonthLabels({ cells, range }: { cells: HeatmapCell[]; range: HeatmapRange }) {
  return (
    <div className="heatmap-months">
      {weekColumns(cells).map(({ week, label }) =>
        range.hasSummerSessions && week.some((cell) => cell.isSchoolYearStart) ? (
          <span
            key={week[0].dayStart}
            className="tone"
            title={`Schuljahresbeginn: ${formatDate(range.rawStart)}`}
          >
            {label}
            <Info className="size-3 flex-none" aria-hidden="true" />
          </span>
        ) : (
          <span key={week[0].dayStart}>{label}</span>
        ),
      )}
    </div>
  );
}

function scrollToToday(scroller: HTMLDivElement | null): void {
  const today = scroller?.querySelector<HTMLElement>('[data-today]');
  if (scroller && today) scroller.scrollLeft = today.offsetLeft - scroller.clientWidth * 0.7;
}
