import { useState } from 'react';
import { useSearchParams } from 'react-router';
import type { Term } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';

/** The half-year whose grades are shown, or all of the school year. */
export type GradesTab = Term | 'overview';

/** The tab follows the address, where `?view=overview` names the overview, and the active term. */
export function useGradesTab(): [tab: GradesTab, choose: (tab: GradesTab) => void] {
  const [query, setQuery] = useSearchParams();
  const activeTerm = useAppStore((state) => state.activeTerm);
  const setActiveTerm = useAppStore((state) => state.setActiveTerm);
  const asksOverview = query.get('view') === 'overview';

  const [tab, setTab] = useState<GradesTab>(asksOverview ? 'overview' : activeTerm);
  const [followed, setFollowed] = useState({ asksOverview, activeTerm });
  if (followed.asksOverview !== asksOverview || followed.activeTerm !== activeTerm) {
    setFollowed({ asksOverview, activeTerm });
    if (asksOverview) setTab('overview');
    // A half-year chosen from the overview stays, though it takes a moment to become the active one.
    else if (tab === 'overview' || followed.activeTerm !== activeTerm) setTab(activeTerm);
  }

  function choose(next: GradesTab) {
    setTab(next);
    if (next !== 'overview') void setActiveTerm(next);
    const nextQuery = new URLSearchParams(query);
    if (next === 'overview') nextQuery.set('view', next);
    else nextQuery.delete('view');
    setQuery(nextQuery, { replace: true });
  }

  return [tab, choose];
}
