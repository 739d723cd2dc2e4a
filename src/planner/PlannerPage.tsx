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
  // Kept here, so that both layouts are as they were after the device has been turned twice.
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

/** A link can name the view: `?view=month` or `?view=week`. */
function useLinkedView(show: (isMonth: boolean) => void) {
  const [query] = useSearchParams();
  const { key } = useLocation();
  const view = query.get('view');
  // Remembers the visit, not the view: going back keeps the pupil's own choice, and the same link
  // works twice.
  const [followed, setFollowed] = useState<string | null>(null);
  if (key === followed || (view !== 'month' && view !== 'week')) return;
  setFollowed(key);
  show(view === 'month');
}
