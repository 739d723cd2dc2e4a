import type { Grade } from '#/data/model/records.ts';
import { percentText } from '#/data/subjects/gradingProfiles.ts';
import { splitWrittenOralAverages } from '#/grades/rules/averages.ts';
import { isLargeGradeKind } from '#/grades/rules/gradeKinds.ts';
import type { GradingRules } from '#/grades/rules/gradingRules.ts';
import type { SubjectAverageRow } from '../../questions/answer.ts';

export interface SubjectGradeReport {
  subjectId: string;
  value: number;
  count: number;
  /**
   * The averages of large and other grades; empty unless there are both. `weight` is a text such as
   * "67 %".
   */
  parts: { label: string; value: number; weight: string }[];
  /** A single group without a label, unless there are both large and other grades. */
  groups: { label: string; gradeIds: string[] }[];
}

const LARGE = 'Große Noten';
const OTHER = 'Weitere Noten';

/** `listed` are the grades to show; the averages in `parts` are computed from `allGrades`. */
export function buildSubjectGradeReport(
  { subject, value, count }: SubjectAverageRow,
  listed: Grade[],
  allGrades: Grade[],
  config: GradingRules,
): SubjectGradeReport {
  const report: SubjectGradeReport = {
    subjectId: subject.id,
    value,
    count,
    parts: [],
    groups: [{ label: '', gradeIds: idsOf(listed) }],
  };

  const { written, oral, weights } = splitWrittenOralAverages(allGrades, subject, config);
  if (written !== null && oral !== null && weights) {
    const [large, other] = [weights.written, weights.other];
    report.parts = [
      { label: LARGE, value: written, weight: percentText(large, other) },
      { label: OTHER, value: oral, weight: percentText(other, large) },
    ];
  }

  const large = listed.filter(({ kind }) => isLargeGradeKind(kind, config));
  const other = listed.filter((grade) => !large.includes(grade));
  if (large.length > 0 && other.length > 0) {
    report.groups = [
      { label: LARGE, gradeIds: idsOf(large) },
      { label: OTHER, gradeIds: idsOf(other) },
    ];
  }
  return report;
}

const idsOf = (grades: Grade[]) => grades.map(({ id }) => id);
