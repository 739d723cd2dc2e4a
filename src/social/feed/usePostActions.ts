import { useMemo } from 'react';
import { containsBlockedWord } from '#/data/social/wordFilter.ts';
import {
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
import type { Feed } from './useFeed.ts';

/** Each takes the post or comment as the pupil saw it at the tap. */
export interface PostActions {
  toggleLike(post: FeedPost): void;
  toggleReaction(post: FeedPost, emoji: string): void;
  deletePost(post: FeedPost): void;
  /** Shows the comment once the backend has it; fails with a sentence for the pupil. */
  addComment(post: FeedPost, text: string, parent: FeedComment | null): Promise<void>;
  toggleCommentReaction(post: FeedPost, comment: FeedComment, emoji: string): void;
  deleteComment(post: FeedPost, comment: FeedComment): void;
}

/**
 * The list changes at once, and a write that fails reloads it. The actions and all other posts keep
 * their identity, so only the card that changed renders.
 */
export function usePostActions({ setPosts, reload }: Feed): PostActions {
  return useMemo(() => {
    const reloadOnFailure = (write: Promise<unknown>) => void write.catch(() => reload());
    const changePost = ({ id }: FeedPost, change: (post: FeedPost) => FeedPost) =>
      setPosts((posts) => posts.map((post) => (post.id === id ? change(post) : post)));
    const changeComments = (post: FeedPost, change: (comments: FeedComment[]) => FeedComment[]) =>
      changePost(post, (current) => ({ ...current, comments: change(current.comments) }));

    return {
      toggleLike(post) {
        changePost(post, (current) => withLike(current, !post.myLiked));
        reloadOnFailure(setPostLike(post.id, !post.myLiked));
      },
      toggleReaction(post, emoji) {
        changePost(post, (current) => withReactionToggled(current, emoji));
        reloadOnFailure(reactToPost(post.id, emoji, post.myReaction));
      },
      deletePost(post) {
        setPosts((posts) => posts.filter(({ id }) => id !== post.id));
        reloadOnFailure(deletePost(post.id, post.photoPath));
      },
      async addComment(post, text, parent) {
        if (containsBlockedWord(text)) {
          throw new Error(
            'Dein Kommentar enthält blockierte Begriffe und kann nicht gesendet werden.',
          );
        }
        const creating = createComment(post.id, text, parent?.id ?? null);
        reloadOnFailure(creating);
        const comment = { ...(await creating), parentAuthorName: parent?.authorName };
        // A load that ran meanwhile may have brought it already.
        changeComments(post, (all) => [...all.filter(({ id }) => id !== comment.id), comment]);
      },
      toggleCommentReaction(post, comment, emoji) {
        changeComments(post, (all) =>
          all.map((other) => (other.id === comment.id ? withReactionToggled(other, emoji) : other)),
        );
        reloadOnFailure(reactToComment(comment.id, emoji, comment.myReaction));
      },
      deleteComment(post, comment) {
        changeComments(post, (all) => withoutBranch(all, comment.id));
        reloadOnFailure(deleteComment(comment.id));
      },
    };
  }, [setPosts, reload]);
}
