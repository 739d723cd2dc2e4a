import type { ReactNode } from 'react';
import { classNames } from './classNames.ts';

export interface SettingsRowProps {
  label: ReactNode;
  hint?: ReactNode;
  /** The controls. */
  children?: ReactNode;
  className?: string;
  /** The settings page scrolls to `setting-…`. */
  id?: string;
  /** Keeps a small control beside the label on phones too. */
  inline?: boolean;
}

export function SettingsRow({ label, hint, children, className, id, inline }: SettingsRowProps) {
  return (
    <div className={classNames('set-row', inline && 'beside', className)} id={id}>
      <div className="grow">
        <b className="title">{label}</b>
        {hint && <span className="meta">{hint}</span>}
      </div>
      {children}
    </div>
  );
}
