import { Button } from '#/shell/kit/Button.tsx';
import type { Feed } from '../useFeed.ts';

export function OlderPostsButton({ feed }: { feed: Feed }) {
  if (feed.olderCount === 0) return null;
  return (
    <Button variant="soft" wide busy={feed.loading} onClick={feed.loadOlder}>
      Ältere Beiträge
    </Button>
  );
}
