import { withoutFullStop, wordTable } from './words.ts';

/** A lesson counted from today, without its subject, such as "übernächste Stunde". */
export interface LessonReference {
  direction: 'next' | 'previous';
  nth: 1 | 2;
}

const NEXT_LESSON: LessonReference = { direction: 'next', nth: 1 };
const LESSON_AFTER_NEXT: LessonReference = { direction: 'next', nth: 2 };
const LAST_LESSON: LessonReference = { direction: 'previous', nth: 1 };

export const LESSON_SHORTCUT_TOKENS = wordTable([
  [NEXT_LESSON, 'ns nä nst nstd'],
  [LESSON_AFTER_NEXT, 'üns üna üst ünst'],
  [LAST_LESSON, 'ls lst lstd'],
]);

const LESSON_QUALIFIERS = wordTable([
  [NEXT_LESSON, 'nächste nächsten nächster kommende kommenden'],
  [LESSON_AFTER_NEXT, 'übernächste übernächsten übernächster'],
  [LAST_LESSON, 'letzte letzten letzter vergangene vergangenen vorige vorigen'],
]);

/** Reads a phrase such as "nächste Stunde" that begins at `index`. */
export function parseLessonPhraseAt(foldedWords: string[], index: number): LessonReference | null {
  const [first = '', second = ''] = foldedWords.slice(index, index + 2);
  const isLesson = /^(?:stunde|std)$/.test(withoutFullStop(second));
  return isLesson ? (LESSON_QUALIFIERS.get(first) ?? null) : null;
}
