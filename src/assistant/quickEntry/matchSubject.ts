import { editDistance } from '#/data/base/editDistance.ts';
import type { Subject } from '#/data/model/records.ts';
import { subjectNamesMatch } from '#/data/subjects/subjectNames.ts';
import { normalizeToken, wordSet } from '../language/words.ts';

const MATHS_WORDS = wordSet('ma math mathe');
const MATHS_NAMES = wordSet('mathematik mathe');

/** By short, by the beginning of the name, or despite a typo. Of equal matches the first wins. */
export function matchSubjectToken(token: string, subjects: Subject[]): Subject | null {
  const word = normalizeToken(token);
  if (!/[a-zäöüß]/.test(word)) return null;
  return (
    subjectByShort(word, subjects) ??
    subjects.find(({ name }) => subjectNamesMatch(name, word)) ??
    subjects.find(({ name }) => MATHS_WORDS.has(word) && MATHS_NAMES.has(normalizeToken(name))) ??
    subjectDespiteTypo(word, subjects)
  );
}

/** `word` is normalised. */
export function subjectByShort(word: string, subjects: Subject[]): Subject | null {
  return subjects.find(({ short }) => short && normalizeToken(short) === word) ?? null;
}

function subjectDespiteTypo(word: string, subjects: Subject[]): Subject | null {
  let limit = subjectTypoLimit(word.length);
  if (limit === 0) return null;

  let closest: Subject | null = null;
  for (const subject of subjects) {
    const name = normalizeToken(subject.name);
    // Spares most of the comparisons, which run on every keystroke.
    if (Math.abs(name.length - word.length) > limit) continue;
    const distance = editDistance(name, word);
    if (distance > limit) continue;
    closest = subject;
    limit = distance - 1;
  }
  return closest;
}

function subjectTypoLimit(length: number): number {
  if (length <= 4) return 0;
  return length <= 7 ? 1 : 2;
}
