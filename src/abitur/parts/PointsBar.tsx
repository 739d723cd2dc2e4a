import './parts.css';
import { percentOf } from './display.ts';

interface PointsBarProps {
  earned: number;
  /** The points of the prognosis or of the target, shown by a lighter fill. */
  expected: number;
  max: number;
  hurdle: number;
  /** The tooltip of the hurdle's mark. The style sheet makes a mark with a tooltip red. */
  hurdleTitle?: string;
}

/** A bar of points with a mark at the hurdle. The text beside the bar contains the figures. */
export function PointsBar({ earned, expected, max, hurdle, hurdleTitle }: PointsBarProps) {
  const share = (points: number) => `${percentOf(points, max)}%`;
  return (
    <div className="points-bar" aria-hidden="true">
      <i className="points-bar-expected" style={{ width: share(Math.max(earned, expected)) }} />
      <i style={{ width: share(earned) }} />
      <u style={{ left: share(hurdle) }} title={hurdleTitle} />
    </div>
  );
}
