import type { AppSettings } from '#/data/model/settings.ts';

/**
 * The settings that these random tests change. The times of the changes are left out, because they
 * may differ between devices.
 */
export function sharedSettings(settings: AppSettings | undefined): object {
  return { customHue: settings?.customHue, gradingConfig: settings?.gradingConfig };
}
