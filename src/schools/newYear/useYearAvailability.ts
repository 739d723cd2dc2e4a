import { useEffect, useEffectEvent, useState } from 'react';
import { now } from '#/data/base/clock.ts';
import { isoLocal } from '#/data/base/dates.ts';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { firstSchoolDayAfter, summerHolidaysOfYear } from '#/data/calendar/schoolDays.ts';
import type { Holiday, Region } from '#/data/model/records.ts';
import { fetchHolidaysForYear } from '#/data/services/holidayService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { checkSchoolYearCreation, startYearOf } from '#/data/years/schoolYears.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';

/** Whether the year can be created yet. Reports its first school day once the holidays are known. */
export function useYearAvailability(
  region: Region,
  targetStartYear: number,
  onFirstSchoolDay: (day: string) => void,
) {
  const years = useAppStore((state) => state.schoolYears);
  const [cache, setCache] = useState<{ key: string; holidays: Holiday[] } | null>(null);
  const { country, subdivision } = region;
  const key = subdivision && `${country}:${subdivision}:${targetStartYear}`;
  const isOnline = useIsOnline();
  const reportFirstDay = useEffectEvent(onFirstSchoolDay);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a failed lookup is repeated when the device is online again
  useEffect(() => {
    if (!key) return;
    return takeAnswer(lookUpHolidays({ country, subdivision }, targetStartYear), (found) => {
      // An empty result, as when offline, does not replace holidays that are already known.
      setCache((known) =>
        known?.key === key && found.holidays.length === 0
          ? known
          : { key, holidays: found.holidays },
      );
      if (found.firstDay) reportFirstDay(found.firstDay);
    });
  }, [key, country, subdivision, targetStartYear, isOnline]);

  const holidays = cache && cache.key === key ? cache.holidays : null;
  return {
    availabilityLoading: Boolean(key) && !holidays,
    availability: checkSchoolYearCreation({
      targetStartYear,
      today: isoLocal(now()),
      region,
      holidays: holidays ?? [],
      existingStartYears: years.map(({ startDate }) => startYearOf(startDate)),
    }),
  };
}

async function lookUpHolidays(region: Region, year: number) {
  try {
    const holidays = await fetchHolidaysForYear(region, year);
    const summer = summerHolidaysOfYear(holidays, year);
    return { holidays, firstDay: summer && firstSchoolDayAfter(summer, holidays) };
  } catch (error) {
    console.warn('lookUpHolidays error:', error);
    return { holidays: [], firstDay: null };
  }
}
