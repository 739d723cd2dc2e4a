import { useEffect, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { DEMO_FEED_POSTS } from '../feed/demoFeed.ts';
import type { FeedPost } from '../feed/feedPosts.ts';
import { fetchFeed } from '../feed/feedService.ts';

/** The person's posts among the newest of the feed; null while they load. */
export function useProfilePosts(userId: string | undefined): FeedPost[] | null {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const [feed, setFeed] = useState<FeedPost[] | null>(null);

  useEffect(() => {
    if (isSignedIn) void fetchFeed().then(setFeed);
  }, [isSignedIn]);

  // Without an account, only the demo's friends have a profile.
  const posts = isSignedIn ? feed : DEMO_FEED_POSTS;
  return posts?.filter((post) => post.userId === userId) ?? null;
}
