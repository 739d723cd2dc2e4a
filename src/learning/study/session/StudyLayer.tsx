import { X } from 'lucide-react';
import type { KeyboardEvent, ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { Button } from '#/shell/kit/Button.tsx';
import { useFocusTrap } from '#/shell/layers/useFocusTrap.ts';
import { useLayer } from '#/shell/layers/useLayer.ts';
import { AiQuotaChip } from '#/shell/quota/AiQuotaChip.tsx';
import { useKeyboardInset, useVisualViewport } from '#/shell/touch/useKeyboardInset.ts';

interface StudyLayerProps {
  deckName: string;
  color?: string;
  showsQuota: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** Covers the page, and keeps its content above the on-screen keyboard. */
export function StudyLayer({ deckName, color, showsQuota, onClose, children }: StudyLayerProps) {
  const panel = useFocusTrap<HTMLElement>(true);
  const { height, offsetTop } = useVisualViewport();
  // In the native app on iOS, the keyboard covers the page without changing its height.
  const aboveKeyboard = window.innerHeight - useKeyboardInset();
  useLayer(true, onClose);

  return createPortal(
    <section
      ref={panel}
      className="study-layer"
      style={{ '--deck-color': color ?? 'var(--theme-primary)' }}
      role="dialog"
      aria-modal="true"
      aria-label={deckName}
      tabIndex={-1}
      data-no-swipe=""
      onKeyDownCapture={ignoreHeldEnter}
    >
      <div
        className="study-view"
        style={{ top: offsetTop, height: Math.min(height, aboveKeyboard) }}
      >
        <div className="study-header">
          <div className="grow">
            <span className="caps block">Lernen</span>
            <h2 className="cut">{deckName}</h2>
          </div>
          {showsQuota && <AiQuotaChip place="study" />}
          <Button icon={<X />} title="Schließen" onClick={onClose} />
        </div>
        {children}
      </div>
    </section>,
    document.body,
  );
}

/** A held Enter would press "Prüfen" and "Weiter" in turn and give empty answers to all cards. */
function ignoreHeldEnter(event: KeyboardEvent) {
  if (event.key === 'Enter' && event.repeat) event.preventDefault();
}
