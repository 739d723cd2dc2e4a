import './pinnedCapture.css';
import type { ReactNode } from 'react';
import { useShowTasksStore } from '#/planner/tasks/useShowTasksStore.ts';
import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { MAIN_TAB_PATHS } from '#/shell/navigation/mainTabs.ts';

const PINNED_CAPTURE_ROUTES = ['/planen', '/'];
const PINNED_CAPTURE_SPAN =
  Math.max(...PINNED_CAPTURE_ROUTES.map((path) => MAIN_TAB_PATHS.indexOf(path))) + 1;

/**
 * Holds the capture bar above the first pages of the carousel. The bar is sticky: it stays in place
 * while the pupil swipes between these pages, and scrolls away with the last of them.
 */
export function PinnedQuickCapture({ path, children }: { path: string; children: ReactNode }) {
  const isWideLayout = useMediaQuery('(min-width: 768px)');
  const showTasks = useShowTasksStore((state) => state.showTasks);
  const isOnPlanner = path === '/planen';
  const isHidden = isOnPlanner && isWideLayout && !showTasks;
  const isAway = isHidden || !PINNED_CAPTURE_ROUTES.includes(path);

  return (
    <div
      className="pinned-quick-capture"
      style={{ '--capture-span': PINNED_CAPTURE_SPAN }}
      inert={isAway}
      aria-hidden={isAway || undefined}
    >
      <div className="pinned-quick-capture-strip">
        <div
          className={classNames(
            'pinned-quick-capture-width',
            isOnPlanner && 'is-planen',
            isHidden && 'opacity-0',
          )}
        >
          {children}
        </div>
      </div>
    </div>
  );
}
