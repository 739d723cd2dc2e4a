import { useEffect, useMemo } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { isLookingBack } from '#/data/years/runningSchool.ts';
import { buildProfileLook, saveProfileLook } from './profileLook.ts';

const QUIET_MS = 3000;

/** Keeps the look that friends see on the pupil's profile up to date. */
export function useProfileLookSync(): void {
  // Waits for the profile, which a new account gets only after the first sync.
  const userId = useAppStore((state) => state.myProfile && state.authUser?.id);
  const settings = useAppStore((state) => state.settings);
  const subjects = useAppStore((state) => state.subjects);
  const isResting = useAppStore(isLookingBack);

  // As text, so that a change of other settings does not restart the wait.
  const look = useMemo(
    () => (settings?.onboarded ? JSON.stringify(buildProfileLook(settings, subjects)) : null),
    [settings, subjects],
  );

  useEffect(() => {
    if (!userId || !look || isResting) return;
    const timer = setTimeout(() => void saveProfileLook(userId, JSON.parse(look)), QUIET_MS);
    return () => clearTimeout(timer);
  }, [userId, look, isResting]);
}
