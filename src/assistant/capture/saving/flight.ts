import type { FlyTarget } from './captureRecords.ts';

export const PILL_COLLAPSE_MS = 260;
export const FLIGHT_MS = 620;
export const FLIGHT_TOTAL_MS = FLIGHT_MS + 140;

const CATCH_MS = 500;
const START_INSET_PX = 60;

/** Coordinates are those of the viewport. */
interface Point {
  x: number;
  y: number;
}

/** A chip of the capture bar's text line, as it was when the pupil saved. */
interface ChipCopy {
  center: Point;
  label: string;
  color?: string;
  muted: boolean;
}

/** A saved entry on its way from the capture bar to the part of the page that shows it. */
export interface FlightRecord {
  id: number;
  label: string;
  color?: string;
  pills: ChipCopy[];
  from: Point;
  to: Point;
}

/** Where a saved entry flies to. For a hidden part of the home page, that is the page's tab. */
export function findFlyTarget(name: FlyTarget): Element | null {
  const target = document.querySelector(`[data-fly-target="${name}"]`);
  const isHidden = target?.getClientRects().length === 0;
  return isHidden ? document.querySelector('[data-fly-target="heute"]') : target;
}

export function measureFlight(
  bar: Element,
  target: Element,
): Pick<FlightRecord, 'pills' | 'from' | 'to'> {
  const line = bar.querySelector('.capture-line') ?? bar;
  const { left, right } = line.getBoundingClientRect();
  const pills = [...line.querySelectorAll<HTMLElement>('.search-chip')]
    .map((chip) => ({
      center: centerOf(chip),
      label: chip.textContent,
      color: chip.dataset.color,
      muted: 'muted' in chip.dataset,
    }))
    // Copies of chips that are scrolled out of the line would appear beside the bar.
    .filter(({ center }) => left <= center.x && center.x <= right);
  const from = { x: bar.getBoundingClientRect().left + START_INSET_PX, y: centerOf(bar).y };
  return { pills, from, to: centerOf(target) };
}

export function collapseMs({ pills }: Pick<FlightRecord, 'pills'>): number {
  return pills.length > 0 ? PILL_COLLAPSE_MS : 0;
}

export function showCatch(target: Element): void {
  target.classList.add('hx-catch');
  setTimeout(() => target.classList.remove('hx-catch'), CATCH_MS);
}

function centerOf(element: Element): Point {
  const { left, top, width, height } = element.getBoundingClientRect();
  return { x: left + width / 2, y: top + height / 2 };
}
