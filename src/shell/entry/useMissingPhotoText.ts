import { useIsOnline } from '../hooks/useIsOnline.ts';

/** Says why a photo is not shown. The account stores it, so it is not lost without a network. */
export function useMissingPhotoText(): string {
  return useIsOnline() ? 'Foto nicht verfügbar' : 'Das Foto siehst du nur mit Internet';
}
