import { useVirtualizer } from '@tanstack/react-virtual';
import { type Key, type ReactNode, useLayoutEffect, useRef, useState } from 'react';

/** Up to this many rows, all are rendered. */
const SHORT_LIST_LENGTH = 40;

/** A list that moves by less, such as while it slides into place, is not rendered again. */
const OFFSET_TOLERANCE_PX = 24;

interface WindowedListProps<Item> {
  items: Item[];
  keyOf: (item: Item, index: number) => Key;
  /** An estimate in px; rows are measured once they are shown. */
  rowHeight: number;
  /** In px. */
  gap?: number;
  children: (item: Item, index: number) => ReactNode;
}

/** A list that, when long, renders only its visible rows. It scrolls with the element around it. */
export function WindowedList<Item>(props: WindowedListProps<Item>) {
  const { items, keyOf, gap = 0, children } = props;
  if (items.length > SHORT_LIST_LENGTH) return <LongList {...props} />;
  return (
    <div className="flex flex-col" style={{ gap }}>
      {items.map((item, index) => (
        <div key={keyOf(item, index)}>{children(item, index)}</div>
      ))}
    </div>
  );
}

function LongList<Item>({ items, keyOf, rowHeight, gap = 0, children }: WindowedListProps<Item>) {
  const { list, scroller, offset } = usePlaceInScroller();
  const rows = useVirtualizer({
    count: items.length,
    getScrollElement: () => scroller,
    initialOffset: () => scroller?.scrollTop ?? 0,
    estimateSize: () => rowHeight,
    scrollMargin: offset,
    overscan: 4,
    gap,
  });

  return (
    <div ref={list} className="relative flex-none" style={{ height: rows.getTotalSize() }}>
      {rows.getVirtualItems().map(({ index, start }) => (
        <div
          key={keyOf(items[index], index)}
          ref={rows.measureElement}
          data-index={index}
          className="absolute inset-x-0"
          style={{ top: start - offset }}
        >
          {children(items[index], index)}
        </div>
      ))}
    </div>
  );
}

/** The element that scrolls around the list, and how far down in it the list begins. */
function usePlaceInScroller() {
  const list = useRef<HTMLDivElement>(null);
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const [offset, setOffset] = useState(0);

  useLayoutEffect(() => setScroller(scrollerAround(list.current)), []);

  // After every render, since the content above the list may have grown.
  useLayoutEffect(() => {
    if (!list.current || !scroller) return;
    const distance =
      list.current.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
    const measured = distance + scroller.scrollTop;
    if (Math.abs(measured - offset) > OFFSET_TOLERANCE_PX) setOffset(measured);
  });

  return { list, scroller, offset };
}

function scrollerAround(element: HTMLElement | null): HTMLElement | null {
  const parent = element?.parentElement ?? null;
  if (!parent || /auto|scroll/.test(getComputedStyle(parent).overflowY)) return parent;
  return scrollerAround(parent);
}
