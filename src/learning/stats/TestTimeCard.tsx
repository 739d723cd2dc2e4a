import { useMemo } from 'react';
import { useToday } from '#/data/hooks/useToday.ts';
import { useAppStore } from '#/data/store/store.ts';
import { studiedTimeText } from '#/data/study/studyTotals.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { gradeTitle } from '#/grades/rules/gradeKinds.ts';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { dayMonthNumbers } from './calendarWeeks.ts';
import { StatsCard, StatsCardEmpty } from './StatsCard.tsx';
import { testStudyTotals } from './subjectStudyTotals.ts';
import './timeTables.css';

export function TestTimeCard({ className }: { className?: string }) {
  const sessions = useAppStore((state) => state.focusSessions);
  const grades = useAppStore((state) => state.grades);
  const subjects = useAppStore((state) => state.subjects);
  const { config } = useGradingSettings();
  const today = useToday();
  const rows = useMemo(() => testStudyTotals(sessions, grades), [sessions, grades]);
  const longestMs = Math.max(1, ...rows.map(({ ms }) => ms));

  return (
    <StatsCard label="Prüfungen" title="Lernzeit pro Test" className={className}>
      {rows.length === 0 && (
        <StatsCardEmpty>
          Noch keine Lernzeit mit Test. Wähl beim Timer einen Test aus, dann zählt sie hier.
        </StatsCardEmpty>
      )}
      <ul className="rows">
        {rows.map(({ test, ms }) => {
          const subject = subjects.find(({ id }) => id === test.subjectId);
          const title = gradeTitle(test, config);
          return (
            <li
              key={test.id}
              className="test-time tone"
              style={{ '--tone': subject?.color }}
              title={`${title}: ${studiedTimeText(ms)}`}
            >
              <i className="dot size-3" />
              <span className="grow">
                <b className="title">{title}</b>
                <span className="meta">
                  {subject?.name ?? 'Ohne Fach'} · {dayMonthNumbers(test.date)}
                  {test.isPending && (test.date < today ? ' · Note fehlt' : ' · steht an')}
                </span>
              </span>
              <ProgressBar
                percent={(100 * ms) / longestMs}
                label={title}
                className="study-time-bar"
              />
              <b className="title num whitespace-nowrap text-right">{studiedTimeText(ms)}</b>
            </li>
          );
        })}
      </ul>
    </StatsCard>
  );
}
