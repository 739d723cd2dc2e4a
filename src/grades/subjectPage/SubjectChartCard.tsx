import { ChartLine as ChartLineIcon } from 'lucide-react';
import { formatAverage } from '#/data/subjects/gradeDisplay.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import type { WrittenOralSplit as Split } from '../rules/averages.ts';
import { SubjectChart, type SubjectChartProps } from './SubjectChart.tsx';
import { WrittenOralSplit } from './WrittenOralSplit.tsx';

export interface SubjectChartCardProps extends SubjectChartProps {
  split: Split;
  onExplain: () => void;
}

/** The subject's grades in their order, the mean along the way, and what they are made of. */
export function SubjectChartCard(props: SubjectChartCardProps) {
  const { subject, chart, split, digits, onExplain } = props;
  return (
    <section className={classNames('card', subject.system === 'oberstufe' && 'points-chart')}>
      <SectionHeader
        icon={<ChartLineIcon aria-hidden="true" />}
        title="Verlauf & Schnitt"
        right={
          <>
            {subject.targetAverage !== undefined && (
              <Badge variant="count">
                Ziel {formatAverage(subject.targetAverage, subject.system, digits)}
              </Badge>
            )}
            <Button size="sm" variant="soft" onClick={onExplain}>
              Details
            </Button>
          </>
        }
      />
      {chart.length > 0 ? (
        <SubjectChart {...props} />
      ) : (
        <p className="small no-chart">Noch keine Noten</p>
      )}
      <hr className="rule" />
      <WrittenOralSplit subject={subject} split={split} digits={digits} />
    </section>
  );
}
