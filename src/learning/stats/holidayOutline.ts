import { dayKeyToMs, dayStartPlus } from '#/data/base/dates.ts';
import { schoolHolidaysOf } from '#/data/calendar/holidays.ts';
import type { Holiday } from '#/data/model/records.ts';
import type { HeatmapCell } from '#/data/study/heatmap.ts';

/** A corner of a cell: x is the number of weeks, y the number of days since Monday. */
type Point = [x: number, y: number];
type Edge = { from: Point; to: Point };

const CORNER_RADIUS = 0.22;

/** By weekday from Sunday: the days added to a holiday's start or end to include the weekend. */
const DAYS_BEFORE = [-1, -2, 0, 0, 0, 0, 0];
const DAYS_AFTER = [0, 0, 0, 0, 0, 2, 1];

/** One SVG path for each of the school holidays that touches the cells. */
export function holidayOutlines(cells: HeatmapCell[], holidays: Holiday[]): string[] {
  const paths = schoolHolidaysOf(holidays).map((holiday) => {
    const { start, end } = widenHolidayToWeekends(holiday);
    const indices = cells.flatMap(({ dayStart }, index) =>
      dayStart >= start && dayStart <= end ? [index] : [],
    );
    return holidayOutlinePath(new Set(indices));
  });
  return [...new Set(paths)].filter(Boolean);
}

/** Local midnights of the first and the last free day. */
function widenHolidayToWeekends({ startDate, endDate }: Holiday) {
  const [start, end] = [dayKeyToMs(startDate), dayKeyToMs(endDate)];
  return {
    start: dayStartPlus(start, DAYS_BEFORE[new Date(start).getDay()]),
    end: dayStartPlus(end, DAYS_AFTER[new Date(end).getDay()]),
  };
}

export function holidayOutlinePath(indices: Set<number>): string {
  const edges = [...indices].flatMap((index) => openEdges(index, indices));
  const loops: string[] = [];
  while (edges.length > 0) loops.push(roundedLoop(takeLoop(edges)));
  return loops.join(' ');
}

/** The sides of a cell that are not shared with another cell of `indices`, clockwise. */
function openEdges(index: number, indices: Set<number>): Edge[] {
  const [x, y] = [Math.floor(index / 7), index % 7];
  const edges: Edge[] = [];
  if (y === 0 || !indices.has(index - 1)) edges.push({ from: [x, y], to: [x + 1, y] });
  if (!indices.has(index + 7)) edges.push({ from: [x + 1, y], to: [x + 1, y + 1] });
  if (y === 6 || !indices.has(index + 1)) edges.push({ from: [x + 1, y + 1], to: [x, y + 1] });
  if (!indices.has(index - 7)) edges.push({ from: [x, y + 1], to: [x, y] });
  return edges;
}

/** Removes the edges of one closed outline from `edges` and returns its points. */
function takeLoop(edges: Edge[]): Point[] {
  const loop = edges.splice(0, 1);
  while (true) {
    const last = loop[loop.length - 1];
    const onward = edges.filter(({ from }) => String(from) === String(last.to));
    if (onward.length === 0 || String(last.to) === String(loop[0].from)) break;
    // Where two cells touch at a corner, turning right stays with the same cell.
    const next = onward.find(({ to }) => turn(last.from, last.to, to) > 0) ?? onward[0];
    loop.push(...edges.splice(edges.indexOf(next), 1));
  }
  return loop.map(({ from }) => from);
}

function roundedLoop(points: Point[]): string {
  const curves = points.flatMap((point, index) => {
    const before = points[(index || points.length) - 1];
    const after = points[(index + 1) % points.length];
    if (turn(before, point, after) === 0) return [];
    return `${towards(point, before)} Q${point} ${towards(point, after)}`;
  });
  return `M${curves.join(' L')} Z`;
}

/** Positive for a right turn on the screen, 0 for straight on. */
function turn([ax, ay]: Point, [bx, by]: Point, [cx, cy]: Point): number {
  return (bx - ax) * (cy - by) - (by - ay) * (cx - bx);
}

/** The point on the way from the corner to the neighbour at which the rounding ends. */
function towards(corner: Point, neighbour: Point): string {
  return corner
    .map((value, axis) => Number((value + (neighbour[axis] - value) * CORNER_RADIUS).toFixed(2)))
    .join();
}
