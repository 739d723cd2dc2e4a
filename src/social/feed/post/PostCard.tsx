import { memo, useState } from 'react';
import { Link } from 'react-router';
import { useNow } from '#/shell/hooks/useNow.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { SubjectChip } from '#/shell/kit/SubjectChip.tsx';
import type { FeedPost } from '../feedPosts.ts';
import { formatTimeAgo } from '../feedTexts.ts';
import { CommentThread } from './CommentThread.tsx';
import { PostMenu, type PostMenuProps } from './PostMenu.tsx';
import { PostPhoto } from './PostPhoto.tsx';
import { ReactionBar } from './ReactionBar.tsx';
import { StudyStatsPill } from './StudyStatsPill.tsx';

interface PostCardProps extends PostMenuProps {
  quickReactions: string[];
  onPickEmoji: (emoji: string) => void;
}

export const PostCard = memo(function PostCard(props: PostCardProps) {
  const { post, actions, onReport } = props;
  const [isThreadOpen, setIsThreadOpen] = useState(false);

  return (
    <article
      className="card arrives overflow-hidden p-0"
      aria-label={`Beitrag von ${post.authorName}`}
    >
      <div className="flex flex-wrap items-center justify-end gap-x-2 py-2.5 pr-1.5 pl-4">
        <AuthorLink post={post} />
        <div className="flex items-center gap-2">
          {post.subject && (
            <span className="flex max-w-32 sm:max-w-56">
              <SubjectChip name={post.subject} color={post.subjectColor} />
            </span>
          )}
          <PostMenu {...props} />
        </div>
      </div>
      {post.caption && (
        <p className="wrap-anywhere mx-4 mb-3.5 whitespace-pre-line text-[1rem] text-body leading-normal">
          {post.caption}
        </p>
      )}
      {post.photoUrl && <PostPhoto post={post} />}
      {!post.photoUrl && post.studyMin > 0 && (
        <p className="mx-4">
          <StudyStatsPill minutes={post.studyMin} streak={post.streak} />
        </p>
      )}
      <ReactionBar
        post={post}
        quickReactions={props.quickReactions}
        onToggleLike={() => actions.toggleLike(post)}
        onToggleReaction={(emoji) => actions.toggleReaction(post, emoji)}
        onPick={props.onPickEmoji}
        onComment={() => setIsThreadOpen(!isThreadOpen)}
      />
      <CommentThread
        post={post}
        open={isThreadOpen}
        onOpen={() => setIsThreadOpen(true)}
        actions={actions}
        onReport={(commentId) => onReport({ postId: post.id, commentId })}
      />
    </article>
  );
});

function AuthorLink({ post }: { post: FeedPost }) {
  const now = useNow();
  return (
    <Link
      className="flex min-h-11 grow basis-36 items-center gap-3 rounded-sm"
      to={post.mine ? '/profil' : `/freunde/${post.userId}`}
      title={`Profil von ${post.authorName}`}
    >
      <Avatar name={post.authorName} avatarUrl={post.authorAvatar} />
      <span className="grow">
        <b className="title">
          {post.authorName}
          {post.mine && <span className="font-medium text-muted"> · du</span>}
        </b>
        <span className="meta">{formatTimeAgo(post.createdAt, now.getTime())}</span>
      </span>
    </Link>
  );
}
