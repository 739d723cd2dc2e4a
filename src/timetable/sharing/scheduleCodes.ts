import { DAY_MS, HOUR_MS } from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import { FRIEND_CODE_ALPHABET } from '#/data/social/friendCodes.ts';

const SCHEDULE_CODE_ALPHABET = FRIEND_CODE_ALPHABET;
export const SCHEDULE_CODE_LENGTH = 4;
/** How long a code is valid after it was created or refreshed. */
export const SCHEDULE_SHARE_DAYS = 7;

export function generateScheduleCode(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(SCHEDULE_CODE_LENGTH));
  return Array.from(bytes, (byte) => SCHEDULE_CODE_ALPHABET[byte % 32]).join('');
}

/** Cleans up a typed code. Keeps 0, 1, I and O, which no code contains, so that the typo shows. */
export function normalizeCode(text: string): string {
  return text
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .slice(0, SCHEDULE_CODE_LENGTH);
}

/** In the dative, for "Läuft in 3 Tagen ab". */
export function remainingTimeText(expiresAt: number, time: number): string {
  const remainingMs = expiresAt - time;
  if (remainingMs <= 0) return 'abgelaufen';
  if (remainingMs >= DAY_MS) return countOf(Math.floor(remainingMs / DAY_MS), 'Tag', 'Tagen');
  if (remainingMs < HOUR_MS) return 'weniger als 1 Stunde';
  return countOf(Math.floor(remainingMs / HOUR_MS), 'Stunde', 'Stunden');
}
