import { gradeKindLabel, type KindNames } from '#/data/model/kindLabel.ts';
import type { BuiltinGradeKind, Grade, TaskKind } from '#/data/model/records.ts';
import { TASK_KINDS } from '#/data/model/schoolConstants.ts';
import {
  BUILTIN_GRADE_KINDS,
  type CustomGradeKind,
  type GradingConfig,
} from '#/data/model/settings.ts';

/** How much the pupil's own grade kinds count. */
export const WEIGHTING_LABELS: Record<CustomGradeKind['weighting'], string> = {
  large: 'große Note',
  rest: 'kleine Note',
};

/** Whether a task of this kind is a test. The pupil's own grade kinds always count as tests. */
export function isTestKind(kind: TaskKind): boolean {
  return !TASK_KINDS.includes(kind);
}

/** The grade's title without "(steht aus)" at its end, or else its kind. */
export function gradeTitle(grade: Pick<Grade, 'title' | 'kind'>, names: KindNames): string {
  const title = grade.title?.replace(/\s*\(steht aus\)\s*$/i, '');
  return title || gradeKindLabel(grade.kind, names);
}

/** What a test is called: by its kind or, where that says nothing, by its title. */
export function testName({ kind, title }: Pick<Grade, 'kind' | 'title'>, names: KindNames): string {
  return (kind === 'sonstige' && title) || gradeKindLabel(kind, names);
}

/** The built-in kinds that the pupil wants to be offered; all of them if none is chosen. */
export function enabledGradeKinds(config?: GradingConfig): BuiltinGradeKind[] {
  const enabled = config?.enabledBuiltinKinds ?? [];
  return enabled.length > 0 ? enabled : [...BUILTIN_GRADE_KINDS];
}

/** Whether it is a "große Note". In averages, these can have a weight of their own. */
export function isLargeGradeKind(kind: string, config?: GradingConfig): boolean {
  if (kind === 'schulaufgabe' || kind === 'klausur') return true;
  return config?.customKinds.find((custom) => custom.id === kind)?.weighting === 'large';
}
