import { CalendarDays, ChartColumn } from 'lucide-react';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { BarChart } from '../charts/BarChart.tsx';
import { gradeCountText } from '../rules/countTexts.ts';
import type { DistributionBar, MonthBar } from './gradesPageStats.ts';

export function GradeDistributionChart({ bars }: { bars: DistributionBar[] }) {
  return (
    <section className="card">
      <SectionHeader icon={<ChartColumn />} title="Notenaufteilung" />
      <BarChart
        height={112}
        minHeight={6}
        bars={bars.map(({ label, count, color }) => ({
          id: label,
          label,
          count,
          tone: color,
          text: `${label}: ${gradeCountText(count)}`,
        }))}
      />
    </section>
  );
}

export function GradesPerMonthChart({ bars }: { bars: MonthBar[] }) {
  return (
    <section className="card">
      <SectionHeader icon={<CalendarDays />} title="Noten pro Monat" />
      <BarChart
        height={104}
        minHeight={4}
        bars={bars.map(({ month, label, count, current }) => ({
          id: month,
          label,
          count,
          isCurrent: current,
          text: `${month}: ${gradeCountText(count)}`,
        }))}
      />
    </section>
  );
}
