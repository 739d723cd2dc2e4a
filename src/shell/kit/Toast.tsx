import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { createPortal } from 'react-dom';

interface ToastProps {
  icon?: ReactNode;
  children: ReactNode;
  actionLabel?: string;
  onAction?: () => void;
  /** For owners that keep the toast while its action has the focus. */
  onFocusChange?: (hasFocus: boolean) => void;
}

/** A message at the bottom, above the capture bar. Its owner removes it after some seconds. */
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
    // An alert, because screen readers do not always read a status that appears with its text.
    <div className="toast" role="alert">
      {icon}
      {children}
      {actionLabel && (
        <button
          type="button"
          // Leaves the focus where it is: the pupil may be typing already.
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
