import { memo, useEffect, useRef, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { StatsCard, StatsCardEmpty } from './StatsCard.tsx';
import { StudySessionRow } from './StudySessionRow.tsx';

/** A school year can have thousands of sessions, so the list grows as it is scrolled. */
const ROWS_PER_STEP = 20;

const SessionRow = memo(StudySessionRow);

export function PastSessionsCard({ className }: { className?: string }) {
  const sessions = useAppStore((state) => state.focusSessions);
  const [shownCount, setShownCount] = useState(ROWS_PER_STEP);
  const listEnd = useRef<HTMLDivElement>(null);
  const hasMore = sessions.length > shownCount;

  useEffect(() => {
    if (!hasMore || !listEnd.current) return;
    const observer = new IntersectionObserver((entries) => {
      if (entries.some((entry) => entry.isIntersecting)) setShownCount(shownCount + ROWS_PER_STEP);
    });
    observer.observe(listEnd.current);
    return () => observer.disconnect();
  }, [hasMore, shownCount]);

  return (
    <StatsCard label="Verlauf" title="Vergangene Sessions" className={className}>
      {sessions.length === 0 && <StatsCardEmpty>Noch keine Sessions.</StatsCardEmpty>}
      <div className="relative">
        <ul className="rows">
          {sessions.slice(0, shownCount).map((session) => (
            <li key={session.id}>
              <SessionRow session={session} />
            </li>
          ))}
        </ul>
        {hasMore && (
          <div ref={listEnd} className="pointer-events-none absolute bottom-0 h-120 w-px" />
        )}
      </div>
    </StatsCard>
  );
}
