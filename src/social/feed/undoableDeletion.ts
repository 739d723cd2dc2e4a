import { deleteWhileLeaving } from '#/data/services/leavingPageService.ts';

const UNDO_MS = 6000;

/** The pupil has taken a deletion back. */
export class DeletionUndone extends Error {}

export interface UndoableDeletion {
  /** Ends with the deletion; fails with `DeletionUndone` if the pupil takes it back. */
  ended: Promise<void>;
  undo: () => void;
  /** Deletes at once. Does nothing after the end. */
  finish: () => void;
}

/**
 * Deletes a post or comment after some seconds, until which the pupil can take that back. A page
 * that is left deletes at once, because nobody would do it later.
 */
export function deleteUndoably(
  table: 'social_posts' | 'social_comments',
  id: string,
  remove: () => Promise<void>,
): UndoableDeletion {
  let end = (_outcome: () => Promise<void>) => {};
  const ended = new Promise<void>((resolve) => {
    const leave = () => {
      if (document.hidden) end(() => deleteWhileLeaving(() => `${table}?id=eq.${id}`));
    };
    const timer = setTimeout(() => end(remove), UNDO_MS);
    document.addEventListener('visibilitychange', leave);
    end = (outcome) => {
      end = () => {};
      clearTimeout(timer);
      document.removeEventListener('visibilitychange', leave);
      resolve(outcome());
    };
  });
  return {
    ended,
    undo: () => end(() => Promise.reject(new DeletionUndone())),
    finish: () => end(remove),
  };
}
