import { useEffect } from 'react';
import { isIos } from '#/data/device/platform.ts';
import { useAppStore } from '#/data/store/store.ts';
import { isLookingBack } from '#/data/years/runningSchool.ts';

/**
 * Synchronises Apple's reminders while the pupil has this switched on and the present school year
 * is shown. Only iOS loads the code.
 */
export function useAppleRemindersSync(): void {
  const isOn = useAppStore(
    (state) => state.loaded && state.settings?.appleRemindersSync && !isLookingBack(state),
  );
  useEffect(() => {
    if (!isOn || !isIos()) return;
    const following = import('./followReminders.ts')
      .then(({ followReminders }) => followReminders(useAppStore))
      .catch((error) => void console.warn('followReminders error:', error));
    return () => void following.then((stop) => stop?.());
  }, [isOn]);
}
