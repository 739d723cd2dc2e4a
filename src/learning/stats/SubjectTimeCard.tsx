import { useMemo, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { weekStartMonday } from '#/data/study/studyPeriods.ts';
import { studiedTimeText } from '#/data/study/studyTotals.ts';
import { formatAverage } from '#/data/subjects/gradeDisplay.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { subjectAverage } from '#/grades/rules/averages.ts';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import { StatsCard, StatsCardEmpty } from './StatsCard.tsx';
import { type SubjectStudyTotals, subjectStudyTotals } from './subjectStudyTotals.ts';
import './timeTables.css';

const SHOWN_SUBJECTS = 5;

const RANGES = [
  { value: 'week', label: 'Diese Woche' },
  { value: 'all', label: 'Gesamt' },
];

export function SubjectTimeCard({ today, className }: { today: number; className?: string }) {
  const [range, setRange] = useState('week');
  const sessions = useAppStore((state) => state.focusSessions);
  const subjects = useAppStore((state) => state.subjects);
  const since = range === 'week' ? weekStartMonday(today) : 0;
  const totals = useMemo(
    () => subjectStudyTotals(sessions, subjects, since),
    [sessions, subjects, since],
  );

  return (
    <StatsCard
      label="Deine Fächer"
      title="Lernzeit & Note"
      className={className}
      right={<TabSwitch size="sm" options={RANGES} value={range} onChange={setRange} />}
    >
      {totals.rows.length > 0 ? (
        <SubjectRows {...totals} />
      ) : (
        <StatsCardEmpty>
          {range === 'week'
            ? 'Diese Woche noch keine Lernzeit mit Fach.'
            : 'Noch keine Lernzeit mit Fach.'}
        </StatsCardEmpty>
      )}
    </StatsCard>
  );
}

function SubjectRows({ rows, totalMs }: SubjectStudyTotals) {
  const grades = useAppStore((state) => state.grades);
  const { config } = useGradingSettings();
  return (
    <ul className="subject-times">
      <li className="subject-times-legend">
        <span className="col-start-2">Fach</span>
        <span className="subject-times-figure -col-start-4">Zeit</span>
        <span className="subject-times-figure">Anteil</span>
        <span className="subject-times-figure">Ø</span>
      </li>
      {rows.slice(0, SHOWN_SUBJECTS).map(({ subject, ms }) => (
        <li
          key={subject.id}
          className="tone"
          style={{ '--tone': subject.color }}
          title={`${subject.name}: ${studiedTimeText(ms)}`}
        >
          <i className="dot" />
          <b className="title">{subject.name}</b>
          <ProgressBar
            percent={(100 * ms) / (rows[0].ms || 1)}
            label={subject.name}
            className="study-time-bar"
          />
          <span className="subject-times-figure">{studiedTimeText(ms)}</span>
          <span className="subject-times-figure">{Math.round((100 * ms) / (totalMs || 1))}%</span>
          <b className="title subject-times-figure">
            {formatAverage(subjectAverage(grades, subject, config), subject.system, 1)}
          </b>
        </li>
      ))}
    </ul>
  );
}
