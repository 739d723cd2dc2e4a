import { type RefObject, useLayoutEffect, useRef } from 'react';

/**
 * Keeps the thumb of a track under the selected button. The thumb's styles are set without React,
 * so nothing renders when sizes change.
 */
export function useSlidingThumb<Track extends HTMLElement>() {
  const track = useRef<Track>(null);
  const thumb = useRef<HTMLSpanElement>(null);

  const isLaidOut = useRef(false);

  useLayoutEffect(() => {
    if (isLaidOut.current) placeThumb(track, thumb);
  });

  useLayoutEffect(() => {
    if (!track.current) return;
    // Also places the thumb the first time: measuring earlier would lay out a new page twice.
    const sizes = new ResizeObserver((entries) => {
      // WebKit can report a new page before its layout, with sizes of 0, and once more after it.
      if (entries.every(({ contentRect }) => contentRect.width === 0)) return;
      isLaidOut.current = true;
      placeThumb(track, thumb);
    });
    sizes.observe(track.current);
    for (const button of track.current.querySelectorAll('button')) sizes.observe(button);
    return () => sizes.disconnect();
  }, []);

  return { track, thumb };
}

function placeThumb(track: RefObject<HTMLElement | null>, thumb: RefObject<HTMLElement | null>) {
  const selected = track.current?.querySelector<HTMLElement>('[data-selected]');
  if (!thumb.current) return;
  thumb.current.hidden = !selected?.offsetWidth;
  if (!selected?.offsetWidth) return;

  // The first time, the thumb appears in place instead of sliding in from the left.
  thumb.current.style.transitionProperty = thumb.current.style.width ? '' : 'none';
  // With large text the buttons take several rows, and the thumb is as high as one of them.
  const firstRow = track.current?.querySelector('button')?.offsetTop ?? 0;
  const hasRows = selected.offsetHeight < (track.current?.clientHeight ?? 0) / 2;
  thumb.current.style.translate = `${selected.offsetLeft}px ${selected.offsetTop - firstRow}px`;
  thumb.current.style.width = `${selected.offsetWidth}px`;
  thumb.current.style.height = hasRows ? `${selected.offsetHeight}px` : '';
}
