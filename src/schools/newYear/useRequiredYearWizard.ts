import { useState, useSyncExternalStore } from 'react';
import { create } from 'zustand';
import { now } from '#/data/base/clock.ts';
import { DAY_MS } from '#/data/base/dates.ts';
import { readStored, writeStored } from '#/data/device/deviceStorage.ts';
import { useIsDemoMode } from '#/data/hooks/useDemoMode.ts';
import { useEndOfLookBack } from '#/data/hooks/useLookBack.ts';
import { useSchoolYearRollover } from '#/data/hooks/useSchoolYearRollover.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';

const PUT_OFF_KEY = 'pultino:new_year_put_off';
const AFTERNOON_HOUR = 13;
const CHECK_INTERVAL_MS = 30_000;

/** Whether the pupil has opened the wizard for the next school year in the settings. */
export const useOwnYearWizard = create(() => ({ isOpen: false }));

/** Postpones the required wizard. */
export interface PutOff {
  label: string;
  run: () => void;
}

export type RequiredYearWizard = ReturnType<typeof useRequiredYearWizard>;

/**
 * Opens the wizard when a school year has begun that the planner does not have yet. Offline, the
 * wizard cannot be finished: it does not open, and the pupil can cancel an open one.
 *
 * While the wizard is postponed, `notice` says that the pages still show last year's planner. Its
 * `begin` opens the wizard, and is absent offline.
 */
export function useRequiredYearWizard() {
  const isDemo = useIsDemoMode();
  const hasOwn = useOwnYearWizard(({ isOpen }) => isOpen);
  const rollover = useSchoolYearRollover();
  const isDue = rollover !== null && !isDemo && !hasOwn;
  const { isPutOff, putOff } = usePutOff(rollover?.hasSurelyBegun ?? true);
  const isOnline = useIsOnline();
  const [wasOpen, setWasOpen] = useState(false);
  const [isAskedFor, setIsAskedFor] = useState(false);
  const open = isDue && (isAskedFor || (!isPutOff && (isOnline || wasOpen)));
  if (open !== wasOpen) setWasOpen(open);
  if (isAskedFor && !isDue) setIsAskedFor(false);
  useEndOfLookBack(open);

  return {
    wizard: {
      open,
      required: isOnline && !isAskedFor,
      isQuick: isAskedFor,
      putOff: isAskedFor ? undefined : putOff,
      onClose() {
        setWasOpen(false);
        setIsAskedFor(false);
      },
    },
    notice: isDue && !open ? { begin: isOnline ? () => setIsAskedFor(true) : undefined } : null,
  };
}

/**
 * In the morning, the timetable may still be unknown, so the wizard can wait until the afternoon.
 * While it is uncertain whether school has begun, it can wait for a week.
 */
function usePutOff(hasSurelyBegun: boolean): { isPutOff: boolean; putOff?: PutOff } {
  const [end, setEnd] = useState(() => Number(readStored(PUT_OFF_KEY)));
  const isPutOff = useSyncExternalStore(followClock, () => now() < end);
  const isMorning = useSyncExternalStore(followClock, () => now() < afternoonOfToday());

  function putOffUntil(time: number) {
    writeStored(PUT_OFF_KEY, String(time));
    setEnd(time);
  }
  if (!hasSurelyBegun) {
    const run = () => putOffUntil(now() + 7 * DAY_MS);
    return { isPutOff, putOff: { label: 'In einer Woche noch mal fragen', run } };
  }
  const run = () => putOffUntil(afternoonOfToday());
  const label = 'Heute Nachmittag noch mal fragen';
  return { isPutOff, putOff: isMorning ? { label, run } : undefined };
}

function afternoonOfToday(): number {
  return new Date(now()).setHours(AFTERNOON_HOUR, 0, 0, 0);
}

function followClock(onChange: () => void): () => void {
  const timer = setInterval(onChange, CHECK_INTERVAL_MS);
  // Timers are paused while a phone sleeps.
  document.addEventListener('visibilitychange', onChange);
  return () => {
    clearInterval(timer);
    document.removeEventListener('visibilitychange', onChange);
  };
}
