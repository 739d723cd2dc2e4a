import { Clock } from 'lucide-react';
import { classNames } from '#/shell/kit/classNames.ts';
import { StreakFlame } from '#/shell/kit/StreakFlame.tsx';
import { formatStudyMinutes } from '../feedTexts.ts';

interface StudyStatsPillProps {
  minutes: number;
  streak: number;
  /** Places the pill in the corner of a photo. */
  floating?: boolean;
}

export function StudyStatsPill({ minutes, streak, floating = false }: StudyStatsPillProps) {
  return (
    <span
      className={classNames(
        'num tone inline-flex h-8 items-center gap-1.5 rounded-full px-3 font-semibold text-sm',
        floating
          ? 'absolute top-3 left-3 bg-black/70 text-white backdrop-blur-md'
          : 'bg-well text-body',
      )}
      style={{ '--tone': 'var(--hue-orange)' }}
    >
      <Clock className="size-3.5" />
      {formatStudyMinutes(minutes)}
      {streak > 0 && (
        <span className="ml-1 flex items-center gap-1">
          <StreakFlame size={14} active />
          <b
            className={
              floating ? 'text-[color-mix(in_srgb,var(--tone)_45%,white)]' : 'text-tone-text'
            }
          >
            {streak}
          </b>
          <span className="vh">{streak === 1 ? 'Tag' : 'Tage'} Streak</span>
        </span>
      )}
    </span>
  );
}
