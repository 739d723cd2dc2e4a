import { now } from '../../base/clock.ts';
import { newId } from '../../base/newId.ts';
import type { SubjectNote } from '../../model/records.ts';
import { changeRecords, removeRecord, updateRecord } from '../core/changeRecords.ts';
import type { GetState, SetState } from '../core/types.ts';

export type NoteActions = ReturnType<typeof createNoteActions>;

export function createNoteActions(set: SetState, get: GetState) {
  return {
    async addSubjectNote(
      input: Omit<SubjectNote, 'id' | 'createdAt'> & { id?: string },
    ): Promise<SubjectNote> {
      const note: SubjectNote = { ...input, id: input.id ?? newId(), createdAt: now() };
      const { subjectNotes } = await changeRecords(set, get, ['subjectNotes'], () => ({
        add: { subjectNotes: [note] },
      }));
      return subjectNotes[0];
    },

    updateSubjectNote(id: string, patch: Partial<SubjectNote>): Promise<void> {
      return updateRecord(set, get, 'subjectNotes', id, patch);
    },

    deleteSubjectNote(id: string): Promise<void> {
      return removeRecord(set, get, 'subjectNotes', id);
    },
  };
}
