import { useEffect } from 'react';
import { useAppStore } from '#/data/store/store.ts';

/** Sends a profile picture that was chosen without a connection, so that friends see it, too. */
export function useUnsentPicture(): void {
  const userId = useAppStore((state) => state.authUser?.id);
  // An uploaded picture is an address.
  const isOnlyHere = useAppStore((state) => state.settings?.avatarUrl?.startsWith('data:'));

  useEffect(() => {
    if (!userId || !isOnlyHere) return;
    const send = () =>
      sendPicture(userId).catch((error) => console.warn('sendUnsentPicture error:', error));
    void send();
    addEventListener('online', send);
    return () => removeEventListener('online', send);
  }, [userId, isOnlyHere]);
}

async function sendPicture(userId: string): Promise<void> {
  const { settings, setSettings, loadFriends } = useAppStore.getState();
  const { sendUnsentPicture } = await import('./profilePhotoService.ts');
  const avatarUrl = await sendUnsentPicture(userId, settings?.avatarUrl ?? '');
  if (!avatarUrl) return;
  await setSettings({ avatarUrl });
  await loadFriends();
}
