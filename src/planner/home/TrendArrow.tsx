import type { GradeTrend } from '#/grades/rules/trends.ts';

const ARROWS: Record<GradeTrend, { sign: string; label: string; className: string }> = {
  up: { sign: '↑', label: 'wird besser', className: 'good' },
  down: { sign: '↓', label: 'wird schlechter', className: 'bad' },
  flat: { sign: '→', label: 'bleibt gleich', className: 'text-muted' },
};

export function TrendArrow({ trend }: { trend: GradeTrend }) {
  const { sign, label, className } = ARROWS[trend];
  return (
    <b className={className} role="img" aria-label={label}>
      {sign}
    </b>
  );
}
