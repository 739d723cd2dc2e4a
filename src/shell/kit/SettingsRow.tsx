import type { ReactNode } from 'react';
import { classNames } from './classNames.ts';
import { ToggleSwitch, type ToggleSwitchProps } from './ToggleSwitch.tsx';

export interface SettingsRowProps {
  label: ReactNode;
  hint?: ReactNode;
  /** The controls. */
  children?: ReactNode;
  className?: string;
  /** The settings page can scroll to a row whose id begins with `setting-`. */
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

interface SettingsSwitchProps
  extends ToggleSwitchProps,
    Pick<SettingsRowProps, 'hint' | 'className'> {
  /** While the choice is being stored. */
  busy?: boolean;
}

export function SettingsSwitch({ hint, className, busy, ...toggle }: SettingsSwitchProps) {
  return (
    <SettingsRow inline className={className} label={toggle.label} hint={hint}>
      {busy && <span className="spin" />}
      <ToggleSwitch {...toggle} disabled={busy || toggle.disabled} />
    </SettingsRow>
  );
}
