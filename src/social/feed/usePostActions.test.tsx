import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { answerQuestion } from '#/testing/questions.ts';
import type { FeedComment, FeedPost } from './feedPosts.ts';
import { deleteComment } from './feedWriteService.ts';
import type { Feed } from './useFeed.ts';
import { usePostActions } from './usePostActions.ts';

vi.mock('./feedWriteService.ts', () => ({ deleteComment: vi.fn(async () => {}) }));

test('a comment is deleted only after a question, which names its replies', async () => {
  const comments = [{ id: 'a' }, { id: 'b', parentId: 'a' }] as FeedComment[];
  const post = { id: 'post', comments } as FeedPost;
  const feed = { tryChange: vi.fn() } as Partial<Feed> as Feed;
  const { result } = renderHook(() => usePostActions(feed));

  result.current.deleteComment(post, comments[0]);
  expect(await answerQuestion('Abbrechen')).toContain('Antworten');
  expect(deleteComment).not.toHaveBeenCalled();

  result.current.deleteComment(post, comments[1]);
  expect(await answerQuestion('Löschen')).not.toContain('Antworten');
  expect(deleteComment).toHaveBeenCalledExactlyOnceWith('b');
});
