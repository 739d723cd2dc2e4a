import type { AppSettings } from '#/data/model/settings.ts';

/** The settings that histories change. Their times differ from device to device by design. */
export function sharedSettings(settings: AppSettings | undefined): object {
  return { customHue: settings?.customHue, gradingConfig: settings?.gradingConfig };
}
