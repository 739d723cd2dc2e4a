import { useEffect, useState } from 'react';
import { create } from 'zustand';
import { isoLocal } from '#/data/base/dates.ts';
import { readStored, writeStored } from '#/data/device/deviceStorage.ts';
import { useIsDemoMode } from '#/data/hooks/useDemoMode.ts';
import { useSchoolYearRollover } from '#/data/hooks/useSchoolYearRollover.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';
import { useNow } from '#/shell/hooks/useNow.ts';

const PUT_OFF_KEY = 'pultino:new_year_put_off';
const AFTERNOON_HOUR = 13;

/** Whether the pupil has opened the wizard for the next school year in the settings. */
export const useOwnYearWizard = create(() => ({ isOpen: false }));

/**
 * Opens the wizard when a school year has begun that the planner does not have yet. Offline, the
 * wizard cannot be finished: it does not open, and the pupil can cancel an open one. In the
 * morning, the timetable may still be unknown, so the wizard can be postponed to the afternoon.
 */
export function useRequiredYearWizard() {
  useContinuedYear();
  const isDemo = useIsDemoMode();
  const hasOwn = useOwnYearWizard(({ isOpen }) => isOpen);
  const { isPutOff, putOff } = usePutOffToAfternoon();
  const isDue = useSchoolYearRollover() !== null && !isDemo && !hasOwn && !isPutOff;
  const isOnline = useIsOnline();
  const [wasOpen, setWasOpen] = useState(false);
  const open = isDue && (isOnline || wasOpen);
  if (open !== wasOpen) setWasOpen(open);
  return { open, required: isOnline, onClose: () => setWasOpen(false), onPutOff: putOff };
}

/**
 * The wizard moves the open tasks to the new year, unless the backend's response is lost. Then the
 * year arrives with a later sync, and the tasks are moved here.
 */
function useContinuedYear() {
  const years = useAppStore((state) => state.schoolYears);
  const continueLastYear = useAppStore((state) => state.continueLastYear);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the new year may have arrived
  useEffect(() => {
    continueLastYear().catch((error) => console.warn('continueLastYear error:', error));
  }, [years, continueLastYear]);
}

function usePutOffToAfternoon() {
  const now = useNow();
  const today = isoLocal(now);
  const isMorning = now.getHours() < AFTERNOON_HOUR;
  const [day, setDay] = useState(() => readStored(PUT_OFF_KEY));

  function putOff() {
    writeStored(PUT_OFF_KEY, today);
    setDay(today);
  }
  return { isPutOff: isMorning && day === today, putOff: isMorning ? putOff : undefined };
}
