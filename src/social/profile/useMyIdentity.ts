import { useAppStore } from '#/data/store/store.ts';

export interface MyIdentity {
  name: string;
  avatarUrl?: string;
  school?: string;
  /** Absent until the profile has loaded. */
  friendCode?: string;
}

/** The pupil's name and picture. What the public profile lacks is taken from the settings. */
export function useMyIdentity(): MyIdentity {
  const profile = useAppStore((state) => state.myProfile);
  const settings = useAppStore((state) => state.settings);
  return {
    name: profile?.displayName || settings?.name || 'Ich',
    avatarUrl: profile?.avatarUrl ?? settings?.avatarUrl,
    school: settings?.school,
    friendCode: profile?.friendCode,
  };
}
