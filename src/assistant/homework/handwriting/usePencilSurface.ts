import { type RefObject, useEffect, useEffectEvent } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import type { PaperRect } from '../recognition/localOcrPlugin.ts';
import { MIN_PAPER_WIDTH } from './InkPad.ts';
import {
  BEGIN_FAILED,
  beginPencilSurface,
  movePencilSurface,
  removePencilSurface,
} from './pencilSurfaceService.ts';

const HIDDEN: PaperRect = { x: 0, y: 0, width: 0, height: 0 };
/**
 * Events that can move the paper. "transitionend", because the dialog around the paper slides in.
 */
const MOVING_EVENTS = ['resize', 'orientationchange', 'scroll', 'transitionend'];

export interface PencilSurfaceOptions {
  isActive: boolean;
  /** While the next step or a question is shown: the native surface would lie in front of it. */
  isHidden: boolean;
  onError: (message: string) => void;
}

/** Keeps the native pencil surface over the paper, and hides it while a dialog covers the paper. */
export function usePencilSurface(
  paper: RefObject<HTMLElement | null>,
  { isActive, isHidden, onError }: PencilSurfaceOptions,
): void {
  const fail = useEffectEvent((cause: unknown) => onError(backendFailureText(cause, BEGIN_FAILED)));

  useEffect(() => {
    if (!isActive) return;
    const frame = requestAnimationFrame(() =>
      beginPencilSurface(rectOf(paper.current)).catch(fail),
    );
    return () => {
      cancelAnimationFrame(frame);
      void removePencilSurface();
    };
  }, [paper, isActive]);

  useEffect(() => {
    if (!isActive) return;
    if (isHidden) return void movePencilSurface(HIDDEN);
    if (paper.current) return follow(paper.current);
  }, [paper, isActive, isHidden]);
}

function follow(paper: HTMLElement): () => void {
  function move() {
    const layers = [...document.querySelectorAll('.dialog-layer:not([inert])')];
    const isCovered = layers.length > 0 && !layers.at(-1)?.contains(paper);
    const rect = rectOf(paper);
    if (isCovered) void movePencilSurface(HIDDEN);
    else if (rect.width >= MIN_PAPER_WIDTH) void movePencilSurface(rect);
  }

  const listening = new AbortController();
  for (const name of MOVING_EVENTS) {
    window.addEventListener(name, move, { capture: true, signal: listening.signal });
  }
  // Also calls `move` once at the start, in the next frame.
  const observer = new ResizeObserver(move);
  observer.observe(paper);
  const dialogs = new MutationObserver(move);
  dialogs.observe(document.body, { childList: true });
  return () => {
    listening.abort();
    observer.disconnect();
    dialogs.disconnect();
  };
}

function rectOf(paper: HTMLElement | null): PaperRect {
  const { x, y, width, height } = paper?.getBoundingClientRect() ?? HIDDEN;
  return { x, y, width, height };
}
