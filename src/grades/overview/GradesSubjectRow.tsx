import { memo } from 'react';
import { Link } from 'react-router';
import { formatAverage } from '#/data/subjects/gradeDisplay.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { GradeChip } from '#/shell/kit/GradeChip.tsx';
import { useSubjectPath } from '../hooks/useSubjectPath.ts';
import type { GradeTrend } from '../rules/trends.ts';
import type { SubjectGradeRow } from './subjectRows.ts';

const TREND_MARKS: Record<GradeTrend, { sign: string; text: string; className: string }> = {
  up: { sign: '↑', text: 'wird besser', className: 'good' },
  down: { sign: '↓', text: 'wird schlechter', className: 'warn' },
  flat: { sign: '→', text: 'bleibt gleich', className: 'text-muted' },
};

interface GradesSubjectRowProps {
  row: SubjectGradeRow;
  digits: number;
}

/** Links to the subject's page. */
export const GradesSubjectRow = memo(function GradesSubjectRow(props: GradesSubjectRowProps) {
  const { row, digits } = props;
  const { subject, avg, last, trend, isAtRisk } = row;
  const mark = TREND_MARKS[trend];
  const subjectPath = useSubjectPath();

  return (
    <Link
      className="subject-row tone"
      to={subjectPath(subject.id)}
      style={{ '--tone': subject.color, '--digits': digits }}
    >
      <i className="dot" />
      <b className="title subject-row-name">{subject.name}</b>
      <ProgressToTarget row={row} />
      <span className="subject-row-figures">
        <span className="subject-row-results">
          {last.map(({ id, value }) => (
            <GradeChip key={id} value={value} system={subject.system} />
          ))}
        </span>
        <b className={classNames('subject-row-average num', isAtRisk ? 'warn' : 'text-strong')}>
          <span className="vh">Schnitt </span>
          {formatAverage(avg, subject.system, digits)}
        </b>
        <span className={classNames('w-[12px] text-center font-bold', mark.className)}>
          {last.length > 1 && (
            <>
              <span aria-hidden="true">{mark.sign}</span>
              <span className="vh">{mark.text}</span>
            </>
          )}
        </span>
      </span>
    </Link>
  );
});

/** The average as a bar on the subject's scale. The style sheet hides it in narrow rows. */
function ProgressToTarget({ row: { pct, gapPct, targetPct } }: { row: SubjectGradeRow }) {
  const percent = (share: number) => `${share * 100}%`;
  return (
    <span className="target-bar" aria-hidden="true">
      <i style={{ width: percent(pct) }} />
      {gapPct > 0 && (
        <i className="target-bar-gap" style={{ left: percent(pct), width: percent(gapPct) }} />
      )}
      {targetPct !== null && (
        <i className="target-bar-target" style={{ left: percent(targetPct) }} />
      )}
    </span>
  );
}
