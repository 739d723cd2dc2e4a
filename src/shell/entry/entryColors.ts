import type { AbsenceStatus, TaskPriority } from '#/data/model/records.ts';

export const PRIORITY_LABELS: Record<TaskPriority, string> = {
  1: 'Niedrig',
  2: 'Normal',
  3: 'Hoch',
};

export const PRIORITY_COLORS: Record<TaskPriority, string> = {
  1: '#10b981',
  2: '#f59e0b',
  3: '#ef4444',
};

export const ABSENCE_STATUS_COLORS: Record<AbsenceStatus, string> = {
  entschuldigt: '#10b981',
  offen: '#f59e0b',
  unentschuldigt: '#ef4444',
};

/** Of an entry or a lesson without a subject. */
export const NO_SUBJECT_COLOR = '#6366f1';
