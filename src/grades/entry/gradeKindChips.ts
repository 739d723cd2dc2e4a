import type { GradingConfig } from '#/data/model/settings.ts';
import { gradeKindLabel } from '../rules/gradeKinds.ts';
import { offeredGradeKinds } from './gradeForm.ts';

/** The kinds to choose from: built-in ones, then the pupil's own, marked as large or small. */
export function gradeKindChips(
  config?: GradingConfig,
): { id: string; label: string; note?: string }[] {
  const builtin = offeredGradeKinds(config).map((id) => ({ id, label: gradeKindLabel(id) }));
  const own = (config?.customKinds ?? []).map(({ id, label, weighting }) => ({
    id,
    label,
    note: weighting === 'large' ? '· SA' : '· Mdl',
  }));
  return [...builtin, ...own];
}
