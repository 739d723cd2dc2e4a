import { isGradeKindWord } from '../language/entryWords.ts';
import { isSchoolWord } from '../language/schoolWords.ts';
import {
  isOutsideSchool,
  isPlaceWord,
  isTodoNoun,
  isTodoVerb,
  MARK_FILLERS,
} from '../language/todoWords.ts';
import { withoutFullStop } from '../language/words.ts';
import type { KindWords } from './kindWords.ts';
import { type Numbers, SPOKEN_MARKS } from './lineNumbers.ts';
import { positionsOf, type TokenLine } from './tokenLine.ts';

/** "112", "34/5", "7b" and "2+", but no phone number. */
const NUMBER = /^\d{1,3}[a-h]?(?:[/.,–-]\d{1,3}[a-h]?)*[+-]?$/;

/**
 * Whether a line is about school, apart from its subject: it has a test or a mark, a page or another
 * number, or a word for homework, material or a topic.
 */
export function looksLikeSchoolwork(
  { words }: TokenLine,
  { dates, periods, places, times }: Numbers,
  { gradeKind, subject }: KindWords,
): boolean {
  if (words.some((word) => isForNoLesson(word) || isOutsideSchool(word))) return false;
  if (gradeKind || places.size > 0) return true;
  const others = [...dates, ...periods, ...(subject?.value.rest === '' ? [subject.range] : [])];
  const ignored = new Set([...times.positions, ...others.flatMap(positionsOf)]);
  return words.some((typed, index) => {
    // "Ab 25.1." is no worksheet.
    if (ignored.has(index) || (typed === 'ab' && ignored.has(index + 1))) return false;
    const word = withoutFullStop(typed);
    if (isSchoolWord(word)) return true;
    // "2 Tabletten" is an amount.
    const next = words[index + 1];
    if (NUMBER.test(word)) return next === undefined || MARK_FILLERS.has(next);
    return SPOKEN_MARKS.includes(word) && /^(?:ne|eine)$/.test(words[index - 1] ?? '');
  });
}

/**
 * Whether the first word that says something is a common one for schoolwork. "IV Tabelle fertig" and
 * "Nebenjob Freitag 17-21" are not about the running lesson.
 */
export function beginsWithSchoolwork(
  { words }: TokenLine,
  { dates, places, times }: Numbers,
): boolean {
  const ignored = new Set([...times.positions, ...dates.flatMap(positionsOf)]);
  const first = words.findIndex(
    (word, index) => !ignored.has(index) && /[a-z]/.test(word) && !MARK_FILLERS.has(word),
  );
  if (first < 0 || places.has(first)) return true;
  const word = withoutFullStop(words[first]);
  return (
    isGradeKindWord(word) ||
    isSchoolWord(word) ||
    isTodoVerb(word) ||
    isTodoNoun(word) ||
    isPlaceWord(word) ||
    /\d/.test(word) ||
    SPOKEN_MARKS.includes(word)
  );
}

function isForNoLesson(word: string): boolean {
  return /^(?:buecherei|bibliothek|bib$|facharbeit|seminararbeit|(?:abschluss|zwischen|gesellen)pruefung|berichtsheft|praktikum|(?:drogen|corona|schwangerschafts)test$|einbinden$|kaufen$|besorgen$|bestellen$|anmeldung|anmelden|frei$)/.test(
    word,
  );
}
