import { useState } from 'react';
import { create } from 'zustand';
import { useIsDemoMode } from '#/data/hooks/useDemoMode.ts';
import { useSchoolYearRollover } from '#/data/hooks/useSchoolYearRollover.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';

/** Whether the pupil has opened the wizard in the settings. */
export const useOwnYearWizard = create(() => ({ isOpen: false }));

/**
 * Opens the wizard when a school year has begun without a record, unless the pupil has done so.
 * Offline it could not be finished: it does not open then, and one that is open keeps its answers
 * and can be cancelled.
 */
export function useRequiredYearWizard() {
  const isDemo = useIsDemoMode();
  const hasOwn = useOwnYearWizard(({ isOpen }) => isOpen);
  const isDue = useSchoolYearRollover() !== null && !isDemo && !hasOwn;
  const isOnline = useIsOnline();
  const [wasOpen, setWasOpen] = useState(false);
  const open = isDue && (isOnline || wasOpen);
  if (open !== wasOpen) setWasOpen(open);
  return { open, required: isOnline, onClose: () => setWasOpen(false) };
}
