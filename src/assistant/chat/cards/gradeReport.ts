import type { Grade } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { subjectGradingProfile } from '#/data/subjects/gradingProfiles.ts';
import { splitWrittenOralAverages } from '#/grades/rules/averages.ts';
import { isLargeGradeKind } from '#/grades/rules/gradeKinds.ts';
import type { SubjectAverageRow } from '../../questions/answer.ts';

export interface SubjectGradeReport {
  subjectId: string;
  value: number;
  count: number;
  /**
   * The averages of written and other grades; empty unless there are both. `weight` is a text such
   * as "2×".
   */
  parts: { label: string; value: number; weight?: string }[];
  /** A single group without a label, unless there are both written and other grades. */
  groups: { label: string; gradeIds: string[] }[];
}

/** `listed` are the grades to show; the averages in `parts` are computed from `allGrades`. */
export function buildSubjectGradeReport(
  { subject, value, count }: SubjectAverageRow,
  listed: Grade[],
  allGrades: Grade[],
  config: GradingConfig,
): SubjectGradeReport {
  const profile = subjectGradingProfile(subject);
  const weights = profile.mode === 'all-equal' ? null : profile;
  const otherLabel = weights ? 'Mündlich' : 'Sonstige';
  const report: SubjectGradeReport = {
    subjectId: subject.id,
    value,
    count,
    parts: [],
    groups: [{ label: '', gradeIds: idsOf(listed) }],
  };

  const { written, oral } = splitWrittenOralAverages(allGrades, subject, config);
  if (written !== null && oral !== null) {
    report.parts = [
      { label: 'Schriftlich', value: written, weight: weightText(weights?.writtenWeight) },
      { label: otherLabel, value: oral, weight: weightText(weights?.otherWeight) },
    ];
  }

  const large = listed.filter(({ kind }) => isLargeGradeKind(kind, config));
  const other = listed.filter((grade) => !large.includes(grade));
  if (large.length > 0 && other.length > 0) {
    report.groups = [
      { label: 'Schriftlich', gradeIds: idsOf(large) },
      { label: otherLabel, gradeIds: idsOf(other) },
    ];
  }
  return report;
}

function weightText(weight?: number): string | undefined {
  return weight === undefined ? undefined : `${weight.toLocaleString('de-DE')}×`;
}

const idsOf = (grades: Grade[]) => grades.map(({ id }) => id);
