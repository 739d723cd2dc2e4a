import type { ReactNode } from 'react';
import { dayTooltip } from './calendarWeeks.ts';
import { holidayOutlines } from './holidayOutline.ts';
import type { StudyCalendar } from './useStudyCalendar.ts';
import './heatmap.css';

const LEVELS = [0, 1, 2, 3];

/** A square for each day, a column for each week. */
export function Heatmap({ cells, holidays, year }: StudyCalendar) {
  const studyDays = cells.filter(({ level }) => level > 0).length;
  return (
    <span className="heatmap-days" role="img" aria-label={`Lerntage: ${studyDays}`}>
      {cells.map((cell) => (
        <i
          key={cell.dayStart}
          className="heatmap-day"
          data-level={cell.level}
          data-today={cell.isToday || undefined}
          data-start={cell.isSchoolYearStart || undefined}
          title={dayTooltip(cell, year?.rawStart)}
        />
      ))}
      <svg viewBox={`0 0 ${cells.length / 7} 7`} preserveAspectRatio="none" aria-hidden="true">
        {holidayOutlines(cells, holidays).map((path) => (
          <path key={path} d={path} />
        ))}
      </svg>
    </span>
  );
}

interface HeatmapLegendProps {
  /** Says which days are shown. */
  children: ReactNode;
  /** The tooltip of the entry for the first school day. Without it, the entry is left out. */
  startTitle?: string;
}

export function HeatmapLegend({ children, startTitle }: HeatmapLegendProps) {
  return (
    <span className="heatmap-legend">
      <span className="mr-auto">{children}</span>
      {startTitle && (
        <span title={startTitle}>
          <i className="heatmap-day" data-start="" /> Schulstart
        </span>
      )}
      <span>
        <i className="heatmap-day" data-today="" /> Heute
      </span>
      <span>
        weniger
        {LEVELS.map((level) => (
          <i key={level} className="heatmap-day" data-level={level} />
        ))}
        mehr
      </span>
    </span>
  );
}
