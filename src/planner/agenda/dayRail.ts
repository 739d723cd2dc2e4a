const DAY_RAIL_EASE_MS = 40;
/** In pixels per millisecond. Keeps the end of a glide from becoming too slow. */
const DAY_RAIL_MIN_SPEED = 2;

export type DayRailHaptic = 'today' | 'grab' | 'week' | 'day';

/** The signal for a move from slot `previous` to `next`; `previous` is -1 on the first touch. */
export function dayRailHapticKind(
  dates: number[],
  today: number,
  previous: number,
  next: number,
): DayRailHaptic {
  const todaySlot = dates.indexOf(today);
  const passesToday =
    previous >= 0 && Math.min(previous, next) < todaySlot && todaySlot < Math.max(previous, next);
  if (next === todaySlot || passesToday) return 'today';
  if (previous < 0) return 'grab';
  return new Date(dates[next]).getDay() === 1 ? 'week' : 'day';
}

export function easedPosition(position: number, target: number, elapsedMs: number): number {
  const distance = Math.abs(target - position);
  const eased = distance * (1 - Math.exp(-elapsedMs / DAY_RAIL_EASE_MS));
  const step = Math.max(eased, elapsedMs * DAY_RAIL_MIN_SPEED);
  return distance - step < 0.5 ? target : position + Math.sign(target - position) * step;
}

/** 1 under the finger, 0 far away. `fingerSlot`: the finger's distance from the top, in slots. */
export function tickMagnification(tick: number, fingerSlot: number): number {
  // Each tick is in the middle of its slot.
  return Math.exp(-((tick - (fingerSlot - 0.5)) ** 2) / 3);
}
