import './parts.css';
import { percentOf } from './display.ts';

interface PointsBarProps {
  earned: number;
  /** How far the light fill reaches. */
  expected: number;
  max: number;
  hurdle: number;
  /** Makes the hurdle's mark red. */
  hurdleTitle?: string;
}

/** Points against their hurdle, in the tone around it. The figures are in the text beside it. */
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
