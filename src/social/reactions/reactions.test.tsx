import { act, renderHook } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import { EMOJI_CATEGORIES } from './emojiCategories.ts';
import { readQuickReactions, useQuickReactions } from './useQuickReactions.ts';

beforeEach(() => localStorage.clear());

test('every entry of the emoji picker is one whole emoji, with its joiners and variation selectors', () => {
  const emojis = EMOJI_CATEGORIES.flatMap((category) => category.emojis);
  expect(emojis).toHaveLength(1280);
  expect(emojis.filter((emoji) => !/^\p{RGI_Emoji}$/v.test(emoji))).toEqual([]);
});

test('a picked emoji moves to the front of the quick reactions, which are stored', () => {
  const { result } = renderHook(useQuickReactions);
  act(() => result.current.recordQuickReaction('🤯'));
  act(() => result.current.recordQuickReaction('💪'));
  expect(result.current.quickReactions).toEqual(['💪', '🤯', '🔥', '👏']);
  expect(readQuickReactions()).toEqual(['💪', '🤯', '🔥', '👏']);
});

test.each([
  ['["a","b","c","d","e"]', ['a', 'b', 'c', 'd']],
  ['["a",1]', ['🔥', '💪', '👏', '📚']],
  ['[]', []],
])('quick reactions stored as %s: up to four are read if all are text', (text, quickReactions) => {
  localStorage.setItem('reactionQuickEmojis', text);
  expect(readQuickReactions()).toEqual(quickReactions);
});
