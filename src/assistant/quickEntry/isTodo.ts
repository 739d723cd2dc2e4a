import { isSchoolWord } from '../language/schoolWords.ts';
import {
  isOccasionWord,
  isTestVerb,
  isTodoNoun,
  isTodoVerb,
  isTopicVerb,
} from '../language/todoWords.ts';
import { withoutFullStop } from '../language/words.ts';
import type { KindWords } from './kindWords.ts';
import type { Mark } from './marks.ts';
import type { TokenLine } from './tokenLine.ts';

function isPartOfWork(word: string): boolean {
  return word === 'bis' || isSchoolWord(word) || /gliederung|gespraech|abgabe$/.test(word);
}

/**
 * Whether a line is a to-do. A test or an absence in it is then only the reason: "für Mathe Test
 * lernen", "Geld für Klassenfahrt". "Morgen schreiben wir Ex" is a test.
 */
export function isTodo(
  line: TokenLine,
  { subject, gradeKind, absenceKind }: KindWords,
  marks: Mark[],
): boolean {
  const kindAt = (gradeKind ?? absenceKind)?.range.start;
  const isWritten = gradeKind && !['referat', 'projekt'].includes(gradeKind.value);
  const words = line.words.map(withoutFullStop);
  const hasTodoWord = words.some((word, index) => {
    if (index === kindAt) return false;
    return (
      isTodoNoun(word) ||
      (isTodoVerb(word) && !(isWritten && (isTestVerb(word) || isTopicVerb(word))))
    );
  });
  if (hasTodoWord || kindAt === undefined) return hasTodoWord;
  // "Sport Entschuldigung" and "Attest bis Freitag" are about a note that has to be handed in.
  const isPaper = absenceKind !== null && /^(?:entschuldigung|attest)/.test(words[kindAt]);
  if (isPaper && (subject || words.includes('bis'))) return true;

  // A "Projekt" with a deadline, or with a word for its part, is work to do.
  const isWork = gradeKind?.value === 'projekt' && marks.length === 0;
  if (isWork && words.some((word, index) => index !== kindAt && isPartOfWork(word))) return true;

  const threeWordsBefore = words.slice(Math.max(0, kindAt - 3), kindAt);
  // "Note für Referat: 2" and "2+ auf den Test" are grades.
  const hasMark = marks.some(({ isSure, start }) => isSure && start < kindAt);
  if (hasMark || threeWordsBefore.includes('note')) return false;
  // Only "für" makes an absence the reason: "zum Arzt" says where the pupil is.
  return threeWordsBefore.some((word) => (gradeKind ? isOccasionWord(word) : word === 'fuer'));
}
