const SWIPE_DISTANCE_PX = 110;
const FLICK_PX_PER_SECOND = 600;

/** The speed of a drag is measured over this time before its release. */
const SPEED_WINDOW_MS = 100;

export interface DragPoint {
  x: number;
  timeMs: number;
}

/** The rating of a drag from its first point to its release; null when the card springs back. */
export function swipeOutcome(path: DragPoint[]): 'correct' | 'wrong' | null {
  const end = path[path.length - 1];
  const recent = path.find(({ timeMs }) => end.timeMs - timeMs <= SPEED_WINDOW_MS) ?? end;
  const offset = end.x - path[0].x;
  const speed = ((end.x - recent.x) / Math.max(1, end.timeMs - recent.timeMs)) * 1000;
  if (offset > SWIPE_DISTANCE_PX || speed > FLICK_PX_PER_SECOND) return 'correct';
  if (offset < -SWIPE_DISTANCE_PX || speed < -FLICK_PX_PER_SECOND) return 'wrong';
  return null;
}
