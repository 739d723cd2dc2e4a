import './feedScreen.css';
import { Plus, RefreshCw } from 'lucide-react';
import { type ReactNode, Suspense, useState } from 'react';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { FriendStoryStrip } from '../../bar/FriendStoryStrip.tsx';
import { FriendSuggestionsCard } from '../../bar/FriendSuggestionsCard.tsx';
import { FriendsBar } from '../../bar/FriendsBar.tsx';
import type { AddFriendTab } from '../../friends/AddFriendSheet.tsx';
import { FriendCodeCard } from '../../friends/FriendCodeCard.tsx';
import { IncomingRequestsCard } from '../../friends/IncomingRequestsCard.tsx';
import { PostComposer } from '../composer/PostComposer.tsx';
import { type Feed, useFeed } from '../useFeed.ts';
import { FeedLayout } from './FeedLayout.tsx';
import { MyProfileDialog } from './MyProfileDialog.tsx';
import { NoFriendsCard } from './NoFriendsCard.tsx';
import { EmptyFeed, PostList } from './PostList.tsx';

const THREE_COLUMNS_QUERY = '(min-width: 1024px)';
const WIDE_RAIL_QUERY = '(min-width: 1280px)';

const AddFriendSheet = lazyPart(
  async () => (await import('../../friends/AddFriendSheet.tsx')).AddFriendSheet,
  () => null,
);

interface FeedScreenProps {
  /** Absent in the demo. */
  userId?: string;
  leaderboard: ReactNode;
}

/** The composer must stay mounted when `isWide` changes, or a new post's text would be lost. */
export function FeedScreen({ userId, leaderboard }: FeedScreenProps) {
  const feed = useFeed(userId);
  const showsFriends = useFeatureFlags().friends;
  const isWide = useMediaQuery(THREE_COLUMNS_QUERY);
  const rail = useRailCollapse();
  const [isComposing, setIsComposing] = useState(false);
  const [isProfileOpen, setIsProfileOpen] = useState(false);
  const [sheet, setSheet] = useState<{ open: boolean; initialTab: AddFriendTab }>();
  const addFriend = (initialTab: AddFriendTab) => setSheet({ open: true, initialTab });
  const compose = () => setIsComposing(true);
  const hasNoFriends = useAppStore(
    (state) => state.myProfile !== null && state.friends.length === 0,
  );
  // Nobody could see a post, so the page offers to add friends, not to write one.
  const isAlone = showsFriends && hasNoFriends && feed.posts.length === 0 && !isComposing;

  return (
    <FeedLayout
      className="feed-screen"
      actions={userId && <HeaderActions feed={feed} onCompose={isAlone ? undefined : compose} />}
    >
      <div className="feed-columns">
        {isWide && showsFriends && (
          <aside className="feed-side" aria-label="Freunde gerade">
            <FriendsBar {...rail} />
          </aside>
        )}
        <div className="stack grow">
          {!isWide && showsFriends && (
            <FriendStoryStrip
              onOpenMyProfile={() => setIsProfileOpen(true)}
              onAddFriend={() => addFriend('manual')}
            />
          )}
          {!isAlone && (
            <PostComposer
              open={isComposing}
              setOpen={setIsComposing}
              posts={feed.posts}
              onCreated={(post) =>
                feed.changePosts((posts) => [post, ...posts.filter(({ id }) => id !== post.id)])
              }
            />
          )}
          {!isWide && <IncomingRequestsCard />}
          <PostList
            feed={feed}
            empty={
              isAlone ? (
                <NoFriendsCard onAddFriend={addFriend} />
              ) : (
                <EmptyFeed onCompose={compose} />
              )
            }
          />
          {!isWide && showsFriends && <FriendSuggestionsCard />}
        </div>
        {isWide && (
          <aside className="feed-side" aria-label="Freunde finden und vergleichen">
            <div className="stack w-80">
              {!isAlone && (
                <FriendCodeCard
                  onOpenQr={() => addFriend('friend')}
                  onAddFriend={() => addFriend('manual')}
                />
              )}
              {showsFriends && <IncomingRequestsCard />}
              {leaderboard}
              {showsFriends && <FriendSuggestionsCard />}
            </div>
          </aside>
        )}
      </div>
      <MyProfileDialog
        open={isProfileOpen}
        onClose={() => setIsProfileOpen(false)}
        onAddFriend={addFriend}
      />
      <Suspense>
        {sheet && <AddFriendSheet {...sheet} onClose={() => setSheet({ ...sheet, open: false })} />}
      </Suspense>
    </FeedLayout>
  );
}

function HeaderActions({ feed, onCompose }: { feed: Feed; onCompose?: () => void }) {
  return (
    <div className="flex gap-3">
      <Button
        icon={<RefreshCw />}
        title="Aktualisieren"
        busy={feed.loading}
        onClick={feed.reload}
      />
      {onCompose && (
        <Button variant="primary" icon={<Plus />} onClick={onCompose}>
          Posten
        </Button>
      )}
    </div>
  );
}

/** The friends bar is collapsed in a narrow window, until the pupil toggles it by hand. */
function useRailCollapse() {
  const hasRoom = useMediaQuery(WIDE_RAIL_QUERY);
  const [choice, setChoice] = useState<boolean>();
  const collapsed = choice ?? !hasRoom;
  return { collapsed, onToggleCollapsed: () => setChoice(!collapsed) };
}
