import { now } from '#/data/base/clock.ts';
import { DAY_MS } from '#/data/base/dates.ts';
import { readStored, removeStored, writeStored } from '#/data/device/deviceStorage.ts';

/** The native app is offered this long after the first use in the browser. */
export const PROMO_FIRST_USE_DAYS = 3;
const PROMO_SNOOZE_DAYS = 7;

const FIRST_USE_KEY = 'merkheft:first_use_at';

export type PromoDevice = 'iphone' | 'ipad';

/** Whether the first use was that long ago. The first call on a device counts as the first use. */
export function hasUsedAppForDays(days: number): boolean {
  const firstUseAt = Number(readStored(FIRST_USE_KEY));
  if (firstUseAt > 0) return now() - firstUseAt >= days * DAY_MS;
  writeStored(FIRST_USE_KEY, String(now()));
  return false;
}

export function isPromoPutOff(device: PromoDevice): boolean {
  if (readStored(neverKey(device)) === '1') return true;
  return now() - Number(readStored(putOffKey(device))) < PROMO_SNOOZE_DAYS * DAY_MS;
}

export function putOffPromo(device: PromoDevice): void {
  writeStored(putOffKey(device), String(now()));
}

export function endPromo(device: PromoDevice): void {
  writeStored(neverKey(device), '1');
}

export function resetPromo(device: PromoDevice): void {
  removeStored(putOffKey(device));
  removeStored(neverKey(device));
  if (device === 'ipad') removeStored(FIRST_USE_KEY);
}

function putOffKey(device: PromoDevice): string {
  return `merkheft:${device}_app_banner_dismissed_at`;
}

function neverKey(device: PromoDevice): string {
  return `merkheft:${device}_app_banner_never`;
}
