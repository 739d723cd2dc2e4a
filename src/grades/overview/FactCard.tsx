import type { ReactNode } from 'react';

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

/** One thing worth knowing, with its number first. */
export function FactCard({ icon, label, value, sub, tone = 'default', onClick }: FactCardProps) {
  const props = {
    className: TONES[tone] ? 'fact tone' : 'fact',
    style: { '--tone': TONES[tone] },
    children: (
      <>
        <span className="fact-icon">{icon}</span>
        <span className="caps">{label}</span>
        <b className="head">{value}</b>
        <span className="small">{sub}</span>
      </>
    ),
  };
  if (!onClick) return <div {...props} />;
  return <button type="button" onClick={onClick} {...props} />;
}
