import { Ban, Ellipsis, Flag, Trash2 } from 'lucide-react';
import { ActionMenu, type MenuEntry } from '#/shell/kit/ActionMenu.tsx';
import type { FeedPost } from '../feedPosts.ts';
import type { PostActions } from '../usePostActions.ts';

export interface ReportTarget {
  postId: string;
  /** Null when the post itself is reported. */
  commentId: string | null;
}

export interface PostMenuProps {
  post: FeedPost;
  actions: PostActions;
  onReport: (target: ReportTarget) => void;
  onBlock: (userId: string) => void;
}

export function PostMenu(props: PostMenuProps) {
  return (
    <ActionMenu
      variant="text"
      className="text-muted"
      icon={<Ellipsis />}
      label="Mehr"
      entries={menuEntries(props)}
    />
  );
}

function menuEntries({ post, actions, onReport, onBlock }: PostMenuProps): MenuEntry[] {
  if (post.mine) {
    return [
      { label: 'Löschen', icon: <Trash2 />, danger: true, action: () => actions.deletePost(post) },
    ];
  }
  return [
    {
      label: 'Melden',
      icon: <Flag />,
      action: () => onReport({ postId: post.id, commentId: null }),
    },
    { label: 'Blockieren', icon: <Ban />, danger: true, action: () => onBlock(post.userId) },
  ];
}
