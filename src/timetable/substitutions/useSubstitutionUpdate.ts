import { useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { updateSubstitutionSettings } from './substitutionService.ts';
import type { SubstitutionPatch } from './substitutionStatus.ts';

export type SubstitutionUpdate = ReturnType<typeof useSubstitutionUpdate>;

/**
 * Sends one change at a time: a changed list is sent as a whole, and would undo a change that is
 * still being sent. `busyKey` names the control whose change is being sent.
 */
export function useSubstitutionUpdate() {
  const userId = useAppStore((state) => state.authUser?.id ?? '');
  const [key, setKey] = useState<string | null>(null);
  const { run, busy, error } = useAction(async (patch: SubstitutionPatch) => {
    await updateSubstitutionSettings(userId, patch);
  });

  function send(control: string, patch: SubstitutionPatch): void {
    if (busy) return;
    setKey(control);
    void run(patch);
  }

  return { send, busyKey: busy ? key : null, error };
}
