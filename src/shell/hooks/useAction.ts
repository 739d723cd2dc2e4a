import { useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';

/** Runs an action for a screen. `busy` is true meanwhile; `error` is the sentence to show. */
export function useAction<Args extends unknown[]>(
  action: (...args: Args) => Promise<unknown>,
  errorText: (cause: unknown) => string = messageOf,
) {
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);

  /** Resolves to whether the action succeeded. */
  async function run(...args: Args): Promise<boolean> {
    setBusy(true);
    setError(null);
    try {
      await action(...args);
      return true;
    } catch (cause) {
      setError(errorText(cause));
      return false;
    } finally {
      setBusy(false);
    }
  }

  return { run, busy, error, clearError: () => setError(null) };
}

function messageOf(cause: unknown): string {
  return cause instanceof Error ? backendFailureText(cause) : 'Das hat nicht geklappt.';
}
