import { useEffect, useRef, useState } from 'react';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';
import { bindFocusSubject } from '../focus/focusTimer.ts';
import { useFlipLayout } from './useFlipLayout.ts';

const HAND_OVER_MS = 180;

/** Sets the subject or test that the focus timer is for. */
export function useTargetSelection(hasTest: boolean, isPhone: boolean) {
  const grid = useRef<HTMLDivElement>(null);
  // A test's checklist is shown in place of the statistics; phones show both.
  const notePlaces = useFlipLayout(grid, hasTest ? 'check' : 'stats');
  const [isHandingOver, setIsHandingOver] = useState(false);
  const pending = useRef<{ timer: ReturnType<typeof setTimeout>; bind: () => void } | null>(null);
  // If the page closes while the old tile is still fading out, the choice is stored at once.
  useEffect(() => () => pending.current?.bind(), []);

  function selectFocusTarget(subjectId?: string, gradeId?: string) {
    function bind() {
      clearTimeout(pending.current?.timer);
      pending.current = null;
      setIsHandingOver(false);
      notePlaces();
      bindFocusSubject(subjectId, gradeId);
    }

    const changesTile = hasTest !== Boolean(gradeId);
    if (changesTile && !isPhone && !isMotionReduced()) {
      clearTimeout(pending.current?.timer);
      pending.current = { timer: setTimeout(bind, HAND_OVER_MS), bind };
      setIsHandingOver(true);
      return;
    }
    bind();
    if (changesTile && gradeId && isPhone) requestAnimationFrame(showChecklist);
  }

  function showChecklist() {
    const behavior = isMotionReduced() ? 'auto' : 'smooth';
    grid.current
      ?.querySelector('[data-flip=check]')
      ?.scrollIntoView({ behavior, block: 'nearest' });
  }

  return { grid, isHandingOver, selectFocusTarget };
}
