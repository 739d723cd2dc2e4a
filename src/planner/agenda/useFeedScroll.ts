import { type RefObject, useEffect, useRef, useState } from 'react';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';
import { easedPosition } from './dayRail.ts';

/** A day is reached when its top is at most this far below the top of the feed. */
const REACHED_PX = 32;

export function daySections(feed: HTMLElement): HTMLElement[] {
  return [...feed.querySelectorAll<HTMLElement>('[data-daydrop]')];
}

/** Returns the index of the day at the top of the feed, and a function to scroll to another day. */
export function useFeedScroll(feedRef: RefObject<HTMLElement | null>, dayCount: number) {
  const [active, setActive] = useState(0);
  const glide = useRef({ target: Number.NaN, frame: 0 });

  useEffect(() => {
    const feed = feedRef.current;
    const state = glide.current;
    if (!feed || dayCount === 0) return;

    const follow = () => {
      // After a jump, the chosen day stays active until the pupil scrolls. The last days never
      // reach the top, so the scroll position would make an earlier day active.
      if (state.frame || Math.abs(feed.scrollTop - state.target) < 1) return;
      state.target = Number.NaN;
      const line = feed.scrollTop + REACHED_PX;
      setActive(
        Math.max(
          0,
          daySections(feed).findLastIndex(({ offsetTop }) => offsetTop <= line),
        ),
      );
    };
    follow();
    feed.addEventListener('scroll', follow, { passive: true });

    return () => {
      feed.removeEventListener('scroll', follow);
      cancelAnimationFrame(state.frame);
      state.frame = 0;
    };
  }, [feedRef, dayCount]);

  function jumpTo(index: number) {
    const feed = feedRef.current;
    const section = feed && daySections(feed)[index];
    if (!feed || !section) return;

    setActive(index);
    glide.current.target = Math.min(section.offsetTop, feed.scrollHeight - feed.clientHeight);
    if (isMotionReduced()) feed.scrollTop = glide.current.target;
    else if (!glide.current.frame) startGlide(feed, glide.current);
  }

  return { active: Math.min(active, dayCount - 1), jumpTo };
}

/** Runs until the feed has arrived; the target may change on the way. */
function startGlide(feed: HTMLElement, glide: { target: number; frame: number }): void {
  // Stored separately, because `scrollTop` is rounded.
  let position = feed.scrollTop;
  let last: number | undefined;

  function step(time: number) {
    position = easedPosition(position, glide.target, time - (last ?? time));
    last = time;
    feed.scrollTop = position;
    glide.frame = position === glide.target ? 0 : requestAnimationFrame(step);
  }
  glide.frame = requestAnimationFrame(step);
}
