import type { ReactNode } from 'react';
import { classNames } from '#/shell/kit/classNames.ts';
import { Stepper } from '#/shell/kit/Stepper.tsx';
import { ToggleSwitch, type ToggleSwitchProps } from '#/shell/kit/ToggleSwitch.tsx';

interface LeadRowProps {
  label?: string;
  /** When the reminder comes. */
  hint?: string;
  /** 0 means off. A stored value outside the range is kept until the pupil uses a button. */
  value: number;
  unit: string;
  min: number;
  max: number;
  onChange: (value: number) => void;
}

interface DimmableProps {
  isDimmed: boolean;
  className?: string;
  children: ReactNode;
}

/** Sets how long before an event its reminder comes. */
export function LeadRow(props: LeadRowProps) {
  const { label = 'Vorher', hint, value, unit, min, max, onChange } = props;
  return (
    <NotificationOptionRow label={label} hint={value === 0 ? undefined : hint}>
      <Stepper
        size="sm"
        lessLabel="Weniger"
        moreLabel="Mehr"
        onLess={value > min ? () => onChange(Math.max(min, value - 1)) : undefined}
        onMore={value < max ? () => onChange(Math.min(max, value + 1)) : undefined}
      >
        {value === 0 ? 'aus' : `${value.toLocaleString('de-DE')} ${unit}`}
      </Stepper>
    </NotificationOptionRow>
  );
}

export function SwitchRow(props: ToggleSwitchProps) {
  return (
    <NotificationOptionRow label={props.label}>
      <ToggleSwitch {...props} />
    </NotificationOptionRow>
  );
}

/** While dimmed, its children cannot be used. */
export function Dimmable({ isDimmed, className, children }: DimmableProps) {
  return (
    <div
      className={classNames('transition-opacity', isDimmed && 'opacity-50', className)}
      inert={isDimmed}
    >
      {children}
    </div>
  );
}

interface OptionRowProps {
  label: string;
  hint?: string;
  children: ReactNode;
}

function NotificationOptionRow({ label, hint, children }: OptionRowProps) {
  return (
    <div className="flex min-h-12 flex-wrap items-center gap-x-3 *:last:ml-auto">
      <span>
        {label}
        {hint && <small className="small block">{hint}</small>}
      </span>
      {children}
    </div>
  );
}
