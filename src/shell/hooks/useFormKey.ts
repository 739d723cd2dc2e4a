import { useState } from 'react';

/**
 * The `key` for the form of a dialog. It changes only when the dialog opens or shows another
 * record: when a sync updates the record, the form keeps what is typed. 0 until the first opening.
 */
export function useFormKey(open: boolean, recordId: string | undefined): number {
  const shown = open ? (recordId ?? 'new') : null;
  const [last, setLast] = useState<{ key: number; shown: string | null }>({ key: 0, shown: null });
  if (last.shown === shown) return last.key;

  // A closing dialog keeps its key, and so its content, while it leaves.
  const next = { key: shown === null ? last.key : last.key + 1, shown };
  setLast(next);
  return next.key;
}
