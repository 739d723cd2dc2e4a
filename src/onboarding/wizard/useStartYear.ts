import { useEffect, useEffectEvent } from 'react';
import { now } from '#/data/base/clock.ts';
import type { Region } from '#/data/model/records.ts';
import { fetchHolidaysForYear } from '#/data/services/holidayService.ts';
import { defaultSchoolYearStart, startYearOf } from '#/data/years/schoolYears.ts';

/** Reports the start of the school year that the setup means, where that depends on the holidays. */
export function useStartYear(region: Region, onStartYear: (year: number) => void): void {
  const report = useEffectEvent(onStartYear);

  useEffect(() => {
    const today = new Date(now());
    const isJuneOrJuly = [5, 6].includes(today.getMonth());
    if (!isJuneOrJuly || !region.subdivision) return;
    let isCurrent = true;
    void fetchHolidaysForYear(region, today.getFullYear()).then(
      (holidays) => isCurrent && report(startYearOf(defaultSchoolYearStart(now(), holidays))),
    );
    return () => {
      isCurrent = false;
    };
  }, [region]);
}
