import { Flame } from 'lucide-react';
import { classNames } from './classNames.ts';
import './styles/streakFlame.css';

interface StreakFlameProps {
  /** In px. */
  size?: number;
  /** False shows an outline that does not move. */
  active?: boolean;
}

/** Shown next to the days of a study streak. */
export function StreakFlame({ size = 22, active = true }: StreakFlameProps) {
  return (
    <Flame
      className={classNames('flex-none', active && 'streak-flame')}
      style={{ width: size, height: size }}
      aria-hidden="true"
    />
  );
}
