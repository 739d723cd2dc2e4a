/*
 * Lists a person's posts in one card of the profile page, with the feed's own menu, dialogs and
 * photos. The caller loads the feed and hands it in; the post actions, the dialogs and the button
 * for older posts all get that same object. The posts are drawn as plain rows, and likes and
 * comments are mere counts here.
 */
import { Heart, MessageCircle, Newspaper } from 'lucide-react';
import type { ReactNode } from 'react';
import { Card } from '#/shell/kit/Card.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SubjectChip } from '#/shell/kit/SubjectChip.tsx';
import { formatTimeAgo } from '../feed/feedTexts.ts';
import { usePostDialogs } from '../feed/page/usePostDialogs.tsx';
import { OlderPostsButton } from '../feed/post/OlderPostsButton.tsx';
import { PostMenu, type PostMenuProps } from '../feed/post/PostMenu.tsx';
import { PostPhoto } from '../feed/post/PostPhoto.tsx';
import { StudyStatsPill } from '../feed/post/StudyStatsPill.tsx';
import type { Feed } from '../feed/useFeed.ts';
import { usePostActions } from '../feed/usePostActions.ts';

export function ProfilePosts({ feed, isMe }: { feed: Feed; isMe: boolean }) {
  const { posts, loading, error } = feed;
  const actions = usePostActions(feed);
  // The dialogs are rendered once, at the end of the card, and not in every post. The remaining
  // values are the callbacks that `PostMenu` needs to open them, so they are spread into each row.
  const { dialogs, ...handlers } = usePostDialogs(feed);
  // An error does not hide posts that are already there. The loading line needs an empty list, and
  // the empty state also needs a finished request without an error, so "Noch keine Beiträge" never
  // shows too early.
  return (
    <Card>
      <SectionHeader icon={<Newspaper />} title="Beiträge" />
      {error && <p className="small">Die Beiträge konnten nicht geladen werden.</p>}
      {posts.length === 0 && loading && <LoadingLine>Lädt …</LoadingLine>}
      {posts.length === 0 && !loading && !error && (
        <EmptyState
          compact
          icon={<Newspaper />}
          title="Noch keine Beiträge"
          description={
            isMe
              ? 'Was du auf der Socials-Seite teilst, sammelt sich hier.'
              : 'Sobald diese Person etwas im Feed teilt, taucht es hier auf.'
          }
        />
      )}
      <div className="rows">
        {posts.map((post) => (
          <ProfilePostCard key={post.id} post={post} actions={actions} {...handlers} />
        ))}
      </div>
      <div className="mt-3.5 empty:hidden">
        <OlderPostsButton feed={feed} />
      </div>
      {dialogs}
    </Card>
  );
}

function ProfilePostCard(props: PostMenuProps) {
  const { post } = props;
  // The study time stands in the top row. The photo therefore gets a copy of the post with
  // `studyMin: 0`, which leaves the post in the feed unchanged.
  const { subject, studyMin, likeCount, comments } = post;
  return (
    <article className="grid grid-cols-1 gap-2.5 py-3.5 first:pt-0 last:pb-0">
      <div className="-mr-3 flex flex-wrap items-center gap-2.5">
        <span className="small">{formatTimeAgo(post.createdAt)}</span>
        {subject && <SubjectChip name={subject} color={post.subjectColor} size="sm" />}
        <span className="grow" />
        {studyMin > 0 && <StudyStatsPill minutes={studyMin} streak={0} />}
        <PostMenu {...props} />
      </div>
      <p className="wrap-anywhere whitespace-pre-line">{post.caption}</p>
      {post.photoUrl && (
        <div className="max-h-80 overflow-hidden rounded-md [&_img]:max-h-80">
          <PostPhoto post={{ ...post, studyMin: 0 }} />
        </div>
      )}
      <div className="flex gap-4 font-semibold text-second text-sm empty:hidden">
        <Count icon={<Heart aria-label="Gefällt mir" />} count={likeCount} />
        <Count icon={<MessageCircle aria-label="Kommentare" />} count={comments.length} />
      </div>
    </article>
  );
}

function Count({ icon, count }: { icon: ReactNode; count: number }) {
  // Has to be null and not an empty element: with no likes and no comments the row around both
  // counts stays empty, and `empty:hidden` removes it together with its gap.
  if (count === 0) return null;
  return (
    <span className="flex items-center gap-1.5 *:size-4">
      {icon}
      {count}
    </span>
  );
}
