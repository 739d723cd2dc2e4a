import './searchPalette.css';
import { Suspense, useEffect } from 'react';
import { createPortal } from 'react-dom';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { useFocusTrap } from '#/shell/layers/useFocusTrap.ts';
import { useLayer } from '#/shell/layers/useLayer.ts';

/** Back closes the search before anything else. */
const BACK_PRIORITY = 100;
/** Leaves the first page time to load and settle. */
const PRELOAD_DELAY_MS = 1000;

const CommandSearchBar = lazyPart(
  async () => (await import('./CommandSearchBar.tsx')).CommandSearchBar,
);

interface SearchPaletteProps {
  open: boolean;
  /** Also called when a result was chosen. */
  onClose: () => void;
}

/** The search over the whole app. It begins empty every time. */
export function SearchPalette({ open, onClose }: SearchPaletteProps) {
  const panel = useFocusTrap<HTMLDivElement>(open);
  useLayer(open, onClose, BACK_PRIORITY);

  // Preloaded: iOS opens the keyboard only for a field that takes the focus during the tap.
  useEffect(() => {
    const timer = setTimeout(CommandSearchBar.preload, PRELOAD_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);

  if (!open) return null;
  return createPortal(
    <div className="dialog-layer" data-no-swipe="">
      <button type="button" className="scrim" tabIndex={-1} aria-hidden="true" onClick={onClose} />
      <div
        ref={panel}
        className="search-palette"
        role="dialog"
        aria-modal="true"
        aria-label="Suche"
        tabIndex={-1}
      >
        <Suspense fallback={null}>
          <CommandSearchBar onClose={onClose} />
        </Suspense>
      </div>
    </div>,
    document.body,
  );
}
