import { now } from '../../base/clock.ts';
import { newId } from '../../base/newId.ts';
import type { SubjectNote } from '../../model/records.ts';
import { changeRecords, removeRecord, updateRecord } from '../core/changeRecords.ts';

export const noteActions = {
  async addSubjectNote(
    input: Omit<SubjectNote, 'id' | 'createdAt'> & { id?: string },
  ): Promise<SubjectNote> {
    const note: SubjectNote = { ...input, id: input.id ?? newId(), createdAt: now() };
    const { subjectNotes } = await changeRecords(['subjectNotes'], () => ({
      add: { subjectNotes: [note] },
    }));
    return subjectNotes[0];
  },

  updateSubjectNote: (id: string, patch: Partial<SubjectNote>) =>
    updateRecord('subjectNotes', id, patch),

  deleteSubjectNote: (id: string) => removeRecord('subjectNotes', id),
};
