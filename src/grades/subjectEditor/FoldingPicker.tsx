import { ChevronDown } from 'lucide-react';
import { type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';

interface FoldingPickerProps {
  /** The content of the button that opens and closes the list. */
  summary: (isOpen: boolean) => ReactNode;
  /** The choices. They must call `close` when the pupil has chosen. */
  children: (close: () => void) => ReactNode;
}

/** A button that opens a long list of choices below it. */
export function FoldingPicker({ summary, children }: FoldingPickerProps) {
  const [isOpen, setIsOpen] = useState(false);
  const toggle = useRef<HTMLButtonElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  const contentId = useId();

  useEffect(() => {
    if (!isOpen) return;
    const behavior = isMotionReduced() ? 'auto' : 'smooth';
    panel.current?.scrollIntoView({ block: 'nearest', behavior });
  }, [isOpen]);

  function close() {
    setIsOpen(false);
    // The choice that has the focus is about to vanish.
    toggle.current?.focus();
  }

  return (
    <div ref={panel} className="folding-picker">
      <button
        ref={toggle}
        type="button"
        aria-expanded={isOpen}
        aria-controls={contentId}
        onClick={() => setIsOpen(!isOpen)}
      >
        {summary(isOpen)}
        <ChevronDown className="fold-mark" aria-hidden="true" />
      </button>
      {isOpen && <div id={contentId}>{children(close)}</div>}
    </div>
  );
}
