import { expect, test } from 'vitest';
import { storableJson } from './storableJson.ts';

test.each([
  ['half an emoji is replaced', 'A😀'.slice(0, 2), 'A\ufffd'],
  ['a null character is replaced, also after a backslash', '\\\0', '\\\ufffd'],
  ['a whole emoji stays', 'A😀\n', 'A😀\n'],
  ['a text that only looks like an escape stays', '\\u0000 \\ud83d', '\\u0000 \\ud83d'],
])('storableJson: %s', (_rule, text, stored) => {
  expect(JSON.parse(storableJson(JSON.stringify(text)))).toBe(stored);
});
