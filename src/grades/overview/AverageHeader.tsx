import { useMemo } from 'react';
import type { Grade, GradingSystem, SchoolYear, Subject } from '#/data/records.ts';
import type { GradingConfig } from '#/data/settings.ts';
import { overallAverage, upperSchoolOverallAverage } from '../averages.ts';
import { formatAverage } from '../gradeDisplay.ts';
import { gradeScale } from '../gradeScales.ts';
import { runningAverageSeries } from '../trends.ts';
import { AverageSparkline } from './AverageSparkline.tsx';
import { recentChange } from './averageChange.ts';

/** The sparkline of a single school year shows no more. */
const SPARKLINE_COUNT = 40;

export interface AverageHeaderProps {
  /** All of the school year instead of the half-year shown. */
  isOverview: boolean;
  schoolYear: SchoolYear | undefined;
  subjects: Subject[];
  /** Of the tab, sorted by date, as are those of the year. */
  results: Grade[];
  yearResults: Grade[];
  config: GradingConfig;
  system: GradingSystem;
  digits: number;
}

/** The one number that the page is about, and where it is going. */
export function AverageHeader(props: AverageHeaderProps) {
  const { subjects, results, system, digits } = props;
  const { average, change, series } = useAverageFigures(props);

  return (
    <header className="average-header on-page full">
      <h1 className="big">
        <span className="marker num">Ø {formatAverage(average, system, digits)}</span>
      </h1>
      <div>
        {change && <b className={change.isBetter ? 'good num' : 'warn num'}>{change.text}</b>}
        <span className="small">
          {countText(props.isOverview, results.length, subjects.length)}
        </span>
      </div>
      <AverageSparkline values={series} />
    </header>
  );
}

function useAverageFigures(props: AverageHeaderProps) {
  const { isOverview, schoolYear, subjects, results, yearResults, config, system } = props;
  const isUpperSchool = schoolYear?.oberstufe === true;
  return useMemo(() => {
    const scale = gradeScale(system);
    return {
      average:
        isOverview && isUpperSchool
          ? upperSchoolOverallAverage(subjects, results, config)
          : overallAverage(results, subjects, config),
      change: recentChange(results, subjects, config, scale),
      series: isUpperSchool
        ? runningAverageSeries(yearResults, subjects, config, scale.goodIsLow)
        : runningAverageSeries(results, subjects, config, scale.goodIsLow, SPARKLINE_COUNT),
    };
  }, [isOverview, isUpperSchool, subjects, results, yearResults, config, system]);
}

function countText(isOverview: boolean, gradeCount: number, subjectCount: number): string {
  const grades = gradeCount === 1 ? '1 Note' : `${gradeCount} Noten`;
  if (isOverview) return `${grades} im gesamten Schuljahr`;
  return `${grades} in ${subjectCount === 1 ? '1 Fach' : `${subjectCount} Fächern`}`;
}
