import { useEffect } from 'react';

/** Calls `run`, which should be a stable function, whenever the pupil returns to the page. */
export function useOnReturn(run: () => unknown): void {
  useEffect(() => {
    const runInSight = () => document.visibilityState === 'visible' && run();
    document.addEventListener('visibilitychange', runInSight);
    return () => document.removeEventListener('visibilitychange', runInSight);
  }, [run]);
}
