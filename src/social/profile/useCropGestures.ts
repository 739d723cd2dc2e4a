import { type PointerEvent, type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { type AvatarCrop, moveCrop, type PictureSize, zoomCrop } from './avatarCrop.ts';

const WHEEL_STEP = 1.08;

interface Point {
  x: number;
  y: number;
}

/** The positions of fingers and picture when a finger last touched or left the screen. */
interface Grip {
  points: Point[];
  crop: AvatarCrop;
}

/** One finger moves the picture; two fingers or the wheel zoom. Returns handlers for the area. */
export function useCropGestures(
  area: RefObject<HTMLElement | null>,
  picture: PictureSize | null,
  crop: AvatarCrop,
  onCrop: (crop: AvatarCrop) => void,
) {
  const fingers = useRef(new Map<number, Point>());
  const grip = useRef<Grip>({ points: [], crop });

  const zoomByWheel = useEffectEvent((event: WheelEvent) => {
    event.preventDefault();
    const factor = event.deltaY < 0 ? WHEEL_STEP : 1 / WHEEL_STEP;
    if (picture) onCrop(zoomCrop(crop, crop.zoom * factor, picture));
  });
  useEffect(() => {
    // React adds its wheel listeners as passive ones, which cannot keep the page from scrolling.
    const element = area.current;
    const onWheel = (event: WheelEvent) => zoomByWheel(event);
    element?.addEventListener('wheel', onWheel, { passive: false });
    return () => element?.removeEventListener('wheel', onWheel);
  }, [area]);

  function takeGrip() {
    grip.current = { points: [...fingers.current.values()], crop };
  }

  function onPointerDown(event: PointerEvent<HTMLElement>) {
    event.currentTarget.setPointerCapture(event.pointerId);
    fingers.current.set(event.pointerId, { x: event.clientX, y: event.clientY });
    takeGrip();
  }

  function onPointerMove(event: PointerEvent) {
    if (!picture || !fingers.current.has(event.pointerId)) return;
    fingers.current.set(event.pointerId, { x: event.clientX, y: event.clientY });
    const [finger, second] = fingers.current.values();
    const { points, crop: start } = grip.current;
    if (second) {
      const growth = distance(finger, second) / distance(points[0], points[1]);
      return onCrop(zoomCrop(start, start.zoom * growth, picture));
    }
    const x = start.x + finger.x - points[0].x;
    onCrop(moveCrop(start, x, start.y + finger.y - points[0].y, picture));
  }

  function onPointerEnd(event: PointerEvent) {
    fingers.current.delete(event.pointerId);
    takeGrip();
  }

  return { onPointerDown, onPointerMove, onPointerUp: onPointerEnd, onPointerCancel: onPointerEnd };
}

/** At least 1, because other distances are divided by it. */
function distance(a: Point, b: Point): number {
  return Math.max(1, Math.hypot(a.x - b.x, a.y - b.y));
}
