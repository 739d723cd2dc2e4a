import { type AiQuotaTone, aiQuotaTone } from '#/data/model/aiQuota.ts';

const COLORS: Record<AiQuotaTone, string | undefined> = {
  normal: undefined,
  low: 'var(--hue-amber)',
  empty: 'var(--hue-rose)',
};

/** The colour of the ring or bar that shows the quota; undefined means the theme's colour. */
export function aiQuotaColor(percent: number): string | undefined {
  return COLORS[aiQuotaTone(percent)];
}
