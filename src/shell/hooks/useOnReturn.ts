import { useEffect } from 'react';

/** Calls `run` whenever the pupil returns to the page. It should stay the same function. */
export function useOnReturn(run: () => unknown): void {
  useEffect(() => {
    const runInSight = () => document.visibilityState === 'visible' && run();
    document.addEventListener('visibilitychange', runInSight);
    return () => document.removeEventListener('visibilitychange', runInSight);
  }, [run]);
}
