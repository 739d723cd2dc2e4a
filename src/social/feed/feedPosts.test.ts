import { expect, test } from 'vitest';
import { DEMO_FEED_POSTS } from './demoFeed.ts';
import { commentDepths, type Reactable, withoutBranch, withReactionToggled } from './feedPosts.ts';
import { formatTimeAgo } from './feedTexts.ts';

const [sample] = DEMO_FEED_POSTS[0].comments;
const comments = [['a'], ['b', 'a'], ['c'], ['d', 'b'], ['e', 'hidden'], ['f', 'c']].map(
  ([id, parentId = null]) => ({ ...sample, id, parentId }),
);

test.each<[rule: string, own: string | null, tapped: string, after: Reactable]>([
  ['a first reaction is added', null, '🔥', { reactions: { '🔥': 3, '👍': 1 }, myReaction: '🔥' }],
  ['a second tap removes it', '🔥', '🔥', { reactions: { '🔥': 1, '👍': 1 }, myReaction: null }],
  ['another emoji replaces it', '👍', '🌱', { reactions: { '🔥': 2, '🌱': 1 }, myReaction: '🌱' }],
])('reactions: %s', (_rule, myReaction, tapped, after) => {
  expect(withReactionToggled({ reactions: { '🔥': 2, '👍': 1 }, myReaction }, tapped)).toEqual(
    after,
  );
});

test('deleting a comment also removes all replies below it', () => {
  expect(withoutBranch(comments, 'a').map(({ id }) => id)).toEqual(['c', 'e', 'f']);
});

test('the depth of a comment counts only the parents that the pupil can see', () => {
  expect([...commentDepths(comments).values()]).toEqual([0, 1, 0, 2, 0, 1]);
});

test.each([
  [-5, 'gerade eben'],
  [59, 'gerade eben'],
  [90, 'vor 2 Min'],
  [59.5 * 60, 'vor 1 Std'],
  [23.5 * 3600, 'gestern'],
  [36 * 3600, 'vor 2 Tagen'],
  [6.5 * 86_400, 'vor 1 Woche'],
  [70 * 86_400, 'vor 10 Wochen'],
])('%d seconds ago is "%s"', (seconds, text) => {
  expect(formatTimeAgo(-seconds * 1000, 0)).toBe(text);
});
