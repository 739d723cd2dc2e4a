import { useShallow } from 'zustand/react/shallow';
import type { Subject } from '#/data/model/records.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';

type ListName = 'tasks' | 'allYearGrades' | 'decks' | 'subjects';

/** The store's records with these ids, in the same order. Renders only when one of them changes. */
export function useShownRecords<Name extends ListName>(name: Name, ids: string[]): AppData[Name] {
  return useAppStore(
    useShallow((state) => {
      const records: { id: string }[] = state[name];
      return ids.flatMap((id) => records.find((record) => record.id === id) ?? []);
    }),
  ) as AppData[Name];
}

export function useSubject(subjectId?: string): Subject | undefined {
  return useAppStore((state) => state.subjects.find(({ id }) => id === subjectId));
}
