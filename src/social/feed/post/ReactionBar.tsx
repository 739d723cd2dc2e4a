import { Heart, MessageCircle } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import { AddReactionButton } from '../../reactions/AddReactionButton.tsx';
import { ReactionChips } from '../../reactions/ReactionChips.tsx';
import type { FeedPost } from '../feedPosts.ts';

interface ReactionBarProps {
  post: FeedPost;
  quickReactions: string[];
  onToggleLike: () => void;
  onToggleReaction: (emoji: string) => void;
  /** Called after a choice in the full picker, in addition to `onToggleReaction`. */
  onPick: (emoji: string) => void;
  onComment: () => void;
}

export function ReactionBar(props: ReactionBarProps) {
  const { post, onToggleReaction } = props;
  const total = Object.values(post.reactions).reduce((sum, count) => sum + count, 0);
  const unused = props.quickReactions.filter((emoji) => !post.reactions[emoji]);

  function pick(emoji: string) {
    onToggleReaction(emoji);
    props.onPick(emoji);
  }

  return (
    <div className="m-3 flex flex-wrap items-center gap-1.5">
      <LikeButton post={post} onToggle={props.onToggleLike} />
      <ReactionChips
        reactions={post.reactions}
        myReaction={post.myReaction}
        onToggle={onToggleReaction}
      />
      <AddReactionButton label="Alle Emojis" side="above" onPick={pick} />
      {unused.map((emoji) => (
        <button
          key={emoji}
          type="button"
          className="reaction-pill is-quick"
          title="Reagieren"
          onClick={() => onToggleReaction(emoji)}
        >
          {emoji}
        </button>
      ))}
      <div className="flex flex-auto flex-wrap items-center justify-between gap-2">
        <button
          type="button"
          className="reaction-pill bg-transparent px-2"
          onClick={props.onComment}
        >
          <MessageCircle />
          Kommentieren
        </button>
        {total > 0 && (
          <span className="small px-1">{countOf(total, 'Reaktion', 'Reaktionen')}</span>
        )}
      </div>
    </div>
  );
}

function LikeButton({ post, onToggle }: { post: FeedPost; onToggle: () => void }) {
  return (
    <button
      type="button"
      className="reaction-pill is-like tone"
      style={{ '--tone': 'var(--hue-rose)' }}
      aria-pressed={post.myLiked}
      onClick={onToggle}
    >
      <Heart />
      <span className="vh">{post.myLiked ? 'Like entfernen' : 'Beitrag liken'}</span>{' '}
      {post.likeCount > 0 && post.likeCount}
    </button>
  );
}
