const DRAG_START_PX = 4;

/**
 * Moves a row of a list with the pointer that went down on its handle. The other rows make room;
 * `onMove` gets the row's old and new place when it is released. The handle needs the style
 * `touch-action: none`, or the page scrolls instead.
 */
export function dragRow(
  start: PointerEvent,
  row: HTMLElement,
  onMove: (from: number, to: number) => void,
): void {
  const rows = [...(row.parentElement?.children ?? [])] as HTMLElement[];
  const from = rows.indexOf(row);
  const boxes = rows.map((other) => other.getBoundingClientRect());
  if (start.button !== 0 || !start.isPrimary || rows.length < 2) return;
  // Rows may differ in height, but the gaps between them are alike.
  const room = boxes[from].height + boxes[1].top - boxes[0].bottom;
  const listTop = () => row.parentElement?.getBoundingClientRect().top ?? 0;
  const startTop = listTop();
  const listening = new AbortController();
  const { signal } = listening;
  let to = from;

  function move(event: PointerEvent) {
    if (event.pointerId !== start.pointerId) return;
    // The wheel may have moved the list under the pointer.
    const scrolled = listTop() - startTop;
    const distance = event.clientY - start.clientY - scrolled;
    if (to === from && Math.abs(distance) < DRAG_START_PX) return;
    row.dataset.dragged = '';
    row.style.translate = `0 ${distance}px`;
    to = placeAt(boxes, from, distance);
    rows.forEach((other, index) => {
      if (index !== from) other.style.translate = `0 ${roomFor(index, from, to) * room}px`;
    });
  }

  function release(event: PointerEvent) {
    if (event.pointerId !== start.pointerId) return;
    listening.abort();
    delete row.dataset.dragged;
    for (const other of rows) other.style.translate = '';
    if (event.type === 'pointerup' && to !== from) onMove(from, to);
  }

  window.addEventListener('pointermove', move, { signal });
  window.addEventListener('pointerup', release, { signal });
  window.addEventListener('pointercancel', release, { signal });
}

/** The list with one item at another place. */
export function moveItem<Item>(items: Item[], from: number, to: number): Item[] {
  return items.toSpliced(from, 1).toSpliced(to, 0, items[from]);
}

/** The place of a row after a move by `distance`: it passes each row whose middle it covers. */
function placeAt(boxes: DOMRect[], from: number, distance: number): number {
  const top = boxes[from].top + distance;
  const bottom = boxes[from].bottom + distance;
  const middles = boxes.map((box) => box.top + box.height / 2);
  const passedBelow = middles.slice(from + 1).filter((middle) => middle < bottom);
  const passedAbove = middles.slice(0, from).filter((middle) => middle > top);
  return from + passedBelow.length - passedAbove.length;
}

/** -1 for a row that moves up by one place, 1 for one that moves down. */
function roomFor(index: number, from: number, to: number): number {
  if (from < index && index <= to) return -1;
  return to <= index && index < from ? 1 : 0;
}
