import { useState } from 'react';
import { useSearchParams } from 'react-router';
import type { Term } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';

/** The half-year whose grades are shown, or "overview" for the whole school year. */
export type GradesTab = Term | 'overview';

/**
 * The tab is the overview if the address contains `view=overview`, else the active half-year.
 * `requestTermSwitch` may ask the pupil first, and leave the half-year as it is.
 */
export function useGradesTab(
  requestTermSwitch: (term: Term) => Promise<void>,
): [tab: GradesTab, choose: (tab: GradesTab) => void] {
  const [query, setQuery] = useSearchParams();
  const activeTerm = useAppStore((state) => state.activeTerm);
  const asksOverview = query.get('view') === 'overview';

  // The address changes a moment after the tap, so the chosen tab is also kept in the state.
  const [isOverview, setIsOverview] = useState(asksOverview);
  const [followed, setFollowed] = useState(asksOverview);
  if (followed !== asksOverview) {
    setFollowed(asksOverview);
    setIsOverview(asksOverview);
  }

  function choose(next: GradesTab) {
    setIsOverview(next === 'overview');
    if (next !== 'overview') void requestTermSwitch(next);
    const nextQuery = new URLSearchParams(query);
    if (next === 'overview') nextQuery.set('view', next);
    else nextQuery.delete('view');
    setQuery(nextQuery, { replace: true });
  }

  return [isOverview ? 'overview' : activeTerm, choose];
}
