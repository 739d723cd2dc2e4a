import type { ReactNode } from 'react';
import { Tile } from '#/shell/kit/Tile.tsx';

const TONES = {
  default: undefined,
  accent: 'var(--theme-primary)',
  amber: 'var(--hue-amber)',
  purple: 'var(--hue-violet)',
  blue: 'var(--hue-sky)',
  success: 'var(--hue-emerald)',
  warning: 'var(--hue-orange)',
  danger: 'var(--hue-red)',
};

interface FactCardProps {
  icon: ReactNode;
  label: string;
  value: string;
  sub: string;
  tone?: keyof typeof TONES;
  /** Makes the card a button. */
  onClick?: () => void;
}

export function FactCard({ icon, label, value, sub, tone = 'default', onClick }: FactCardProps) {
  const props = {
    className: 'fact-card',
    children: (
      <>
        <Tile soft off={!TONES[tone]} tone={TONES[tone]} size="sm">
          {icon}
        </Tile>
        <span className="caps mt-2 whitespace-nowrap max-md:text-2xs max-md:tracking-normal">
          {label}
        </span>
        <b className="head wrap-anywhere hyphens-auto text-[1.0625rem] md:text-(length:--fs-xl)">
          {value}
        </b>
        <span className="small line-clamp-2">{sub}</span>
      </>
    ),
  };
  if (!onClick) return <div {...props} />;
  return <button type="button" onClick={onClick} {...props} />;
}
