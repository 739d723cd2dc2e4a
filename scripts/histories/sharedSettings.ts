import type { AppSettings } from '#/data/model/settings.ts';

/**
 * The settings that the random steps of a history change, without the times of these changes, which
 * may differ between devices.
 */
export function sharedSettings(settings: AppSettings | undefined): object {
  return { customHue: settings?.customHue, gradingConfig: settings?.gradingConfig };
}
