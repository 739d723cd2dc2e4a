import type { ReactNode } from 'react';
import { classNames } from './classNames.ts';

interface BadgeProps {
  children: ReactNode;
  icon?: ReactNode;
  /** A colour, or a hue such as `var(--hue-rose)`; defaults to the tone of the parent element. */
  tone?: string;
  /** `solid` for the one thing that matters now, `plain` for a quiet word, `count` for a number. */
  variant?: 'soft' | 'solid' | 'plain' | 'count';
  caps?: boolean;
  /** A pulsing dot: this is happening now. */
  live?: boolean;
}

/** A word or number that tells the state of something. */
export function Badge({ children, icon, tone, variant = 'soft', caps, live }: BadgeProps) {
  return (
    <span
      className={classNames('badge', variant !== 'soft' && variant, tone && 'tone', caps && 'caps')}
      style={{ '--tone': tone }}
    >
      {live && <i className="pulse" />}
      {icon}
      {children}
    </span>
  );
}
