import { useMemo } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';

/** `undefined` is accepted as a key, because a task may have no subject. */
export type SubjectsById = ReadonlyMap<string | undefined, Subject>;

export function useSubjectsById(): SubjectsById {
  const subjects = useAppStore((state) => state.subjects);
  return useMemo(() => new Map(subjects.map((subject) => [subject.id, subject])), [subjects]);
}
