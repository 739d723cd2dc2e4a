import type { FocusSession, Grade, Subject } from '#/data/model/records.ts';
import type { StudyPeriodTotals } from '#/data/study/studyTotals.ts';

export interface SubjectStudyTotals {
  /** The longest first. */
  rows: { subject: Subject; ms: number }[];
  /** Also includes the time of subjects that were deleted. */
  totalMs: number;
}

export function weekTrendPercent(totals: Pick<StudyPeriodTotals, 'week' | 'prevWeek'>): number {
  const { week, prevWeek } = totals;
  if (prevWeek > 0) return Math.round(((week - prevWeek) / prevWeek) * 100);
  return week > 0 ? 100 : 0;
}

export function subjectStudyTotals(
  sessions: FocusSession[],
  subjects: Subject[],
  since: number,
): SubjectStudyTotals {
  const recent = sessions.filter(({ startedAt }) => startedAt >= since);
  const sums = [...focusedMsBy(recent, 'subjectId')];
  const rows = sums.flatMap(([subjectId, ms]) => {
    const subject = subjects.find(({ id }) => id === subjectId);
    return subject ? [{ subject, ms }] : [];
  });
  return {
    rows: rows.sort((a, b) => b.ms - a.ms),
    totalMs: sums.reduce((total, [, ms]) => total + ms, 0),
  };
}

/** The latest test first. */
export function testStudyTotals(sessions: FocusSession[], grades: Grade[]) {
  const sums = focusedMsBy(sessions, 'gradeId');
  return grades
    .filter(({ id }) => sums.has(id))
    .map((test) => ({ test, ms: sums.get(test.id) ?? 0 }))
    .sort((a, b) => b.test.date - a.test.date);
}

export function longestSessionMs(sessions: FocusSession[]): number {
  return sessions.reduce((longest, { focusedMs }) => Math.max(longest, focusedMs), 0);
}

function focusedMsBy(sessions: FocusSession[], field: 'subjectId' | 'gradeId') {
  const sums = new Map<string, number>();
  for (const { [field]: id, focusedMs } of sessions) {
    if (id) sums.set(id, (sums.get(id) ?? 0) + focusedMs);
  }
  return sums;
}
