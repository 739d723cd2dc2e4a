import { newId } from '../../base/newId.ts';
import type { FocusSession } from '../../model/records.ts';
import { changeRecords, removeRecord, updateRecord } from '../core/changeRecords.ts';
import { schoolYearIdFor } from '../core/storedRecords.ts';
import type { GetState, SetState } from '../core/types.ts';

export type FocusActions = ReturnType<typeof createFocusActions>;

export function createFocusActions(set: SetState, get: GetState) {
  return {
    async addFocusSession(
      input: Omit<FocusSession, 'id'> & { id?: string },
    ): Promise<FocusSession> {
      const tables = ['focusSessions' as const, 'subjects' as const];
      const { focusSessions } = await changeRecords(set, get, tables, async () => {
        const schoolYearId = await schoolYearIdFor(input, get);
        return { add: { focusSessions: [{ ...input, id: input.id ?? newId(), schoolYearId }] } };
      });
      return focusSessions[0];
    },

    updateFocusSession(id: string, patch: Partial<FocusSession>): Promise<void> {
      return updateRecord(set, get, 'focusSessions', id, patch);
    },

    deleteFocusSession(id: string): Promise<void> {
      return removeRecord(set, get, 'focusSessions', id);
    },
  };
}
