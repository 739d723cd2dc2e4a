import type { AppSettings } from '#/data/model/settings.ts';

/**
 * The settings that the random tests in this folder change, and that must be the same on all
 * devices in the end. The times of the changes may differ, so they are left out.
 */
export function sharedSettings(settings: AppSettings | undefined): object {
  const { customHue, gradingConfig, weekRotation } = settings ?? {};
  return { customHue, gradingConfig, weekRotation: weekRotation ?? null };
}
