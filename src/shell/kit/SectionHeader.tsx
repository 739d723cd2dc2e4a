import type { ReactNode } from 'react';
import { classNames } from './classNames.ts';

const CHIP_TONES = { accent: '', muted: 'muted', danger: 'danger' };

interface SectionHeaderProps {
  icon?: ReactNode;
  iconClassName?: string;
  title: ReactNode;
  /** At the end of the row. */
  right?: ReactNode;
  className?: string;
  tone?: keyof typeof CHIP_TONES;
}

export function SectionHeader({
  icon,
  iconClassName,
  title,
  right,
  className,
  tone = 'accent',
}: SectionHeaderProps) {
  return (
    <div className={classNames('sec', className)}>
      {icon && (
        <span className={classNames('chipicon', CHIP_TONES[tone], iconClassName)}>{icon}</span>
      )}
      <h2>{title}</h2>
      {right}
    </div>
  );
}
