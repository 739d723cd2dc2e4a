import { Plus, Sprout } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { EmptyCard } from '#/shell/kit/EmptyState.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { useQuickReactions } from '../../reactions/useQuickReactions.ts';
import { OlderPostsButton } from '../post/OlderPostsButton.tsx';
import { PostCard } from '../post/PostCard.tsx';
import type { Feed } from '../useFeed.ts';
import { usePostActions } from '../usePostActions.ts';
import { usePostDialogs } from './usePostDialogs.tsx';

/** The posts, or `empty` in their place. */
export function PostList({ feed, empty }: { feed: Feed; empty: ReactNode }) {
  const { posts, loading, error, reload } = feed;
  const actions = usePostActions(feed);
  const { quickReactions, recordQuickReaction } = useQuickReactions();
  const { dialogs, ...handlers } = usePostDialogs(feed);

  return (
    <>
      {error && <FeedFailure onRetry={reload} />}
      {posts.length === 0 && loading && (
        <Card className="grid place-items-center py-10">
          <LoadingLine>Lädt …</LoadingLine>
        </Card>
      )}
      {posts.length === 0 && !loading && !error && empty}
      {posts.map((post) => (
        <PostCard
          key={post.id}
          post={post}
          actions={actions}
          quickReactions={quickReactions}
          onPickEmoji={recordQuickReaction}
          {...handlers}
        />
      ))}
      <OlderPostsButton feed={feed} />
      {dialogs}
    </>
  );
}

function FeedFailure({ onRetry }: { onRetry: () => void }) {
  return (
    <Card tone="var(--hue-red)" className="flex items-center gap-3 py-2.5">
      <p className="grow font-medium text-tone-text" role="alert">
        Feed konnte nicht geladen werden.
      </p>
      <Button variant="tone" size="sm" onClick={onRetry}>
        Erneut
      </Button>
    </Card>
  );
}

export function EmptyFeed({ onCompose }: { onCompose: () => void }) {
  return (
    <EmptyCard
      icon={<Sprout />}
      title="Sei der/die Erste"
      description="Teile deinen Lernfortschritt – ein Foto vom Schreibtisch, deine Notizen oder einfach, woran du gerade arbeitest."
      action={
        <Button variant="soft" icon={<Plus />} onClick={onCompose}>
          Ersten Post teilen
        </Button>
      }
    />
  );
}
