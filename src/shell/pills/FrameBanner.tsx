import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { classNames } from '../kit/classNames.ts';

/** Between the banner and the page. */
const GAP_PX = 6;

interface FrameBannerProps {
  icon: ReactNode;
  text: string;
  /** Without an action, there is no button. */
  action?: string;
  onAction?: () => void;
  /** Adds a button that removes the bar. */
  onDismiss?: () => void;
  className?: string;
}

/** A bar below the top bar, on every page. The pages move down to make room. */
export function FrameBanner(props: FrameBannerProps) {
  const { icon, text, action, onAction, onDismiss, className } = props;
  return (
    <div ref={makeRoom} className={classNames('frame-banner', className)}>
      <div className="glass-bar tone" role="status">
        <span className="frame-banner-text">
          {icon}
          {text}
        </span>
        <span className="frame-banner-actions">
          {onAction && (
            <button type="button" onClick={onAction}>
              {action}
            </button>
          )}
          {onDismiss && (
            <button type="button" aria-label="Ausblenden" onClick={onDismiss}>
              <X aria-hidden="true" />
            </button>
          )}
        </span>
      </div>
    </div>
  );
}

/** `MainFrame` adds `--banner-space` to the top of the pages. */
function makeRoom(banner: HTMLDivElement): () => void {
  const root = document.documentElement.style;
  function measure() {
    // Wide screens hide the demo banner.
    const height = banner.offsetHeight;
    root.setProperty('--banner-space', height > 0 ? `${height + GAP_PX}px` : '0px');
  }

  measure();
  const observer = new ResizeObserver(measure);
  observer.observe(banner);
  return () => {
    observer.disconnect();
    root.removeProperty('--banner-space');
  };
}
