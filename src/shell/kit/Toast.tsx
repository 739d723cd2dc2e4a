import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { useHasSettled } from '../hooks/useHasSettled.ts';
import { classNames } from './classNames.ts';

export interface ToastAction {
  label: string;
  run: () => void;
}

interface ToastProps {
  icon?: ReactNode;
  children: ReactNode;
  actions?: ToastAction[];
  /** For owners that keep the toast while one of its actions has the focus. */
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
  const { icon = <Check />, children, actions = [], onFocusChange } = props;
  const hasSettled = useHasSettled(actions.map(({ label }) => label).join());
  return (
    // An alert, because screen readers do not always read a status that appears with its text.
    <div className="toast" role="alert">
      <span className="toast-text">
        {icon}
        <span>{children}</span>
      </span>
      {actions.length > 0 && (
        <span className={classNames('toast-actions', !hasSettled && 'pointer-events-none')}>
          {actions.map(({ label, run }) => (
            <button
              key={label}
              type="button"
              // Leaves the focus where it is: the pupil may be typing already.
              onPointerDown={(event) => event.preventDefault()}
              onClick={run}
              onFocus={() => onFocusChange?.(true)}
              onBlur={() => onFocusChange?.(false)}
            >
              {label}
            </button>
          ))}
        </span>
      )}
    </div>
  );
}
