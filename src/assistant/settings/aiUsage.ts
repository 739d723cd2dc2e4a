import { formatDate } from '#/data/base/dates.ts';
import { compareGerman } from '#/data/base/german.ts';
import { AI_FEATURE_KEYS } from '#/data/model/featureFlags.ts';
import type { AiFeatureKey } from '#/data/model/settings.ts';

export const AI_FEATURE_LABELS: Record<AiFeatureKey, string> = {
  cards: 'Karteikarten erzeugen',
  homework: 'Hausaufgaben abfotografieren',
  scribble: 'Hausaufgaben kritzeln',
  test: 'Prüfung erstellen',
  grade: 'Prüfung auswerten',
  schedule: 'Stundenplan abfotografieren',
};

const AI_USAGE_FEATURE_KEYS = new Map(AI_FEATURE_KEYS.map((key) => [`ai_${key}`, key]));

/** A row of the procedure `my_ai_feature_stats`. The times are ISO texts. */
export interface AiFeatureStatRow {
  feature: string;
  uses: number;
  last_used: string | null;
  counting_since: string | null;
}

export type AiFeatureStats =
  | { status: 'ready'; rows: AiFeatureStatRow[] }
  | { status: 'loading' | 'anon' | 'error'; rows: null };

export interface AiUsageEntry {
  label: string;
  count: number;
  /** Compares the uses with those of the most used feature, which has 100. */
  percent: number;
  lastUsed: string | null;
}

/** Includes the uses of features that are not listed, such as the assistant. */
export function totalUses({ rows }: AiFeatureStats): number {
  return rows?.reduce((sum, { uses }) => sum + uses, 0) ?? 0;
}

/**
 * The most used feature first. A feature without a label is left out, but its uses still affect
 * `percent`.
 */
export function aiUsageEntries(rows: AiFeatureStatRow[]): AiUsageEntry[] {
  const most = Math.max(1, ...rows.map(({ uses }) => uses));
  return rows
    .flatMap(({ feature, uses, last_used }) => {
      const key = AI_USAGE_FEATURE_KEYS.get(feature);
      if (!key) return [];
      const percent = Math.round((uses / most) * 100);
      return { label: AI_FEATURE_LABELS[key], count: uses, percent, lastUsed: last_used };
    })
    .sort((a, b) => b.count - a.count || compareGerman(a.label, b.label));
}

/** A date such as "5. Januar 2027". */
export function aiLongDateFormat(isoTime: string): string {
  return formatDate(Date.parse(isoTime), { day: 'numeric', month: 'long', year: 'numeric' });
}

/** A date such as "5. Jan.". */
export function aiShortDateFormat(isoTime: string): string {
  return formatDate(Date.parse(isoTime), { day: 'numeric', month: 'short' });
}
