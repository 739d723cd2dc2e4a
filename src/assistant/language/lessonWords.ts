import { withoutFullStop, wordTable } from './words.ts';

/** A lesson counted from today, without its subject, such as "übernächste Stunde". */
export interface LessonReference {
  direction: 'next' | 'previous';
  nth: 1 | 2;
}

export const NEXT_LESSON: LessonReference = { direction: 'next', nth: 1 };
const LESSON_AFTER_NEXT: LessonReference = { direction: 'next', nth: 2 };
const LAST_LESSON: LessonReference = { direction: 'previous', nth: 1 };

export const LESSON_SHORTCUT_TOKENS = wordTable([
  [NEXT_LESSON, 'ns nä nst nstd'],
  [LESSON_AFTER_NEXT, 'üns üna üst ünst'],
  [LAST_LESSON, 'ls lst lstd'],
]);

const LESSON_QUALIFIERS = wordTable([
  [NEXT_LESSON, 'nächste nächsten nächster nächstes nächstem kommende kommenden'],
  [LESSON_AFTER_NEXT, 'übernächste übernächsten übernächster übernächstes'],
  [LAST_LESSON, 'letzte letzten letzter letztes vergangene vergangenen vorige vorigen'],
]);

const LESSON = /^(?:(?:doppel|schul)?stunde|std|unterricht|mal)$/;

export const LAST_PERIOD = 12;

/**
 * Reads a phrase such as "nächste Stunde", "nächste Mathestunde" or "nächste Mathe Stunde" that
 * begins at `index`. `length` is its number of words.
 */
export function parseLessonPhraseAt(
  foldedWords: string[],
  index: number,
  isSubject: (word: string) => boolean,
): { lesson: LessonReference; length: number } | null {
  const lesson = LESSON_QUALIFIERS.get(foldedWords[index]);
  // "Letzte Stunde vor den Ferien"
  if (!lesson || foldedWords[index + 2] === 'vor') return null;
  const [second = '', third = ''] = foldedWords.slice(index + 1, index + 3).map(withoutFullStop);
  const subject = /^(.{3,}?)(?:stunde|std|unterricht)$/.exec(second)?.[1];
  if (LESSON.test(second) || (subject && isSubject(subject))) return { lesson, length: 2 };
  return LESSON.test(third) && isSubject(second) ? { lesson, length: 3 } : null;
}
