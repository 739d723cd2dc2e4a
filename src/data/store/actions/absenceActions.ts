import { now } from '../../base/clock.ts';
import { newId } from '../../base/newId.ts';
import { db } from '../../clients/database.ts';
import type { Absence } from '../../model/records.ts';
import { changeRecords, updateRecord } from '../core/changeRecords.ts';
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

    async deleteAbsence(id: string): Promise<void> {
      await changeRecords(set, get, ['absences'], async () => {
        const absence = await db.absences.get(id);
        if (!absence) return null;
        return {
          remove: { absences: [id] },
          undo: {
            entityType: 'settings',
            entityId: id,
            action: 'deleted',
            label: 'Fehlzeit gelöscht',
            inverse: { kind: 'restore-absence', data: absence },
          },
        };
      });
    },
  };
}
