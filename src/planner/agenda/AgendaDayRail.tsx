import './agenda.css';
import { type KeyboardEvent, type PointerEvent, type RefObject, useRef } from 'react';
import { now } from '#/data/base/clock.ts';
import { WEEKDAY_SHORT } from '#/data/base/dates.ts';
import { haptics } from '#/shell/touch/haptics.ts';
import { longDayText } from '../days/sheetContents.ts';
import { type DayRailHaptic, dayRailHapticKind, tickMagnification } from './dayRail.ts';
import { useFeedScroll } from './useFeedScroll.ts';

/** After the haptic signal for today, no other follows for this long, so that it stands out. */
const QUIET_MS = 120;
/** The room for the slider's thumb, which is drawn left of the finger. */
const LEFT_MARGIN_PX = 62;
/** The ticks extend this far beyond the finger. */
const REACH_PX = 45;

const HAPTICS: Record<DayRailHaptic, () => void> = {
  today: () => haptics.heavy(),
  grab: () => haptics.light(),
  week: () => haptics.medium(),
  day: () => haptics.selection(),
};

interface AgendaDayRailProps {
  /** The days of the feed, in its order. */
  dates: number[];
  today: number;
  feedRef: RefObject<HTMLElement | null>;
}

/** A slider at the edge of the feed, with one tick for each day, to scroll quickly to a day. */
export function AgendaDayRail({ dates, today, feedRef }: AgendaDayRailProps) {
  const { active, jumpTo } = useFeedScroll(feedRef, dates.length);
  const scrubbing = useScrubbing(dates, today, jumpTo);
  const date = new Date(dates[active]);

  function step(event: KeyboardEvent) {
    const by = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (!by) return;
    event.preventDefault();
    jumpTo(active + by);
  }

  return (
    <div
      className="day-rail"
      role="slider"
      tabIndex={0}
      aria-label="Zu einem Tag springen"
      aria-orientation="vertical"
      aria-valuemin={0}
      aria-valuemax={dates.length - 1}
      aria-valuenow={active}
      aria-valuetext={longDayText(dates[active])}
      data-no-swipe-nav=""
      onKeyDown={step}
      {...scrubbing}
    >
      {dates.map((day) => (
        <i
          key={day}
          data-monday={new Date(day).getDay() === 1 || undefined}
          data-today={day === today || undefined}
        />
      ))}
      <span className="day-rail-thumb" style={{ '--at': (active + 0.5) / dates.length }}>
        <small>{dates[active] === today ? 'Heute' : WEEKDAY_SHORT[date.getDay()]}</small>
        <b>{date.getDate()}</b>
      </span>
    </div>
  );
}

function useScrubbing(dates: number[], today: number, jumpTo: (index: number) => void) {
  /** The index of the day under the finger; null while no finger is down. */
  const slot = useRef<number | null>(null);
  const quietUntil = useRef(0);

  function play(kind: DayRailHaptic) {
    if (kind === 'today') quietUntil.current = now() + QUIET_MS;
    else if (now() < quietUntil.current) return;
    HAPTICS[kind]();
  }

  function move(event: PointerEvent<HTMLElement>) {
    if (slot.current === null) return;
    const next = Math.min(Math.floor(drawLens(event, dates.length)), dates.length - 1);
    if (next === slot.current) return;
    play(dayRailHapticKind(dates, today, slot.current, next));
    slot.current = next;
    jumpTo(next);
  }

  function end({ currentTarget }: PointerEvent<HTMLElement>) {
    if (slot.current === null) return;
    slot.current = null;
    delete currentTarget.dataset.scrubbing;
    play('grab');
  }

  function start(event: PointerEvent<HTMLElement>) {
    event.currentTarget.setPointerCapture(event.pointerId);
    event.currentTarget.dataset.scrubbing = '';
    slot.current = -1;
    move(event);
  }

  return { onPointerDown: start, onPointerMove: move, onPointerUp: end, onLostPointerCapture: end };
}

/** Magnifies the ticks near the finger. Returns the finger's position, in slots from the top. */
function drawLens(event: PointerEvent<HTMLElement>, slots: number): number {
  const rail = event.currentTarget;
  const { top, right, height } = rail.getBoundingClientRect();
  const y = Math.min(Math.max(event.clientY - top, 0), height);
  const fromRight = Math.max(0, right - Math.max(event.clientX, LEFT_MARGIN_PX + REACH_PX));
  const fingerSlot = (y / height) * slots;

  rail.style.setProperty('--finger-y', `${y}px`);
  rail.style.setProperty('--reach', `${fromRight + REACH_PX}px`);
  for (const [index, tick] of rail.querySelectorAll('i').entries()) {
    tick.style.setProperty('--lens', tickMagnification(index, fingerSlot).toFixed(3));
  }
  return fingerSlot;
}
