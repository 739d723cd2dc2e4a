import { now } from '#/data/base/clock.ts';
import { randomBase36 } from '#/data/base/newId.ts';
import type { Grade, Subject } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { gradeTitle } from '../rules/gradeKinds.ts';
import { gradeWeightMultiplier, tallyAverage, tallyGrades } from '../rules/gradeTally.ts';

/** A grade that the pupil only tries out. */
export interface WhatIfRow {
  id: string;
  /** The announced test that the row stands for; absent on rows that the pupil added. */
  pendingGradeId?: string;
  label: string;
  kind: string;
  /** On the subject's scale. */
  value: number;
  weightMultiplier: number;
}

/** One row for each announced test, with the value that a new grade starts with. */
export function pendingRows(
  pendingGrades: Grade[],
  subject: Subject,
  config: GradingConfig,
): WhatIfRow[] {
  return pendingGrades.map((grade) => ({
    id: `pending-${grade.id}`,
    pendingGradeId: grade.id,
    label: gradeTitle(grade, config),
    kind: grade.kind,
    value: gradeScale(subject.system).defaultValue,
    weightMultiplier: gradeWeightMultiplier(grade),
  }));
}

export function customRow(subject: Subject): WhatIfRow {
  return {
    id: `custom-${now()}-${randomBase36(4)}`,
    label: 'Neue Note',
    kind: 'muendlich',
    value: gradeScale(subject.system).defaultValue,
    weightMultiplier: 1,
  };
}

/** Keeps what was tried out while tests are announced or get their results. */
export function followPendingGrades(rows: WhatIfRow[], fresh: WhatIfRow[]): WhatIfRow[] {
  const pendingIds = new Set(fresh.map(({ id }) => id));
  const kept = rows.filter(({ id, pendingGradeId }) => !pendingGradeId || pendingIds.has(id));
  const keptIds = new Set(kept.map(({ id }) => id));
  return [...kept, ...fresh.filter(({ id }) => !keptIds.has(id))];
}

/** The subject's average if the rows were real. */
export function hypotheticalAverage(
  results: Grade[],
  rows: WhatIfRow[],
  subject: Subject,
  config: GradingConfig,
): number | null {
  return tallyAverage(tallyGrades([...results, ...rows], config), subject);
}

/** Rounded to three decimals; null without both averages. */
export function averageChange(current: number | null, hypothetical: number | null): number | null {
  if (current === null || hypothetical === null) return null;
  return Math.round((hypothetical - current) * 1000) / 1000;
}
