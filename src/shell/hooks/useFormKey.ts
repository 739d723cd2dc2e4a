import { useState } from 'react';

/**
 * A `key` for the form of a dialog: a new one whenever the dialog opens or turns to another
 * record. So a form starts afresh then, and never because the clock ticked or the record came
 * back from the cloud. 0 until the first opening.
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
