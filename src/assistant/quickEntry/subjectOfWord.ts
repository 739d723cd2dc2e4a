import type { Subject } from '#/data/model/records.ts';
import { findSubjectByWord, type SubjectWord } from '#/data/subjects/findSubject.ts';

type KnownWords = Map<string, SubjectWord<Subject> | null>;

const knownWords = new WeakMap<readonly Subject[], KnownWords>();
const withoutShorts = new WeakMap<readonly Subject[], Subject[]>();

/** A cache for `findSubjectByWord`: each keystroke looks up every word of the line again. */
export function subjectOfWord(word: string, subjects: Subject[]): SubjectWord<Subject> | null {
  const known: KnownWords = knownWords.get(subjects) ?? new Map();
  knownWords.set(subjects, known);
  const found = known.get(word);
  if (found !== undefined) return found;
  const read = findSubjectByWord(word, subjects);
  known.set(word, read);
  return read;
}

/** Returns the same array for the same subjects, so that `subjectOfWord` can use its cache. */
export function subjectsWithoutShorts(subjects: Subject[]): Subject[] {
  let plain = withoutShorts.get(subjects);
  if (!plain) {
    plain = subjects.map((subject) => ({ ...subject, short: '' }));
    withoutShorts.set(subjects, plain);
  }
  return plain;
}
