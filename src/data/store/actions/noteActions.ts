import { now } from '../../base/clock.ts';
import { newId } from '../../base/newId.ts';
import { db } from '../../clients/database.ts';
import type { SubjectNote } from '../../model/records.ts';
import { changeRecords, updateRecord } from '../core/changeRecords.ts';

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

  async deleteSubjectNote(id: string): Promise<void> {
    await changeRecords(['subjectNotes'], async () => {
      const note = await db.subjectNotes.get(id);
      if (!note) return null;
      return {
        remove: { subjectNotes: [id] },
        undo: {
          entityType: 'settings',
          entityId: id,
          action: 'deleted',
          label: `Notiz „${note.title}“ gelöscht`,
          inverse: { kind: 'restore-note', data: note },
        },
      };
    });
  },
};
