import { compareGerman } from '#/data/base/german.ts';
import type { Grade, SchoolYear, Subject, Term } from '#/data/model/records.ts';
import { upperTermLabel } from '#/data/model/schoolConstants.ts';
import type { AppSettings, GradingConfig } from '#/data/model/settings.ts';
import {
  formatAverage,
  formatDecimal,
  gradeColor,
  isWorseOnScale,
} from '#/data/subjects/gradeDisplay.ts';
import {
  type GradeScale,
  gradeScale,
  hasResult,
  resolveGradingSystem,
} from '#/data/subjects/gradeScales.ts';
import { subjectIconName } from '#/data/subjects/subjectIconNames.ts';
import { overallAverage, subjectAverage } from '#/grades/rules/averages.ts';
import type { WidgetData, WidgetSubject } from './widgetData.ts';
import { shortName, WIDGET_SUBJECT_COLOR } from './widgetFormats.ts';

const RECENT_GRADES = 3;
const MIN_TREND_GRADES = 4;
const MIN_TREND_DELTA = 0.005;

export function buildWidgetGrades(
  grades: Grade[],
  subjects: Subject[],
  settings: Pick<AppSettings, 'system' | 'gradingConfig'>,
  year: SchoolYear | undefined,
  term: Term,
): WidgetData['grades'] {
  const config = settings.gradingConfig;
  const system = resolveGradingSystem(year, subjects, settings);
  const scale = gradeScale(system);
  const graded = grades.filter(hasResult).sort((a, b) => a.date - b.date);
  const bySubject = Map.groupBy(graded, (grade) => grade.subjectId);
  return {
    averageString: formatAverage(overallAverage(graded, subjects, config)),
    system,
    schoolYearLabel: widgetSchoolYearLabel(year, term),
    ...trend(graded, subjects, config, scale),
    totalGradesCount: graded.length,
    subjects: subjects
      .toSorted(byPositionAndName)
      .map((subject) => toWidgetSubject(subject, bySubject.get(subject.id) ?? [], config, scale)),
  };
}

function widgetSchoolYearLabel(year: SchoolYear | undefined, term: Term): string {
  if (!year) return '';
  if (year.oberstufe) return upperTermLabel(term, year.oberstufeJahrgaenge);
  return year.gradeLevel ? `${year.gradeLevel}. Klasse` : year.name;
}

function trend(graded: Grade[], subjects: Subject[], config: GradingConfig, scale: GradeScale) {
  if (graded.length < MIN_TREND_GRADES) return null;
  const half = Math.floor(graded.length / 2);
  const older = overallAverage(graded.slice(0, half), subjects, config);
  const newer = overallAverage(graded.slice(half), subjects, config);
  if (older === null || newer === null) return null;

  const delta = Math.abs(newer - older);
  if (delta < MIN_TREND_DELTA) return null;
  return { deltaString: formatDecimal(delta), trendUp: isWorseOnScale(older, newer, scale) };
}

function byPositionAndName(a: Subject, b: Subject): number {
  const position = (subject: Subject) => subject.position ?? Number.MAX_SAFE_INTEGER;
  return position(a) - position(b) || compareGerman(a.name, b.name);
}

function toWidgetSubject(
  subject: Subject,
  graded: Grade[],
  config: GradingConfig,
  scale: GradeScale,
): WidgetSubject {
  return {
    id: subject.id,
    name: subject.name,
    short: shortName(subject),
    colorHex: subject.color || WIDGET_SUBJECT_COLOR,
    averageString: formatAverage(subjectAverage(graded, subject, config)),
    iconName: subjectIconName(subject),
    recentGrades: graded.slice(-RECENT_GRADES).map(({ value, tendency }) => ({
      label: scale.formatValue(value).replace(' P', '') + (tendency ?? ''),
      colorHex: gradeColor(value, subject.system),
    })),
  };
}
