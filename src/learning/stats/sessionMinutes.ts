const STEP_MINUTES = 5;

/** Whole minutes from 1 to the recorded ones: a session can only be shortened. */
export function clampMinutes(minutes: number, recorded: number): number {
  return minutes >= 1 ? Math.min(recorded, Math.round(minutes)) : 1;
}

/** The field's text after a keystroke; it may be empty or 0 until the field loses the focus. */
export function typedMinutes(text: string, recorded: number): string {
  if (Number(text) > recorded) return String(recorded);
  return Number(text) < 0 ? '0' : text;
}

/** The next lower multiple of 5; null when that is 0. */
export function fewerMinutes(minutes: number): number | null {
  const target = Math.max(1, Math.floor((minutes - 1) / STEP_MINUTES)) * STEP_MINUTES;
  return target < minutes ? target : null;
}

/** The next higher multiple of 5; null when that is more than was recorded. */
export function moreMinutes(minutes: number, recorded: number): number | null {
  const target = Math.ceil((minutes + 1) / STEP_MINUTES) * STEP_MINUTES;
  return target <= recorded ? target : null;
}
