import { now } from '../../base/clock.ts';
import { newId } from '../../base/newId.ts';
import type { Absence } from '../../model/records.ts';
import { changeRecords, removeRecord, updateRecord } from '../core/changeRecords.ts';
import { termFor } from '../core/storedRecords.ts';
import type { GetState, SetState } from '../core/types.ts';

export type AbsenceActions = ReturnType<typeof createAbsenceActions>;

export function createAbsenceActions(set: SetState, get: GetState) {
  return {
    async addAbsence(input: Omit<Absence, 'id' | 'createdAt'> & { id?: string }): Promise<Absence> {
      const schoolYearId = input.schoolYearId ?? get().activeSchoolYearId ?? undefined;
      const absence: Absence = {
        ...input,
        id: input.id ?? newId(),
        schoolYearId,
        term: termFor(input, schoolYearId, get),
        createdAt: now(),
      };
      const { absences } = await changeRecords(set, get, ['absences'], () => ({
        add: { absences: [absence] },
      }));
      return absences[0];
    },

    updateAbsence(id: string, patch: Partial<Absence>): Promise<void> {
      return updateRecord(set, get, 'absences', id, patch);
    },

    deleteAbsence(id: string): Promise<void> {
      return removeRecord(set, get, 'absences', id);
    },
  };
}
