import { useEffect, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';

/**
 * Opens the record that `?open=` in the address names. Calls `open` after every render, as records
 * may still load, until it returns true because it has found the id. Then removes the query.
 */
export function useOpenParam(open: (id: string) => boolean): void {
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const lastOpened = useRef<string | null>(null);

  useEffect(() => {
    const id = new URLSearchParams(search).get('open');
    // The query was removed, so a later link to the same record has to open it again.
    if (!id) lastOpened.current = null;
    if (!id || id === lastOpened.current || !open(id)) return;
    lastOpened.current = id;
    navigate(pathname, { replace: true });
  });
}
