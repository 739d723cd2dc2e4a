import { type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import { countOf } from '#/data/base/german.ts';
import { gradeColor, pointsToGradeMark } from '#/data/subjects/gradeDisplay.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { dragWithMouse } from '#/shell/kit/dragWithMouse.ts';
import { tickSliderHaptic } from '#/shell/touch/haptics.ts';
import { PENDING_COLOR } from './gradeForm.ts';

/** The width of one tick; must equal `--step` in the stylesheet. */
const POINTS_SLIDER_STEP_PX = 40;

/** Where the tape shows "?", for a grade that is still to come: one place left of 0 points. */
const PENDING_PLACE = -1;

const { min, max, valueOptions } = gradeScale('oberstufe');

interface PointsSliderProps {
  /** 0 to 15; keeps its last value while pending. */
  value: number;
  onChange: (value: number) => void;
  /** The fewest points that pass; their tick is thicker. */
  passPoints: number;
  pending: boolean;
  /** Without it the tape has no "?". */
  onPendingChange?: (pending: boolean) => void;
  startsFocused?: boolean;
}

/** Shows the points on a tape that scrolls under a lens. */
export function PointsSlider(props: PointsSliderProps) {
  const { value, onChange, passPoints, pending, onPendingChange, startsFocused } = props;
  const tape = useRef<HTMLDivElement>(null);
  const slider = useRef<HTMLDivElement>(null);
  const lastTick = useRef(0);
  const place = pending ? PENDING_PLACE : value;
  const ticks = onPendingChange ? [PENDING_PLACE, ...valueOptions] : valueOptions;
  const [first] = ticks;
  /** The place to which the tape was last scrolled. */
  const tapePlace = useRef<number | null>(null);

  useLayoutEffect(() => {
    // When the value comes from scrolling, setting the position would stop the tape's momentum.
    if (!tape.current || place === tapePlace.current) return;
    tapePlace.current = place;
    tape.current.scrollLeft = (place - first) * POINTS_SLIDER_STEP_PX;
  }, [place, first]);

  function pick(next: number) {
    if (next === place) return;
    if (next === PENDING_PLACE || pending) onPendingChange?.(next === PENDING_PLACE);
    if (next !== PENDING_PLACE) onChange(next);
    tickSliderHaptic(next, min, max, lastTick);
  }

  function pickScrolled(scrollLeft: number) {
    const steps = Math.round(scrollLeft / POINTS_SLIDER_STEP_PX);
    // Phones let the tape scroll beyond its ends.
    tapePlace.current = Math.min(max, Math.max(first, steps + first));
    pick(tapePlace.current);
  }

  function pressKey(event: KeyboardEvent) {
    const next = placeAfterKey(event.key, place);
    if (next === null) return;
    event.preventDefault();
    pick(Math.max(first, next));
  }

  return (
    <div
      className="points-slider tone"
      style={{ '--tone': pending ? PENDING_COLOR : gradeColor(value, 'oberstufe') }}
    >
      <div
        ref={tape}
        className="points-tape"
        data-swipe-row=""
        onScroll={(event) => pickScrolled(event.currentTarget.scrollLeft)}
        onPointerDown={(event) =>
          dragWithMouse(event.nativeEvent, event.currentTarget, POINTS_SLIDER_STEP_PX)
        }
        // Otherwise the tick below the pointer would have the focus, and the keys would not work.
        onPointerUp={() => slider.current?.focus({ preventScroll: true })}
      >
        {ticks.map((tick) => (
          <PointsTick
            key={tick}
            tick={tick}
            place={place}
            isLimit={tick === passPoints}
            onPick={pick}
          />
        ))}
      </div>
      <div
        ref={slider}
        className="points-lens"
        role="slider"
        tabIndex={0}
        data-autofocus={startsFocused ? '' : undefined}
        data-enter-saves=""
        aria-label="Punkte"
        aria-valuemin={min}
        aria-valuemax={max}
        aria-valuenow={pending ? undefined : value}
        aria-valuetext={
          pending
            ? 'Note steht noch aus'
            : `${countOf(value, 'Punkt', 'Punkte')}, Note ${pointsToGradeMark(value)}`
        }
        onKeyDown={pressKey}
      >
        {pending ? '?' : value}
      </div>
      <span className="bar h-[4px]">
        <i
          className="transition-[width] duration-(--dur-press) ease-out"
          style={{ '--p': `${pending ? 0 : (100 * (value - min)) / (max - min)}%` }}
        />
      </span>
    </div>
  );
}

interface PointsTickProps {
  tick: number;
  place: number;
  isLimit: boolean;
  onPick: (tick: number) => void;
}

function PointsTick({ tick, place, isLimit, onPick }: PointsTickProps) {
  const isPendingTick = tick === PENDING_PLACE;
  const distance = Math.abs(tick - place);
  const height = Math.max(12, 26 - Math.min(distance, 5) * 3);
  const opacity = place === PENDING_PLACE ? 0.35 : Math.max(0.35, 0.95 - 0.12 * distance);
  return (
    <button
      type="button"
      className="tone"
      style={{ '--tone': isPendingTick ? PENDING_COLOR : gradeColor(tick, 'oberstufe') }}
      tabIndex={-1}
      aria-label={isPendingTick ? 'Note steht noch aus' : countOf(tick, 'Punkt', 'Punkte')}
      onClick={() => onPick(tick)}
    >
      <b className={distance <= 1 ? 'text-strong' : undefined}>
        {distance > 0 && (isPendingTick ? '?' : tick)}
      </b>
      <i className={isLimit ? 'w-[4px]' : undefined} style={{ height, opacity }} />
    </button>
  );
}

/** Null for a key that does not move the tape. */
function placeAfterKey(key: string, place: number): number | null {
  switch (key) {
    case 'ArrowLeft':
    case 'ArrowDown':
      return Math.max(PENDING_PLACE, place - 1);
    case 'ArrowRight':
    case 'ArrowUp':
      return Math.min(max, place + 1);
    case 'Home':
      return PENDING_PLACE;
    case 'End':
      return max;
    default:
      return null;
  }
}
