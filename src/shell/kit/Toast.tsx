import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { createPortal } from 'react-dom';

export interface ToastProps {
  icon?: ReactNode;
  children: ReactNode;
  actionLabel?: string;
  onAction?: () => void;
  /** For owners who leave it in place while the action has the focus. */
  onFocusChange?: (hasFocus: boolean) => void;
}

/** A message that floats above the quick capture. Its owner takes it away after some seconds. */
export function Toast(props: ToastProps) {
  return createPortal(
    <div className="toast-place">
      <ToastMessage {...props} />
    </div>,
    document.body,
  );
}

export function ToastMessage(props: ToastProps) {
  const { icon = <Check />, children, actionLabel, onAction, onFocusChange } = props;
  return (
    // Not a status: one that arrives together with its text is not always spoken.
    <div className="toast" role="alert">
      {icon}
      {children}
      {actionLabel && (
        <button
          type="button"
          // The pupil may be typing already, and goes on doing so.
          onPointerDown={(event) => event.preventDefault()}
          onClick={onAction}
          onFocus={() => onFocusChange?.(true)}
          onBlur={() => onFocusChange?.(false)}
        >
          {actionLabel}
        </button>
      )}
    </div>
  );
}
