import { type RefObject, useEffect, useRef } from 'react';
import { useSearchParams } from 'react-router';

const FLASH_MS = 2400;

/** Scrolls to the row `setting-…` named by `?highlight=` in the address, and lets it flash once. */
export function useHighlight(page: RefObject<HTMLElement | null>): void {
  const [query, setQuery] = useSearchParams();
  const name = query.get('highlight');
  const lastShown = useRef<string | null>(null);

  useEffect(() => {
    if (!name || name === lastShown.current || !page.current) return;

    function show(): boolean {
      const row = document.getElementById(`setting-${name}`);
      if (!row) return false;
      lastShown.current = name;
      flash(row);
      setQuery(withoutHighlight, { replace: true });
      return true;
    }

    if (show()) return;
    // The row may appear later: when its section has loaded, or when another setting shows it.
    const watcher = new MutationObserver(() => show() && watcher.disconnect());
    watcher.observe(page.current, { subtree: true, childList: true, attributeFilter: ['id'] });
    return () => watcher.disconnect();
  }, [name, page, setQuery]);
}

function flash(row: HTMLElement): void {
  row.scrollIntoView({ behavior: 'smooth', block: 'center' });
  row.classList.add('setting-flash');
  setTimeout(() => row.classList.remove('setting-flash'), FLASH_MS);
}

function withoutHighlight(query: URLSearchParams): URLSearchParams {
  const next = new URLSearchParams(query);
  next.delete('highlight');
  return next;
}
