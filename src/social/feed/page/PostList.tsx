import { Plus, Sprout, TriangleAlert } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useFlash } from '#/shell/hooks/useFlash.ts';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { EmptyCard } from '#/shell/kit/EmptyState.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Toast } from '#/shell/kit/Toast.tsx';
import { useQuickReactions } from '../../reactions/useQuickReactions.ts';
import { PostCard, type ReportTarget } from '../post/PostCard.tsx';
import type { Feed } from '../useFeed.ts';
import { usePostActions } from '../usePostActions.ts';
import { BlockUserDialog } from './BlockUserDialog.tsx';
import { ReportContentDialog } from './ReportContentDialog.tsx';

const TOAST_MS = 4000;

/** The posts, or `empty` in their place, with the dialogs to report and to block. */
export function PostList({ feed, empty }: { feed: Feed; empty: ReactNode }) {
  const { posts, loading, error, reload } = feed;
  const actions = usePostActions(feed);
  const { quickReactions, recordQuickReaction } = useQuickReactions();
  const [reportTarget, setReportTarget] = useState<ReportTarget | null>(null);
  const [blockTarget, setBlockTarget] = useState<string | null>(null);
  const [isReported, showReported] = useFlash(TOAST_MS);
  const [isBlocked, showBlocked] = useFlash(TOAST_MS);
  const reportKey = useFormKey(reportTarget !== null, undefined);
  const blockKey = useFormKey(blockTarget !== null, undefined);

  function finishBlock() {
    void reload();
    showBlocked();
  }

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
          onReport={setReportTarget}
          onBlock={setBlockTarget}
        />
      ))}
      <ReportContentDialog
        key={`report-${reportKey}`}
        target={reportTarget}
        onClose={() => setReportTarget(null)}
        onReported={showReported}
      />
      <BlockUserDialog
        key={`block-${blockKey}`}
        userId={blockTarget}
        onClose={() => setBlockTarget(null)}
        onBlocked={finishBlock}
      />
      {isReported && <Toast>Der Inhalt wurde erfolgreich gemeldet und wird von uns geprüft.</Toast>}
      {isBlocked && <Toast>Nutzer wurde erfolgreich blockiert.</Toast>}
      {feed.failure && <Toast icon={<TriangleAlert />}>{feed.failure}</Toast>}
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
