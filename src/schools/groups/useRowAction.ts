import { useCallback, useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';

export interface RowAction {
  run: (id: string, action: () => Promise<unknown>) => Promise<void>;
  busyId: string | null;
}

/** For a list whose rows share one error line. `run` and `setError` never change. */
export function useRowAction() {
  const [busyId, setBusyId] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);

  const run = useCallback(async (id: string, action: () => Promise<unknown>) => {
    setBusyId(id);
    setError(null);
    try {
      await action();
    } catch (cause) {
      setError(backendFailureText(cause as Error));
    } finally {
      setBusyId((current) => (current === id ? null : current));
    }
  }, []);

  return { run, busyId, error, setError };
}
