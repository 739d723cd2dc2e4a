import type { AppSettings } from '#/data/model/settings.ts';

/** The settings that histories change, without their times, which may differ between devices. */
export function sharedSettings(settings: AppSettings | undefined): object {
  return { customHue: settings?.customHue, gradingConfig: settings?.gradingConfig };
}
