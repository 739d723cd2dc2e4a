import './agenda.css';
import { memo, type RefObject, useLayoutEffect, useMemo, useRef } from 'react';
import type { PlanViewProps } from '../days/plan.ts';
import { AgendaDay } from './AgendaDay.tsx';
import { AgendaDayRail } from './AgendaDayRail.tsx';
import { type AgendaWeek, agendaWeeks, weekRangeText } from './agendaDays.ts';
import { daySections } from './useFeedScroll.ts';

const WEEK_NAMES = ['Diese Woche', 'Nächste Woche'];

/** Four weeks, day by day, for a phone. */
export const PlannerAgenda = memo(function PlannerAgenda({ plan, actions }: PlanViewProps) {
  const weeks = useMemo(() => agendaWeeks(plan), [plan]);
  const dates = weeks.flatMap(({ days }) => days.map(({ day }) => day));
  const feed = useRef<HTMLElement>(null);
  useStartAtToday(feed, plan.today, weeks);

  return (
    <div className="relative -mx-(--page-x) min-h-0 flex-1">
      <section ref={feed} className="agenda-feed" aria-label="Unterricht, Aufgaben und Termine">
        {weeks.map(({ monday, days }, index) => (
          <section key={monday} aria-label={`Woche ${weekRangeText(monday)}`}>
            <h2 className="on-page mb-[6px]">
              {WEEK_NAMES[index] ?? weekRangeText(monday)}{' '}
              {WEEK_NAMES[index] && (
                <span className="small font-[450] font-sans tracking-normal">
                  {weekRangeText(monday)}
                </span>
              )}
            </h2>
            {days.map((day) => (
              <AgendaDay key={day.day} {...day} actions={actions} />
            ))}
          </section>
        ))}
      </section>
      <AgendaDayRail dates={dates} today={plan.today} feedRef={feed} />
    </div>
  );
});

/**
 * Each time the agenda appears, such as after the month view, scrolls to today, or back to where the
 * pupil left it earlier on the same day.
 */
function useStartAtToday(
  feedRef: RefObject<HTMLElement | null>,
  today: number,
  weeks: AgendaWeek[],
): void {
  const scrolled = useRef<{ today: number; top: number } | null>(null);
  /** The scroll offset of today, if the feed started there. */
  const started = useRef(Number.NaN);

  useLayoutEffect(() => {
    const feed = feedRef.current;
    if (!feed) return;

    const remember = () => {
      if (feed.clientHeight > 0) scrolled.current = { today, top: feed.scrollTop };
    };
    const start = () => {
      if (feed.clientHeight === 0) return;
      sizes.disconnect();
      const { current: last } = scrolled;
      if (last?.today === today) feed.scrollTop = last.top;
      else started.current = scrollToToday(feed);
      feed.addEventListener('scroll', remember, { passive: true });
    };
    const sizes = new ResizeObserver(start);
    sizes.observe(feed);
    start();

    return () => {
      sizes.disconnect();
      feed.removeEventListener('scroll', remember);
    };
  }, [feedRef, today]);

  // Holidays that load later replace lessons, which moves today's section. Scrolls to it again,
  // unless the pupil has scrolled since.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of `weeks` moves today
  useLayoutEffect(() => {
    const feed = feedRef.current;
    if (feed && feed.scrollTop === started.current) started.current = scrollToToday(feed);
  }, [feedRef, weeks]);
}

/** On a Monday, scrolls to the very top, so that the week's heading is visible, too. */
function scrollToToday(feed: HTMLElement): number {
  const [, ...laterDays] = daySections(feed);
  const today = laterDays.find((section) => section.hasAttribute('aria-current'));
  feed.scrollTop = today?.offsetTop ?? 0;
  return feed.scrollTop;
}
