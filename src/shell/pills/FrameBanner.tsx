import type { ReactNode } from 'react';
import { classNames } from '../kit/classNames.ts';

interface FrameBannerProps {
  icon: ReactNode;
  text: string;
  /** Without an action, there is no button. */
  action?: string;
  onAction?: () => void;
  className?: string;
}

/** A bar below the top bar, on every page. `MainFrame` moves the pages down to make room. */
export function FrameBanner({ icon, text, action, onAction, className }: FrameBannerProps) {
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
      </div>
    </div>
  );
}
