import { classNames } from './classNames.ts';

interface ProgressBarProps {
  /** 0 to 100. */
  percent: number;
  tone?: string;
  /** What the bar measures. */
  label: string;
  className?: string;
}

export function ProgressBar({ percent, tone, label, className }: ProgressBarProps) {
  return (
    <span
      className={classNames('bar', tone && 'tone', className)}
      style={{ '--tone': tone, '--p': `${percent}%` }}
      role="progressbar"
      aria-label={label}
      aria-valuenow={Math.round(percent)}
    >
      <i />
    </span>
  );
}

interface RulerProps extends ProgressBarProps {
  /** Every fifth tick is longer. */
  ticks?: number;
}

/** Progress on a scale with ticks, such as the minutes of a lesson. */
export function Ruler({ percent, tone, label, className, ticks = 45 }: RulerProps) {
  return (
    <span
      className={classNames('ruler', tone && 'tone', className)}
      style={{ '--tone': tone, '--p': `${percent}%`, '--n': ticks }}
      role="progressbar"
      aria-label={label}
      aria-valuenow={Math.round(percent)}
    />
  );
}
