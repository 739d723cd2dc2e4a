import { useSyncExternalStore } from 'react';

/** False when the device knows that it has no network; true does not promise that one works. */
export function useIsOnline(): boolean {
  return useSyncExternalStore(subscribe, () => navigator.onLine);
}

function subscribe(onChange: () => void): () => void {
  const listening = new AbortController();
  for (const event of ['online', 'offline']) {
    window.addEventListener(event, onChange, { signal: listening.signal });
  }
  return () => listening.abort();
}
