import { expect, test } from 'vitest';
import { aiUsageEntries, totalUses } from './aiUsage.ts';

const rowsOf = (counts: Record<string, number>) =>
  Object.entries(counts).map(([feature, uses]) => ({
    feature,
    uses,
    last_used: null,
    counting_since: null,
  }));

test('the most used features come first, and equally used features are sorted by their label', () => {
  expect(aiUsageEntries(rowsOf({ ai_test: 1, ai_cards: 3, ai_homework: 3 }))).toMatchObject([
    { label: 'Hausaufgaben abfotografieren', percent: 100 },
    { label: 'Karteikarten erzeugen', percent: 100 },
    { label: 'Prüfung erstellen', percent: 33 },
  ]);
});

test('a feature without a label is not listed, but its uses are included in the total', () => {
  const rows = rowsOf({ ai_assistant: 8, ai_cards: 2 });
  expect(aiUsageEntries(rows)).toMatchObject([{ count: 2 }]);
  expect(totalUses({ status: 'ready', rows })).toBe(10);
});

test('the most used feature has 100 percent, even if it is not listed', () => {
  const rows = rowsOf({ ai_assistant: 8, ai_cards: 2 });
  expect(aiUsageEntries(rows)).toMatchObject([{ percent: 25 }]);
});
