import { Heart, MessageCircle, Newspaper } from 'lucide-react';
import type { ReactNode } from 'react';
import { Card } from '#/shell/kit/Card.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SubjectChip } from '#/shell/kit/SubjectChip.tsx';
import type { FeedPost } from '../feed/feedPosts.ts';
import { formatTimeAgo } from '../feed/feedTexts.ts';
import { PostPhoto } from '../feed/post/PostPhoto.tsx';
import { StudyStatsPill } from '../feed/post/StudyStatsPill.tsx';

interface ProfilePostsProps {
  /** Undefined while they load, null if that failed. */
  posts: FeedPost[] | null | undefined;
  isMe: boolean;
}

export function ProfilePosts({ posts, isMe }: ProfilePostsProps) {
  return (
    <Card>
      <SectionHeader icon={<Newspaper />} title="Beiträge" />
      {posts === undefined && <LoadingLine>Lädt …</LoadingLine>}
      {posts === null && <p className="small">Die Beiträge konnten nicht geladen werden.</p>}
      {posts?.length === 0 && (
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
        {posts?.map((post) => (
          <ProfilePostCard key={post.id} post={post} />
        ))}
      </div>
    </Card>
  );
}

function ProfilePostCard({ post }: { post: FeedPost }) {
  const { subject, studyMin, likeCount, comments } = post;
  return (
    <article className="grid grid-cols-1 gap-2.5 py-3.5 first:pt-0 last:pb-0">
      <div className="flex flex-wrap items-center gap-2.5">
        <span className="small">{formatTimeAgo(post.createdAt)}</span>
        {subject && <SubjectChip name={subject} color={post.subjectColor} size="sm" />}
        <span className="grow" />
        {studyMin > 0 && <StudyStatsPill minutes={studyMin} streak={0} />}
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
  if (count === 0) return null;
  return (
    <span className="flex items-center gap-1.5 *:size-4">
      {icon}
      {count}
    </span>
  );
}
