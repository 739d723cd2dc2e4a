import { isSchoolWord } from '../language/schoolWords.ts';
import {
  isOccasionWord,
  isTestVerb,
  isTodoNoun,
  isTodoVerb,
  isTopicVerb,
} from '../language/todoWords.ts';
import { withoutFullStop } from '../language/words.ts';
import { isDeadline } from './entryDates.ts';
import type { KindWords } from './kindWords.ts';
import type { Numbers } from './lineNumbers.ts';
import type { Mark } from './marks.ts';
import type { TokenLine } from './tokenLine.ts';

function isPartOfWork(word: string): boolean {
  return isSchoolWord(word) || /gliederung|gespraech|abgabe$/.test(word);
}

/**
 * Whether a line is a to-do. A test or an absence in it is then only the reason: "für Mathe Test
 * lernen", "Geld für Klassenfahrt". "Morgen schreiben wir Ex" is a test.
 */
export function isTodo(
  line: TokenLine,
  { subject, gradeKind, absenceKind }: KindWords,
  { dates }: Numbers,
  marks: Mark[],
): boolean {
  const kindAt = (gradeKind ?? absenceKind)?.range.start;
  const isWritten = gradeKind && !['referat', 'projekt'].includes(gradeKind.value);
  const words = line.words.map(withoutFullStop);
  const hasVerb = words.some(
    (word, index) =>
      index !== kindAt &&
      isTodoVerb(word) &&
      !(isWritten && (isTestVerb(word) || isTopicVerb(word))),
  );
  // "HÜ Überprüfung" is a test, and "HÜ 3+" a mark.
  const isChecked = kindAt !== undefined && /^(?:kontrolle|ueberpruefung)$/.test(words[kindAt]);
  const isMarked = marks.some(({ isSure }) => isSure);
  const hasNoun = words.some((word, index) => index !== kindAt && isTodoNoun(word));
  if (hasVerb || (hasNoun && !isChecked && !isMarked)) return true;
  if (kindAt === undefined) return false;
  // "Sport Entschuldigung" and "Attest bis Freitag" are about a note that has to be handed in.
  const isPaper = absenceKind !== null && /^(?:entschuldigung|attest)/.test(words[kindAt]);
  if (isPaper && (subject || words.includes('bis'))) return true;

  const threeWordsBefore = words.slice(Math.max(0, kindAt - 3), kindAt);
  // "Note für Referat: 2" and "2 auf den Test" are grades.
  const isMarkFor = marks.some(({ end }) => isOccasionWord(words[end]));
  if (isMarked || isMarkFor || threeWordsBefore.includes('note')) return false;

  // Nobody writes a test until Friday, so "Folien Referat bis Freitag" is about its preparation. So
  // is a "Projekt" with a word for its part.
  const hasDeadline = dates.some((date) => isDeadline(line, date));
  const isProject = gradeKind?.value === 'projekt' && marks.length === 0;
  const isPart = isProject && words.some((word, index) => index !== kindAt && isPartOfWork(word));
  if (gradeKind && (hasDeadline || isPart)) return true;
  // Only "für" makes an absence the reason: "zum Arzt" says where the pupil is.
  return threeWordsBefore.some((word) => (gradeKind ? isOccasionWord(word) : word === 'fuer'));
}
