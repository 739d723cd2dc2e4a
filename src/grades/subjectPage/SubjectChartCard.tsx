import { ChartLine as ChartLineIcon } from 'lucide-react';
import { formatAverage } from '#/data/subjects/gradeDisplay.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SubjectChart, type SubjectChartProps } from './SubjectChart.tsx';
import type { SubjectResults } from './subjectResults.ts';
import { WrittenOralSplit } from './WrittenOralSplit.tsx';

interface SubjectChartCardProps extends SubjectChartProps {
  standing: SubjectResults;
  onExplain: () => void;
}

export function SubjectChartCard(props: SubjectChartCardProps) {
  const { subject, chart, standing, digits, onExplain } = props;
  const { system, targetAverage: target } = subject;
  return (
    <section className="card">
      <SectionHeader
        icon={<ChartLineIcon aria-hidden="true" />}
        // A target in points can have more digits, so the icon makes room for the title on phones.
        iconClassName={
          target !== undefined && system === 'oberstufe' ? 'max-[430px]:hidden' : undefined
        }
        title="Verlauf & Schnitt"
        right={
          <>
            {target !== undefined && (
              <Badge variant="count">Ziel {formatAverage(target, system, digits)}</Badge>
            )}
            <Button size="sm" variant="soft" onClick={onExplain}>
              Details
            </Button>
          </>
        }
      />
      {chart.length > 0 && (
        <>
          <SubjectChart {...props} />
          <hr className="rule mt-3.5 mb-4" />
        </>
      )}
      <WrittenOralSplit subject={subject} split={standing.split} digits={digits} />
      {standing.average !== standing.unrounded && (
        <p className="small mt-2">Jedes Halbjahr zählt für sich, in ganzen Punkten.</p>
      )}
    </section>
  );
}
