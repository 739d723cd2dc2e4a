import { expect, test } from 'vitest';
import { parsePinnedCaptureActions } from './captureActions.ts';

const DEFAULTS = ['grade', 'task', 'term', 'absence', 'photo', 'scribble'];

test.each<[stored: string | null, pinned: string[]]>([
  [null, DEFAULTS],
  ['no JSON', DEFAULTS],
  ['{"grade":true}', DEFAULTS],
  ['[]', []],
  ['["task","task","unknown",7,"grade"]', ['task', 'grade']],
])('the pinned actions read from %s', (stored, pinned) => {
  expect(parsePinnedCaptureActions(stored)).toEqual(pinned);
});
