import { useEffect, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';

/**
 * Opens what `?open=` in the address names. `open` tells whether it found the id; the address loses
 * its query then. Until then it is asked again after every render, as records may still arrive.
 */
export function useOpenParam(open: (id: string) => boolean): void {
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const lastOpened = useRef<string | null>(null);

  useEffect(() => {
    const id = new URLSearchParams(search).get('open');
    // Without this, a second link to the same record would open nothing.
    if (!id) lastOpened.current = null;
    if (!id || id === lastOpened.current || !open(id)) return;
    lastOpened.current = id;
    navigate(pathname, { replace: true });
  });
}
