import { type ReactNode, Suspense, useCallback, useEffect, useState } from 'react';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import type { ShownHomeDialogs } from './HomeDialogs.tsx';
import {
  type HomeDialogName,
  type OpenHomeDialog,
  OpenHomeDialogContext,
} from './useOpenHomeDialog.ts';

/** The first page is drawn and has come to rest by then. */
const PRELOAD_DELAY_MS = 1000;

const HomeDialogs = lazyPart(async () => (await import('./HomeDialogs.tsx')).HomeDialogs);

/**
 * Holds the dialogs of the home page and the capture bar. It is around the pages, not in the home
 * page: that one doesn't render while it is out of sight, and the planner has the bar, too.
 */
export function HomeDialogHost({ children }: { children: ReactNode }) {
  const [shown, setShown] = useState<ShownHomeDialogs | null>(null);
  const open = useCallback<OpenHomeDialog>((name, content) => {
    setShown((before) => ({ openName: name, contents: { ...before?.contents, [name]: content } }));
  }, []);
  const close = (name: HomeDialogName) =>
    setShown((before) => (before?.openName === name ? { ...before, openName: null } : before));

  useEffect(() => {
    const timer = setTimeout(HomeDialogs.preload, PRELOAD_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);

  return (
    <OpenHomeDialogContext value={open}>
      {children}
      <Suspense fallback={null}>
        {shown && <HomeDialogs {...shown} onOpen={open} onClose={close} />}
      </Suspense>
    </OpenHomeDialogContext>
  );
}
