import { compareGerman, foldGerman } from '#/data/base/german.ts';
import type { Grade, Subject, Task } from '#/data/model/records.ts';
import { wordSet } from '../language/words.ts';
import { literally, wholeWords } from './patterns.ts';

const STOP_WORDS = wordSet(`
  wann welche welcher welches was wo wie zeige zeig liste listen mir meine meinen mein einen einer
  bitte heute morgen naechste naechsten naechster aufgabe aufgaben termin termine pruefung
  pruefungen ist sind hat habe ich die der das ein eine und bis fuer alle offenen offene erledigten
  erledigte noch muss zu als`);

/** They only look like the beginnings of "Werken" and "Wirtschaft". */
const PRONOUNS = wordSet('wer wir');

/** So many letters of a subject's name are enough in a compound such as "Mathearbeit". */
const STEM_LENGTH = 5;

export function searchWords(text: string): string[] {
  const words: string[] = foldGerman(text).match(/[a-z0-9]{3,}/g) ?? [];
  return words.filter((word) => !STOP_WORDS.has(word));
}

/** One word is enough, and no words match everything. */
export function matchesSearchWords(words: string[], text: string, subject?: Subject): boolean {
  if (words.length === 0) return true;
  const searched = foldGerman(`${text} ${subject?.name ?? ''} ${subject?.short ?? ''}`);
  const stem = stemOf(foldGerman(subject?.name ?? ''));
  return words.some((word) => searched.includes(word) || (stem !== null && word.includes(stem)));
}

/** The subject that a sentence names; of several, the one with the longest name. */
export function matchSubject(text: string, subjects: Subject[]): Subject | null {
  const folded = foldGerman(text);
  const words = searchWords(text).filter((word) => !PRONOUNS.has(word));

  function isNamed(subject: Subject): boolean {
    const name = foldGerman(subject.name);
    const short = foldGerman(subject.short ?? '');
    const [firstWord] = name.split(/\s/);
    const stem = stemOf(firstWord);
    return (
      [name, firstWord].some((part) => part.length >= 4 && folded.includes(part)) ||
      (short.length >= 2 && wholeWords(literally(short)).test(folded)) ||
      words.some((word) => firstWord.startsWith(word) || (stem !== null && word.startsWith(stem)))
    );
  }

  return subjects.toSorted((a, b) => b.name.length - a.name.length).find(isNamed) ?? null;
}

/** The subject to study. The words of the order itself, such as "Lernsession", name none. */
export function matchSubjectToLearn(text: string, subjects: Subject[]): Subject | null {
  return matchSubject(text.replace(/(?:lern|fokus)\w*/gi, ''), subjects);
}

/** As a query holds it. */
export function subjectNames(subject: Subject | null): string[] {
  return subject ? [subject.name] : [];
}

/** Those with the most tasks and grades first. */
export function subjectsByUsage(subjects: Subject[], tasks: Task[], grades: Grade[]): Subject[] {
  const entries = Map.groupBy([...tasks, ...grades], ({ subjectId }) => subjectId);
  const usage = ({ id }: Subject) => entries.get(id)?.length ?? 0;
  return subjects.toSorted((a, b) => usage(b) - usage(a) || compareGerman(a.name, b.name));
}

function stemOf(name: string): string | null {
  return name.length >= STEM_LENGTH ? name.slice(0, STEM_LENGTH) : null;
}
