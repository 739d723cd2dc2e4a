import type { ProfileLook } from './profileLook.ts';

let override: ProfileLook | null = null;
const subscribers = new Set<() => void>();

/** The look that the whole app shows in place of the pupil's own, while a profile is open. */
export function getLookOverride(): ProfileLook | null {
  return override;
}

/** Colours and pattern follow with the next `applyAppearance`. */
export function setLookOverride(look: ProfileLook | null): void {
  override = look;
  for (const notify of subscribers) notify();
}

export function subscribeToLookOverride(notify: () => void): () => void {
  subscribers.add(notify);
  return () => subscribers.delete(notify);
}
