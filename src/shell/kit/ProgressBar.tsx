interface ProgressBarProps {
  /** 0 to 100. */
  percent: number;
  tone?: string;
  /** What the bar measures. */
  label: string;
}

export function ProgressBar({ percent, tone, label }: ProgressBarProps) {
  return (
    <span
      className={tone ? 'bar tone' : 'bar'}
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
  /** One for each minute or step; every fifth is longer. */
  ticks?: number;
}

/** Progress through something that has a length the pupil knows: a lesson, a row of steps. */
export function Ruler({ percent, tone, label, ticks = 45 }: RulerProps) {
  return (
    <span
      className={tone ? 'ruler tone' : 'ruler'}
      style={{ '--tone': tone, '--p': `${percent}%`, '--n': ticks }}
      role="progressbar"
      aria-label={label}
      aria-valuenow={Math.round(percent)}
    />
  );
}
