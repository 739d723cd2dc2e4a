import { compareGerman, foldGerman } from '#/data/base/german.ts';
import type { Grade, Subject, Task } from '#/data/model/records.ts';
import { findSubjectInText } from '#/data/subjects/findSubject.ts';
import { wordSet } from '../language/words.ts';

const STOP_WORDS = wordSet(`
  wann welche welcher welches was wo wie zeige zeig liste listen mir meine meinen mein einen einer
  bitte heute morgen naechste naechsten naechster aufgabe aufgaben termin termine pruefung
  pruefungen ist sind hat habe ich die der das ein eine und bis fuer alle offenen offene erledigten
  erledigte noch muss zu als`);

export function searchWords(text: string): string[] {
  const words: string[] = foldGerman(text).match(/[a-z0-9]{3,}/g) ?? [];
  return words.filter((word) => !STOP_WORDS.has(word));
}

/** The search words and all numbers, such as the 5 in "Vokabeln Unit 5". */
export function searchWordsAndNumbers(text: string): string[] {
  const numbers = foldGerman(text).match(/(?<!\w)\d\w?(?!\w)/g) ?? [];
  return [...searchWords(text), ...numbers];
}

/** Whether at least one of the words matches. Without words, everything matches. */
export function matchesSearchWords(words: string[], text: string, subject?: Subject): boolean {
  if (words.length === 0) return true;
  const searched = foldGerman(`${text} ${subject?.name ?? ''} ${subject?.short ?? ''}`);
  const isFound = (word: string) =>
    /^\d/.test(word)
      ? new RegExp(`(?<!\\d)${word}(?!\\d)`).test(searched)
      : searched.includes(word);
  return words.some(
    (word) => isFound(word) || (subject && findSubjectInText(word, [subject]) !== null),
  );
}

/**
 * The subject that the pupil wants to study. Words such as "Lernsession" are ignored.
 */
export function matchSubjectToLearn(text: string, subjects: Subject[]): Subject | null {
  return findSubjectInText(text.replace(/(?:lern|fokus)\w*/gi, ''), subjects);
}

/** The subject's name as a list, for the field `subjects` of an `AssistantQuery`. */
export function subjectNames(subject: Subject | null): string[] {
  return subject ? [subject.name] : [];
}

/** The subjects with the most tasks and grades come first. */
export function subjectsByUsage(subjects: Subject[], tasks: Task[], grades: Grade[]): Subject[] {
  const entries = Map.groupBy([...tasks, ...grades], ({ subjectId }) => subjectId);
  const usage = ({ id }: Subject) => entries.get(id)?.length ?? 0;
  return subjects.toSorted((a, b) => usage(b) - usage(a) || compareGerman(a.name, b.name));
}
