import { useState } from 'react';
import { useLocation, useSearchParams } from 'react-router';
import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { usePlan } from './days/usePlan.ts';
import { NarrowPlanner } from './page/NarrowPlanner.tsx';
import { PlannerDialogs } from './page/PlannerDialogs.tsx';
import { usePlannerDialogs } from './page/usePlannerDialogs.ts';
import { useShownPeriod } from './page/useShownPeriod.ts';
import { WidePlanner, type WideView } from './page/WidePlanner.tsx';
import { useInboxAutoShow } from './tasks/useInboxAutoShow.ts';

/** The timetable, tasks, tests, absences and holidays on a calendar. */
export function PlannerPage() {
  const plan = usePlan();
  const period = useShownPeriod(plan.today);
  const { dialog, list, commands } = usePlannerDialogs();
  const isWide = useMediaQuery('(min-width: 768px)');
  // Stored here, so that turning the device does not reset the view of either layout.
  const [wideView, setWideView] = useState<WideView>('woche');
  const [showsMonth, setShowsMonth] = useState(false);
  useLinkedView((isMonth) => {
    setWideView(isMonth ? 'monat' : 'woche');
    setShowsMonth(isMonth);
  });
  useInboxAutoShow();

  const common = { plan, period, commands };
  return (
    <>
      {isWide ? (
        <WidePlanner {...common} view={wideView} onViewChange={setWideView} />
      ) : (
        <NarrowPlanner
          {...common}
          list={list}
          showsMonth={showsMonth}
          onShowsMonthChange={setShowsMonth}
        />
      )}
      <PlannerDialogs dialog={dialog} commands={commands} />
    </>
  );
}

/** Applies the view that a link requests with `?view=month` or `?view=week`. */
function useLinkedView(show: (isMonth: boolean) => void) {
  const [query] = useSearchParams();
  const { key } = useLocation();
  const view = query.get('view');
  // The `key` of the visit whose link was applied. This page stays mounted, so going back to that
  // visit keeps the view that the pupil has chosen since. Tapping the link again is a new visit.
  const [followed, setFollowed] = useState<string | null>(null);
  if (key === followed || (view !== 'month' && view !== 'week')) return;
  setFollowed(key);
  show(view === 'month');
}
