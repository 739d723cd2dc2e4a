import { type ReactNode, Suspense, useCallback, useEffect, useState } from 'react';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import type { ShownHomeDialogs } from './HomeDialogs.tsx';
import {
  type HomeDialogName,
  type OpenHomeDialog,
  OpenHomeDialogContext,
} from './useOpenHomeDialog.ts';

/** Late enough not to delay the first page. */
const PRELOAD_DELAY_MS = 1000;

const HomeDialogs = lazyPart(async () => (await import('./HomeDialogs.tsx')).HomeDialogs);

/**
 * Renders the dialogs that the home page, the capture bar and the search open. It wraps all pages:
 * inside the home page, the dialogs could not open while another page is shown.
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
