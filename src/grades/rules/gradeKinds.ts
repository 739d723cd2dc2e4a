import { kindLabel } from '#/data/model/kindLabel.ts';
import type { BuiltinGradeKind, Grade, TaskKind } from '#/data/model/records.ts';
import { GRADE_KIND_LABELS } from '#/data/model/schoolConstants.ts';
import { BUILTIN_GRADE_KINDS, type GradingConfig } from '#/data/model/settings.ts';

export const TASK_KIND_LABELS: Record<TaskKind, string> = {
  hausaufgabe: 'Hausaufgabe',
  termin: 'Termin',
  test: 'Test',
  schulaufgabe: 'Schulaufgabe',
  projekt: 'Projekt',
  todo: 'Todo',
};

export function gradeKindLabel(kind: string, config?: GradingConfig): string {
  return kindLabel(GRADE_KIND_LABELS, kind, config);
}

/** Tasks can carry the pupil's own grade kinds, too. */
export function taskKindLabel(kind: string, config?: GradingConfig): string {
  return kindLabel(TASK_KIND_LABELS, kind, config);
}

/** Whether a task of this kind is a test. The pupil's own grade kinds always count as tests. */
export function isTestKind(kind: TaskKind): boolean {
  return kind === 'test' || kind === 'schulaufgabe' || !Object.hasOwn(TASK_KIND_LABELS, kind);
}

/** The grade's title without "(steht aus)" at its end, or else its kind. */
export function gradeTitle(grade: Pick<Grade, 'title' | 'kind'>, config?: GradingConfig): string {
  const title = grade.title?.replace(/\s*\(steht aus\)\s*$/i, '');
  return title || gradeKindLabel(grade.kind, config);
}

/** What a test is called: by its kind or, where that says nothing, by its title. */
export function testName(
  { kind, title }: Pick<Grade, 'kind' | 'title'>,
  config?: GradingConfig,
): string {
  return (kind === 'sonstige' && title) || gradeKindLabel(kind, config);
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
