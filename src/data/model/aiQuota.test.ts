import { expect, test } from 'vitest';
import { type AiQuota, aiQuotaSummary } from './aiQuota.ts';

const quota = (fields: Partial<AiQuota>): AiQuota => ({
  source: 'monthly',
  limit: 100,
  used: 0,
  remaining: 100,
  ...fields,
});

test.each<[fields: Partial<AiQuota>, text?: string, tone?: string]>([
  [{ limit: 1000, remaining: 4 }, 'Noch 1 % deines KI-Kontingents', 'low'],
  [{ remaining: 20 }, 'Noch 20 % deines KI-Kontingents', 'low'],
  [{ remaining: 21 }, 'Noch 21 % deines KI-Kontingents', 'normal'],
  [{ remaining: 150 }, 'Noch 100 % deines KI-Kontingents', 'normal'],
  [{ remaining: 0 }, 'KI-Kontingent aufgebraucht', 'empty'],
  [{ source: 'unlimited', remaining: null }, 'Unbegrenzte KI-Nutzung', 'normal'],
  [{ limit: 0 }],
  [{ remaining: null }],
])('aiQuotaSummary: %j', (fields, text, tone) => {
  expect(aiQuotaSummary(quota(fields))).toEqual(text ? { text, tone } : null);
});

test('dates are shown in the time zone of Berlin, not in UTC', () => {
  const time = '2026-12-31T23:30:00Z';
  expect(aiQuotaSummary(quota({ resetsAt: time }))?.text).toMatch(/ · neu ab 1\. Januar$/);
  expect(aiQuotaSummary(quota({ source: 'unlimited', expiresAt: time }))?.text).toMatch(
    / bis 1\. Januar 2027$/,
  );
});
