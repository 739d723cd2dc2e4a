import { useEffect, useEffectEvent } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { mayHaveSession } from '../clients/backend.ts';
import { useAppStore } from '../store/store.ts';

/** The address "/demo" starts the demo for whoever has no data yet. */
export function useDemoRoute(): void {
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const canStart = useAppStore(({ loaded, loadFailed }) => loaded && !loadFailed);

  const leave = useEffectEvent(() => navigate('/', { replace: true }));

  useEffect(() => {
    if (canStart && pathname === '/demo') void startDemo().then(leave);
  }, [canStart, pathname]);
}

async function startDemo(): Promise<void> {
  const { settings, load } = useAppStore.getState();
  // A stored login counts while it is being restored, too: the demo must not end in an account.
  if (mayHaveSession() || settings?.onboarded) return;
  try {
    const { loadDemoData } = await import('../demo/demoService.ts');
    await loadDemoData({ asDemoMode: true });
    await load();
  } catch (error) {
    console.warn('startDemo error:', error);
  }
}
