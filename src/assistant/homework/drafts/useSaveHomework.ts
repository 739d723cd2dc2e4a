import { useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { failureText } from '../recognition/failureText.ts';
import { type HomeworkRow, hasTitle, homeworkTask } from './homeworkDraft.ts';

/** Saves rows as tasks, one after the other. After a failure, the next try saves only the rest. */
export function useSaveHomework() {
  const [savedIds, setSavedIds] = useState<string[]>([]);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const isSaved = (row: { id: string }) => savedIds.includes(row.id);

  /** Resolves to whether all rows with a title are stored now. */
  async function save(rows: HomeworkRow[]): Promise<boolean> {
    setBusy(true);
    setError(null);
    try {
      for (const row of rows.filter((one) => hasTitle(one) && !isSaved(one))) {
        const { addTask, subjects } = useAppStore.getState();
        await addTask(homeworkTask(row, subjects));
        setSavedIds((ids) => [...ids, row.id]);
      }
      return true;
    } catch (cause) {
      setError(failureText(cause, 'Speichern fehlgeschlagen.'));
      return false;
    } finally {
      setBusy(false);
    }
  }

  return { save, isSaved, busy, error, clearError: () => setError(null) };
}
