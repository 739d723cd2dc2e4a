import { useMemo } from 'react';
import { containsBlockedWord } from '#/data/social/wordFilter.ts';
import {
  type CommentDraft,
  type FeedComment,
  type FeedPost,
  withLike,
  withoutBranch,
  withReactionToggled,
} from './feedPosts.ts';
import {
  createComment,
  deleteComment,
  deletePost,
  reactToComment,
  reactToPost,
  setPostLike,
} from './feedWriteService.ts';
import { deleteUndoably } from './undoableDeletion.ts';
import type { Feed } from './useFeed.ts';

/** Each action takes the post or comment as it was displayed when the pupil tapped. */
export interface PostActions {
  toggleLike(post: FeedPost): void;
  toggleReaction(post: FeedPost, emoji: string): void;
  deletePost(post: FeedPost): void;
  /** Shows the comment once the backend has stored it; fails with a message for the pupil. */
  addComment(post: FeedPost, comment: CommentDraft): Promise<void>;
  toggleCommentReaction(post: FeedPost, comment: FeedComment, emoji: string): void;
  deleteComment(post: FeedPost, comment: FeedComment): void;
}

/** Actions and unchanged posts keep their identity, so only the card of a changed post renders. */
export function usePostActions({ changePosts, tryChange, tryDeletion, reload }: Feed): PostActions {
  return useMemo(() => {
    const inPost =
      ({ id }: FeedPost, change: (post: FeedPost) => FeedPost) =>
      (posts: FeedPost[]) =>
        posts.map((post) => (post.id === id ? change(post) : post));
    const inComments = (post: FeedPost, change: (comments: FeedComment[]) => FeedComment[]) =>
      inPost(post, (current) => ({ ...current, comments: change(current.comments) }));

    return {
      toggleLike(post) {
        void tryChange(
          inPost(post, (current) => withLike(current, !post.myLiked)),
          setPostLike(post.id, !post.myLiked),
        );
      },
      toggleReaction(post, emoji) {
        void tryChange(
          inPost(post, (current) => withReactionToggled(current, emoji)),
          reactToPost(post.id, emoji, post.myReaction),
        );
      },
      deletePost(post) {
        void tryDeletion(
          'Beitrag gelöscht',
          (posts) => posts.filter(({ id }) => id !== post.id),
          deleteUndoably('social_posts', post.id, () => deletePost(post.id, post.photoPath)),
        );
      },
      async addComment(post, draft) {
        if (containsBlockedWord(draft.text)) {
          throw new Error(
            'Dein Kommentar enthält blockierte Begriffe und kann nicht gesendet werden.',
          );
        }
        const creating = createComment(post.id, draft);
        // The comment may be stored, and only the answer lost.
        creating.catch(() => reload());
        const parent = post.comments.find(({ id }) => id === draft.parentId);
        const comment = { ...(await creating), parentAuthorName: parent?.authorName };
        // If the feed was loaded meanwhile, it may already contain the comment.
        changePosts(
          inComments(post, (all) => [...all.filter(({ id }) => id !== comment.id), comment]),
        );
      },
      toggleCommentReaction(post, comment, emoji) {
        const toggle = (other: FeedComment) =>
          other.id === comment.id ? withReactionToggled(other, emoji) : other;
        void tryChange(
          inComments(post, (all) => all.map(toggle)),
          reactToComment(comment.id, emoji, comment.myReaction),
        );
      },
      deleteComment(post, comment) {
        void tryDeletion(
          'Kommentar gelöscht',
          inComments(post, (all) => withoutBranch(all, comment.id)),
          deleteUndoably('social_comments', comment.id, () => deleteComment(comment.id)),
        );
      },
    };
  }, [changePosts, tryChange, tryDeletion, reload]);
}
