import { useAppStore } from '#/data/store/store.ts';

/** What became of the account's copy: there is none, it followed, or it is as it was. */
export type CloudOutcome = 'none' | 'replaced' | 'kept';

/**
 * Replaces records of this device and then those of the account. Records that other devices sent
 * meanwhile are fetched before, lest they be deleted with the rest.
 */
export function useReplaceData() {
  const pullFromCloud = useAppStore((state) => state.pullFromCloud);
  const replaceCloud = useAppStore((state) => state.replaceCloud);
  const load = useAppStore((state) => state.load);

  return async (replace: () => Promise<void>, onUpload?: () => void): Promise<CloudOutcome> => {
    const isSignedIn = useAppStore.getState().authUser !== null;
    if (isSignedIn) await pullFromCloud();
    const isInStep = useAppStore.getState().syncStatus !== 'error';
    await replace();
    await load();
    if (!isSignedIn) return 'none';
    onUpload?.();
    return isInStep && (await replaceCloud()) ? 'replaced' : 'kept';
  };
}
