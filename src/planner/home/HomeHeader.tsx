import './home.css';
import { Flame } from 'lucide-react';
import { useMemo } from 'react';
import { Link } from 'react-router';
import { dayStartMs, formatDate } from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import { withoutFloatError } from '#/data/base/rounding.ts';
import { lessonCount } from '#/data/calendar/lessonCount.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useDayResolver } from '#/data/hooks/useDayResolver.ts';
import { absenceName } from '#/data/model/absenceName.ts';
import type { Grade } from '#/data/model/records.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { formatDecimal } from '#/data/subjects/gradeDisplay.ts';
import { gradeScale, hasResult, resolveGradingSystem } from '#/data/subjects/gradeScales.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { overallAverage } from '#/grades/rules/averages.ts';
import { gradeTrend, latestGain } from '#/grades/rules/trends.ts';
import { AnimatedNumber } from '#/shell/kit/AnimatedNumber.tsx';
import { TrendArrow } from './TrendArrow.tsx';

type GreetingStyle = AppSettings['dashboardGreetingStyle'];

const GREETINGS: Record<
  GreetingStyle,
  [morning: string, noon: string, afternoon: string, evening: string]
> = {
  casual: ['Guten Morgen', 'Hallo', 'Hallo', 'Guten Abend'],
  formal: ['Guten Morgen', 'Guten Tag', 'Guten Tag', 'Guten Abend'],
  fun: ['Aufstehen', 'Mittag', 'Yo', 'Feierabend'],
};

export function Greeting({ now }: { now: Date }) {
  const name = useAppStore((state) => state.settings?.name?.trim());
  const style = useAppStore((state) => state.settings?.dashboardGreetingStyle);
  return (
    <>
      {greetingForHour(now.getHours(), style)}
      {name && ', '}
      {name && <span className="marker">{name}</span>}
    </>
  );
}

export function DateLine({ now }: { now: Date }) {
  const { dayOff, absence, heldLessons } = useDayResolver()(dayStartMs(now));
  const count = lessonCount(heldLessons);
  const facts = [
    formatDate(now, { weekday: 'long', day: 'numeric', month: 'long' }),
    dayOff ?? (absence && absenceName(absence)),
    count > 0 && `${countOf(count, 'Stunde', 'Stunden')} heute`,
  ];
  return facts.filter(Boolean).join(' · ');
}

export function HeaderTiles({ streakDays }: { streakDays: number }) {
  return (
    <div className="home-tiles">
      <AverageTile />
      <Link className="card home-tile" to="/lernen">
        <span className="caps">Streak</span>
        <span className="home-tile-value">
          <Flame className={streakDays > 0 ? 'warn' : 'text-muted'} aria-hidden="true" />
          <b className="head num text-[1.5rem]">{streakDays}</b>{' '}
          <span className="small">{streakDays === 1 ? 'Tag' : 'Tage'}</span>
        </span>
      </Link>
    </div>
  );
}

function AverageTile() {
  const { average, count, trend } = useOverallAverage();
  const { digits } = useGradingSettings();
  const year = useActiveSchoolYear();
  const target = year?.oberstufe ? year.abitur?.targetGrade : undefined;
  return (
    <Link className="card home-tile" to="/noten" data-fly-target="schnitt">
      <span className="caps">Schnitt</span>
      {target !== undefined && (
        <span className="badge count absolute top-[10px] right-[10px]">
          Ziel {formatDecimal(target, 1)}
        </span>
      )}
      <span className="home-tile-value">
        <AnimatedNumber
          className="head num text-[1.5rem]"
          to={average === null ? Number.NaN : withoutFloatError(average)}
          digits={digits}
          prefix="Ø "
          fallback="Ø –"
        />
        {count > 1 && <TrendArrow trend={trend} />}
      </span>
    </Link>
  );
}

/** The overall average, and how the latest result has changed it. */
function useOverallAverage() {
  const grades = useAppStore((state) => state.grades);
  const subjects = useAppStore((state) => state.subjects);
  const year = useActiveSchoolYear();
  const system = useAppStore((state) => resolveGradingSystem(year, subjects, state.settings));
  const { config } = useGradingSettings();
  return useMemo(() => {
    const averageOf = (counted: Grade[]) => overallAverage(counted, subjects, config);
    return {
      average: averageOf(grades),
      count: grades.filter(hasResult).length,
      trend: gradeTrend(latestGain(grades, averageOf, gradeScale(system))),
    };
  }, [grades, subjects, system, config]);
}

function greetingForHour(hour: number, style: GreetingStyle = 'casual'): string {
  const [morning, noon, afternoon, evening] = GREETINGS[style] ?? GREETINGS.casual;
  if (hour < 11) return morning;
  if (hour < 13) return noon;
  return hour < 18 ? afternoon : evening;
}
