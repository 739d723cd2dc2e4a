import { classNames } from '#/shell/kit/classNames.ts';
import { CHART_TOOLTIP_STYLE } from './chartStyle.ts';

/** The values that a chart shows for one point of its time axis. */
export interface ChartReading {
  title: string;
  values: { name: string; text: string; tone?: string }[];
}

/** Shown above the position `at`, in percent from the left of the plot. */
export function ChartReadingBox({ reading, at }: { reading: ChartReading; at: number }) {
  const { box, label, item } = CHART_TOOLTIP_STYLE;
  return (
    <div className="chart-reading" aria-hidden="true" style={{ left: `${at}%` }}>
      {/* Shifted away from the nearer edge, so that the box stays inside the plot. */}
      <div style={{ ...box, translate: `${-at}%` }}>
        <span style={label}>{reading.title}</span>
        {reading.values.map(({ name, text, tone }) => (
          <span key={name} className={tone && 'tone'} style={{ ...item, '--tone': tone }}>
            <i className={classNames('dot', !tone && 'bg-accent-mark')} />
            {name}
            <b className="num">{text}</b>
          </span>
        ))}
      </div>
    </div>
  );
}
