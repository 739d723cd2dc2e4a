import { CalendarClock } from 'lucide-react';
import { FrameBanner } from '#/shell/pills/FrameBanner.tsx';

/** Says that the pages still show last year's planner, and offers to begin the new year. */
export function LastYearBanner({ begin }: { begin?: () => void }) {
  return (
    <FrameBanner
      icon={<CalendarClock aria-hidden="true" />}
      text="Planer vom letzten Schuljahr"
      action="Neues beginnen"
      onAction={begin}
    />
  );
}
