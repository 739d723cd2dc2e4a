import type { ButtonHTMLAttributes, MouseEvent, ReactNode } from 'react';
import { classNames } from './classNames.ts';

export interface ButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  /**
   * Use `primary` only once per view. `tone` has the colour of the element around it, `raised` is
   * for buttons on a tinted area (`--well`), and `quiet` is an icon or word without a background.
   */
  variant?: keyof typeof VARIANT_CLASSES;
  size?: 'sm' | 'md' | 'lg';
  /** Before the label. A button with only an icon is square, and needs `title` or `aria-label`. */
  icon?: ReactNode;
  /** Shows that the action runs, and ignores clicks. */
  busy?: boolean;
  wide?: boolean;
}

export function Button({
  variant = 'plain',
  size = 'md',
  icon,
  busy = false,
  wide = false,
  className,
  children,
  onClick,
  ...rest
}: ButtonProps) {
  return (
    <button
      type="button"
      aria-label={children === undefined ? rest.title : undefined}
      {...rest}
      className={classNames(
        'btn',
        VARIANT_CLASSES[variant],
        size !== 'md' && size,
        children === undefined && 'icon',
        wide && 'wide',
        className,
      )}
      aria-busy={busy || undefined}
      // Not disabled while busy: the button would lose the focus.
      onClick={busy ? preventSubmit : onClick}
    >
      {busy ? <span className="spin" /> : icon}
      {children}
    </button>
  );
}

const VARIANT_CLASSES = {
  primary: 'primary',
  soft: 'soft',
  plain: '',
  text: 'text',
  quiet: 'quiet',
  raised: 'raised',
  tone: 'tone-btn',
  danger: 'danger',
  'danger-soft': 'danger-soft',
};

function preventSubmit(event: MouseEvent) {
  event.preventDefault();
}
