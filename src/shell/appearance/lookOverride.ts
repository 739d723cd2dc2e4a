import { createNotifier } from '#/data/base/createNotifier.ts';
import type { ProfileLook } from './profileLook.ts';

let override: ProfileLook | null = null;
const notifier = createNotifier();
export const subscribeToLookOverride = notifier.subscribe;

/** The look that the whole app shows in place of the pupil's own, such as an open profile's. */
export function getLookOverride(): ProfileLook | null {
  return override;
}

/** Changes the wallpaper at once; colours and pattern change with the next `applyAppearance`. */
export function setLookOverride(look: ProfileLook | null): void {
  override = look;
  notifier.notify();
}
