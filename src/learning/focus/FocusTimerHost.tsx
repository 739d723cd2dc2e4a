import { Suspense, useEffect, useSyncExternalStore } from 'react';
import { useLocation } from 'react-router';
import { useAppStore } from '#/data/store/store.ts';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { isPublicPath, normalizePath } from '#/shell/links/paths.ts';
import { startFocusTimerEngine } from './engineService.ts';
import { getOpenFocusSessionSnapshot, subscribeOpenFocusSession } from './openSessionService.ts';

const FocusRecoveryDialog = lazyPart(
  async () => (await import('./FocusRecoveryDialog.tsx')).FocusRecoveryDialog,
  () => null,
);

/** Runs the timer on every screen. If it stopped at its limit, asks how long the pupil studied. */
export function FocusTimerHost() {
  useEffect(() => startFocusTimerEngine(useAppStore), []);
  const session = useSyncExternalStore(subscribeOpenFocusSession, getOpenFocusSessionSnapshot);
  const { pathname, search } = useLocation();

  if (!session || isPublicPath(normalizePath(pathname), search)) return null;
  return (
    <Suspense fallback={null}>
      <FocusRecoveryDialog key={session.startedAt} session={session} />
    </Suspense>
  );
}
