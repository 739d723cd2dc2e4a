import { useState } from 'react';
import { sameContent } from '#/data/base/sameContent.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { type HomeworkRow, hasTitle, homeworkTask } from './homeworkDraft.ts';

export type HomeworkSaving = ReturnType<typeof useSaveHomework>;

/** Saves rows as tasks, one after the other. After a failure, the next try skips the saved rows. */
export function useSaveHomework() {
  const [saved, setSaved] = useState<HomeworkRow[]>([]);
  const isSaved = (row: { id: string }) => saved.some(({ id }) => id === row.id);

  async function save(rows: HomeworkRow[]): Promise<void> {
    for (const row of rows.filter((one) => hasTitle(one) && !isSaved(one))) {
      const { addTask, subjects } = useAppStore.getState();
      const task = homeworkTask(row, subjects);
      // When the pupil has the same handwriting recognised again, homework that is already saved
      // comes back as a new row with another id.
      const isStored = saved.some((one) => sameContent(homeworkTask(one, subjects), task));
      if (!isStored) await addTask(task);
      setSaved((earlier) => [...earlier, row]);
    }
  }

  return {
    ...useAction(save, (cause) => backendFailureText(cause, 'Speichern fehlgeschlagen.')),
    isSaved,
  };
}
