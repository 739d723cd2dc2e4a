import type { AbschlussSettings } from '../model/abschlussSettings.ts';
import type { Subject } from '../model/records.ts';
import { REALSCHULE_GRUPPEN } from '../model/schoolConstants.ts';
import { findSubjectByName } from './findSubject.ts';

export const GERMAN_NAMES = ['Deutsch', 'D'];
export const ENGLISH_NAMES = ['Englisch', 'E'];
export const MATHS_NAMES = ['Mathematik', 'Mathe', 'M'];

/** Exam subjects of one group that the others have, too. */
const COMMON_SUBJECTS = ['Physik', 'Ph', 'Kunst', 'Kunsterziehung'];

export function defaultAbschlussSettings(
  subjects: Subject[] = [],
  gruppe = electiveGroupOf(subjects),
): AbschlussSettings {
  const examSubjectIds = defaultAbschlussExamSubjects(subjects, gruppe);
  return { gruppe, examSubjectIds, written: {}, oral: {} };
}

/** The group that the subjects indicate; group I has none of its own. */
function electiveGroupOf(subjects: Subject[]): string {
  const group = REALSCHULE_GRUPPEN.findLast(({ profilFaecher }) => {
    const ownNames = profilFaecher.filter((name) => !COMMON_SUBJECTS.includes(name));
    return findSubjectByNames(subjects, ownNames) !== null;
  });
  return group?.id ?? 'I';
}

/** German, English, Maths and the subject of the elective group, if the pupil has them. */
export function defaultAbschlussExamSubjects(subjects: Subject[], gruppe: string): string[] {
  const groupNames = REALSCHULE_GRUPPEN.find(({ id }) => id === gruppe)?.profilFaecher ?? [];
  const found = [GERMAN_NAMES, ENGLISH_NAMES, MATHS_NAMES, groupNames].flatMap(
    (names) => findSubjectByNames(subjects, names)?.id ?? [],
  );
  return [...new Set(found)];
}

/** Looks for the names in their order, and returns the first subject found. */
export function findSubjectByNames(subjects: Subject[], names: string[]): Subject | null {
  return names.map((name) => findSubjectByName(name, subjects)).find((found) => found) ?? null;
}
