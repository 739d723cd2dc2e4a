import { newId } from '../../base/newId.ts';
import type { FocusSession } from '../../model/records.ts';
import { changeRecords, removeRecord, updateRecord } from '../core/changeRecords.ts';
import { schoolYearIdFor } from '../core/storedRecords.ts';

export const focusActions = {
  async addFocusSession(input: Omit<FocusSession, 'id'> & { id?: string }): Promise<FocusSession> {
    const { focusSessions } = await changeRecords(['focusSessions', 'subjects'], async () => {
      const schoolYearId = await schoolYearIdFor(input);
      return { add: { focusSessions: [{ ...input, id: input.id ?? newId(), schoolYearId }] } };
    });
    return focusSessions[0];
  },

  updateFocusSession: (id: string, patch: Partial<FocusSession>) =>
    updateRecord('focusSessions', id, patch),

  deleteFocusSession: (id: string) => removeRecord('focusSessions', id),
};
