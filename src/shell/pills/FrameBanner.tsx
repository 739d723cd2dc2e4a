import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { classNames } from '../kit/classNames.ts';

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

/** A bar below the top bar, on every page. `MainFrame` moves the pages down to make room. */
export function FrameBanner(props: FrameBannerProps) {
  const { icon, text, action, onAction, onDismiss, className } = props;
  return (
    <div className={classNames('frame-banner', className)}>
      <div className="glass-bar tone" role="status">
        {icon}
        <span className="cut">{text}</span>
        {onAction && (
          <button type="button" onClick={onAction}>
            {action}
          </button>
        )}
        {onDismiss && (
          <button
            type="button"
            className="grid place-items-center"
            aria-label="Ausblenden"
            onClick={onDismiss}
          >
            <X aria-hidden="true" />
          </button>
        )}
      </div>
    </div>
  );
}
