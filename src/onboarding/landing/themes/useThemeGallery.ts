import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import {
  glowIntensity,
  HEADER_PX,
  sectionProgress,
  stageStyle,
  stepAt,
} from '../scrolling/scrollProgress.ts';
import { useSectionScroll } from '../scrolling/useSectionScroll.ts';
import { LANDING_THEMES } from './landingThemes.ts';

const COUNT = LANDING_THEMES.length;
/** How long a theme chosen by hand is shown before the scroll position decides again. */
const HOLD_MS = 2800;
const LEAST_GLOW = 0.002;

/**
 * Styles that change with every frame are written to the elements `stage` and `glow` directly,
 * without a render.
 */
export function useThemeGallery() {
  const section = useRef<HTMLElement>(null);
  const stage = useRef<HTMLDivElement>(null);
  const glow = useRef<HTMLDivElement>(null);
  const [scrolledIndex, setScrolledIndex] = useState(0);
  const [chosenIndex, setChosenIndex] = useState<number | null>(null);
  const [isGlowing, setIsGlowing] = useState(false);
  const index = chosenIndex ?? scrolledIndex;
  const [shown, setShown] = useState({ index, previousIndex: index });
  if (shown.index !== index) setShown({ index, previousIndex: shown.index });

  useDelay(chosenIndex ?? false, HOLD_MS, () => setChosenIndex(null));
  useArrowKeys(turn);
  useSectionScroll(section, (box) => {
    const progress = sectionProgress(box, innerHeight, HEADER_PX);
    const intensity = glowIntensity(box, innerHeight);
    if (stage.current) Object.assign(stage.current.style, stageStyle(progress, 30));
    if (glow.current) glow.current.style.opacity = intensity.toFixed(3);
    if (intensity > LEAST_GLOW !== isGlowing) setIsGlowing(!isGlowing);
    const step = stepAt(progress, COUNT);
    if (step !== scrolledIndex) setScrolledIndex(step);
  });

  function turn(by: 1 | -1) {
    setChosenIndex((chosen) => ((chosen ?? scrolledIndex) + by + COUNT) % COUNT);
  }

  return { section, stage, glow, isGlowing, turn, ...shown };
}

function useArrowKeys(turn: (by: 1 | -1) => void): void {
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return;
    // With a modifier key, an arrow key goes back in the browser's history or selects text.
    if (event.altKey || event.metaKey || event.ctrlKey || event.shiftKey) return;
    if (event.target instanceof Element && event.target.matches('input, textarea')) return;
    event.preventDefault();
    turn(event.key === 'ArrowRight' ? 1 : -1);
  });

  useEffect(() => {
    addEventListener('keydown', onKey);
    return () => removeEventListener('keydown', onKey);
  }, []);
}
