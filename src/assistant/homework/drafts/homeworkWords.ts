import { wordSet } from '../../language/words.ts';

/** Words that pupils write only to try the pen. */
const TRIAL_WORDS = wordSet('hallo hi hey test testen abc');

const HOMEWORK_WORDS = wordSet(`
  aufgabe aufgaben seite seiten nr nummer buch arbeitsblatt arbeitsblatter vokabel vokabeln lernen
  lesen schreiben bearbeiten losen uebungen ubung ueben referat prasentation gedicht text kapitel
  heft mappe portfolio rechnen zeichnen
`);

/**
 * Lower case and without accents: "ü" becomes "u" here, not "ue" as in `foldGerman`. So the word
 * "uebungen" in the list above matches "Uebungen", but not "Übungen".
 */
function homeworkWords(text: string): string[] {
  const plain = text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('ß', 'ss');
  return plain.match(/[\p{L}\p{N}]+/gu) ?? [];
}

export function isHomeworkLike(title: string): boolean {
  const words = homeworkWords(title);
  if (words.every((word) => TRIAL_WORDS.has(word))) return false;
  return words.length > 1 || /^\d+$/.test(words[0]) || HOMEWORK_WORDS.has(words[0]);
}
