import './charts.css';
import { classNames } from '#/shell/kit/classNames.ts';

interface ChartBar {
  /** Unique, unlike `label`: two months may begin with the same letter. */
  id: string;
  label: string;
  count: number;
  /** Defaults to the theme's colour. */
  tone?: string;
  /** Highlights the bar. */
  isCurrent?: boolean;
  /** The bar in words, for screen readers. */
  text: string;
}

interface BarChartProps {
  bars: ChartBar[];
  /** Of the highest bar, in pixels. */
  height: number;
  /** In pixels; keeps a bar with a count of 0 visible. */
  minHeight: number;
}

export function BarChart({ bars, height, minHeight }: BarChartProps) {
  const highest = Math.max(1, ...bars.map(({ count }) => count));
  return (
    <ul className="bar-chart">
      {bars.map(({ id, label, count, tone, isCurrent, text }) => (
        <li
          key={id}
          className={tone && 'tone'}
          data-current={isCurrent ? '' : undefined}
          style={{ '--tone': tone }}
        >
          <span className="vh">{text}</span>
          <b
            // A count of 0 is shown only on bars with a tone.
            className={classNames(
              'num',
              count === 0 && (tone ? 'font-medium text-muted' : 'invisible'),
            )}
            aria-hidden="true"
          >
            {count}
          </b>
          <i style={{ height: Math.max(minHeight, (count / highest) * height) }} />
          <small aria-hidden="true">{label}</small>
        </li>
      ))}
    </ul>
  );
}
