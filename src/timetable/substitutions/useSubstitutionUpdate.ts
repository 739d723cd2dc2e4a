import { useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { updateSubstitutionSettings } from './substitutionService.ts';
import type { SubstitutionPatch } from './substitutionStatus.ts';

export type SubstitutionUpdate = ReturnType<typeof useSubstitutionUpdate>;

/**
 * Sends one change at a time. Lists, such as the hidden subjects, are sent as a whole: a second
 * change that is sent before the first is stored would undo the first. `busyKey` names the control
 * that was changed.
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
