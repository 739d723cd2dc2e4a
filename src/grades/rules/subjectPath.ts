import type { Term } from '#/data/model/records.ts';

/** The subject's page; without `term` it shows all half-years of the upper school. */
export function subjectPath(subjectId: string, term?: Term): string {
  return term ? `/noten/${subjectId}?term=${term}` : `/noten/${subjectId}`;
}
