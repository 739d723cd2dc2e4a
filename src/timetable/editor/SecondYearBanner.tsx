import { CalendarClock } from 'lucide-react';
import { useNavigate } from 'react-router';
import { useAppStore } from '#/data/store/store.ts';
import { FrameBanner } from '#/shell/pills/FrameBanner.tsx';

interface SecondYearBannerProps {
  /** The two grade levels of the upper school. */
  levels: [first: number, second: number];
}

/** Says that the timetable is still that of the upper school's first year, and offers a new one. */
export function SecondYearBanner({ levels: [first, second] }: SecondYearBannerProps) {
  const navigate = useNavigate();

  async function begin() {
    await useAppStore.getState().splitUpperSchedule();
    await navigate('/einstellungen?section=schedule');
  }

  return (
    <FrameBanner
      icon={<CalendarClock aria-hidden="true" />}
      text={`Stundenplan aus Klasse ${first}`}
      action={`Plan für ${second} anlegen`}
      onAction={() => void begin()}
    />
  );
}
