import { foldGerman } from '#/data/base/german.ts';
import type { Subject } from '#/data/model/records.ts';
import { findSubjectByWord, type SubjectWord } from '#/data/subjects/findSubject.ts';
import { isGradeKindWord } from '../language/entryWords.ts';
import type { Found, TokenLine } from './tokenLine.ts';

type KnownWords = Map<string, SubjectWord<Subject> | null>;

const knownWords = new WeakMap<readonly Subject[], KnownWords>();
const withoutShorts = new WeakMap<readonly Subject[], Subject[]>();

/** A cache for `findSubjectByWord`: each keystroke looks up every word of the line again. */
export function subjectOfWord(word: string, subjects: Subject[]): SubjectWord<Subject> | null {
  const known: KnownWords = knownWords.get(subjects) ?? new Map();
  knownWords.set(subjects, known);
  const found = known.get(word);
  if (found !== undefined) return found;
  const read = findSubjectByWord(word, subjects) ?? subjectOfConsonants(word, subjects);
  known.set(word, read);
  return read;
}

/** "NWT" for Netzwerktechnik, if these letters are in the order of just one name. */
function subjectOfConsonants(word: string, subjects: Subject[]): SubjectWord<Subject> | null {
  const isAbbreviation =
    /^[b-df-hj-np-tv-z]{3,4}$/.test(word) && !/^(?:kfz|[lp]kw|std|str|tmr)$/.test(word);
  if (!isAbbreviation || isGradeKindWord(word)) return null;
  const letters = new RegExp(`^${[...word].join('.*')}`);
  const [subject, ...others] = subjects.filter(({ name }) => letters.test(foldGerman(name)));
  return subject && others.length === 0 ? { subject, rest: '' } : null;
}

/** The first "Lernfeld 5", "LF 5" or "LF5" of the line, if the pupil has such a subject. */
export function findNumberedSubject(
  { words }: TokenLine,
  subjects: Subject[],
): Found<SubjectWord<Subject>> | null {
  for (const subject of subjects) {
    const [, name, number] = /^([a-z]+) ?(\d+)/.exec(foldGerman(subject.name)) ?? [];
    const names = name === 'lernfeld' ? ['lernfeld', 'lf'] : [name];
    const isNamed = (word: string) => names.includes(word);
    const start = number
      ? words.findIndex(
          (word, index) =>
            names.some((one) => word === one + number) ||
            (isNamed(word) && words[index + 1] === number),
        )
      : -1;
    if (start >= 0) {
      const end = isNamed(words[start]) ? start + 2 : start + 1;
      return { value: { subject, rest: '' }, range: { start, end } };
    }
  }
  return null;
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
