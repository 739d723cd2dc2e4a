import type { ReactNode } from 'react';
import { classNames } from './classNames.ts';

interface CardProps {
  children: ReactNode;
  className?: string;
  /** Makes the whole card a button; it must then contain no other button. */
  onClick?: () => void;
  /** Lifts and glows under the mouse. */
  hoverable?: boolean;
  /** Seconds until the card slides into place; give the cards of a list 0.06 more each. */
  delay?: number;
  /** Tints the card in this colour. */
  tone?: string;
}

export function Card({ children, className, onClick, hoverable, delay = 0, tone }: CardProps) {
  const props = {
    className: classNames('card arrives', hoverable && 'hoverable', tone && 'tone tint', className),
    style: { '--tone': tone, animationDelay: delay ? `${delay}s` : undefined },
  };
  if (!onClick) return <div {...props}>{children}</div>;
  return (
    <button type="button" onClick={onClick} {...props}>
      {children}
    </button>
  );
}
