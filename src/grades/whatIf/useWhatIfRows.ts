import { useCallback, useState } from 'react';
import type { Grade, Subject, Term } from '#/data/model/records.ts';
import type { GradingSettings } from '../rules/gradingRules.ts';
import { customRow, followPendingGrades, pendingRows, type WhatIfRow } from './whatIfRows.ts';

/** The rows of the calculator. They exist only while it is open. */
export function useWhatIfRows(
  pendingGrades: Grade[],
  subject: Subject,
  config: GradingSettings,
  term?: Term,
) {
  const freshRows = () => pendingRows(pendingGrades, subject, config);
  const [rows, setRows] = useState(freshRows);

  const pendingIds = pendingGrades
    .map(({ id }) => id)
    .sort()
    .join();
  const [followedIds, setFollowedIds] = useState(pendingIds);
  if (followedIds !== pendingIds) {
    setFollowedIds(pendingIds);
    setRows(followPendingGrades(rows, freshRows()));
  }

  // `change` and `remove` stay the same functions, so that a tap renders only the changed row.
  const change = useCallback((id: string, fields: Partial<WhatIfRow>) => {
    setRows((last) => last.map((row) => (row.id === id ? { ...row, ...fields } : row)));
  }, []);
  const remove = useCallback((id: string) => {
    setRows((last) => last.filter((row) => row.id !== id));
  }, []);

  return {
    rows,
    add: () => setRows((last) => [...last, customRow(subject, term)]),
    reset: () => setRows(freshRows()),
    change,
    remove,
  };
}
