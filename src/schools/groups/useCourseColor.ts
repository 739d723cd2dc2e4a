import { useMemo } from 'react';
import { subjectColorForIndex } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { findSubjectByName } from '#/data/subjects/findSubject.ts';
import { SUBJECT_CATALOGUE } from '#/data/subjects/subjectCatalogue.ts';

/** The colour of the pupil's own subject with that name, else a fixed colour for the name. */
export function useCourseColor(subjectName: string): string {
  const subjects = useAppStore((state) => state.subjects);
  return useMemo(
    () =>
      findSubjectByName(subjectName, subjects)?.color ??
      subjectColorForIndex(SUBJECT_CATALOGUE.findIndex(({ name }) => name === subjectName)),
    [subjectName, subjects],
  );
}
