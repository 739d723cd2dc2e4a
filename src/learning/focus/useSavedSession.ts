import { useEffect, useState } from 'react';
import { FOCUS_SESSION_END_EVENT, type FocusSessionEndDetail } from './finishService.ts';

/** The focus session that was saved while this page was shown; null again after `dismiss`. */
export function useSavedSession(): [saved: FocusSessionEndDetail | null, dismiss: () => void] {
  const [saved, setSaved] = useState<FocusSessionEndDetail | null>(null);
  useEffect(() => {
    const show = (event: Event) => setSaved((event as CustomEvent<FocusSessionEndDetail>).detail);
    window.addEventListener(FOCUS_SESSION_END_EVENT, show);
    return () => window.removeEventListener(FOCUS_SESSION_END_EVENT, show);
  }, []);
  return [saved, () => setSaved(null)];
}
