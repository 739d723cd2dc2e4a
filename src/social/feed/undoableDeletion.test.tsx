import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { deleteWhileLeaving } from '#/data/services/leavingPageService.ts';
import { DeletionUndone, deleteUndoably } from './undoableDeletion.ts';

vi.mock('#/data/services/leavingPageService.ts', () => ({
  deleteWhileLeaving: vi.fn(async () => {}),
}));

const remove = vi.fn(async () => {});

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

test('a deletion waits until the pupil can no longer take it back', async () => {
  const { ended, undo } = deleteUndoably('social_posts', 'a', remove);
  expect(remove).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(10_000);
  await ended;
  undo();
  expect(remove).toHaveBeenCalledOnce();
});

test('a deletion that was taken back never happens', async () => {
  const { ended, undo, finish } = deleteUndoably('social_posts', 'a', remove);
  undo();
  await expect(ended).rejects.toThrow(DeletionUndone);
  finish();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(remove).not.toHaveBeenCalled();
});

test('a page that is left deletes at once, and only once', async () => {
  const { ended } = deleteUndoably('social_comments', 'a', remove);
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  await ended;
  await vi.advanceTimersByTimeAsync(10_000);
  expect(deleteWhileLeaving).toHaveBeenCalledOnce();
  expect(remove).not.toHaveBeenCalled();
});
