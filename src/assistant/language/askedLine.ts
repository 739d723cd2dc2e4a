import { meantWord } from './spelling.ts';
import { normalizeToken, splitWords } from './words.ts';

const QUESTION_WORD = /^(?:wann|wo|was|wer|welche[rsnm]?|wieviele?|wie|warum)$/;
const ASKED_FOR =
  /^(?:in|bei|um|bis|ab|seit|mit|von|zu|auf|fuer) (?:welche[rsnm]?|wem|wen|wann|wie|was)\b/;
const VERB =
  '(?:muss|muessen|soll|sollen|darf|duerfen|kann|koennen|habe?|haben|ham|hat|schreibe?|schreiben|bin|ist|sind|war|brauche?|brauchen|kriege?|kriegen|bekomme?|bekommen|schaffe?|stehe?|steht|kommt|gibts?|faellt|wird)';
/** "Muss ich am Freitag was mitbringen", but not "Muss noch Oma anrufen". */
const TURNED = new RegExp(
  `^${VERB} (?:ich|wir|man|es|eigentlich) |^(?:ist|sind|steht|kommt|gibts?|faellt) `,
);
/** "Weißt du wann wir Mathe schreiben", but not "Herrn Huber fragen wann Abgabe ist". */
const ASKED_WITHIN = new RegExp(
  `(?<!\\b(?:frag\\w*|schau\\w*|guck\\w*|klaer\\w*|sag\\w*) )\\b(?:wann|wie viele?|welche\\w*) (?:${VERB}|wir|ich)\\b`,
);
/** "Mathe Schnitt", "Stundenplan morgen" */
const LOOKED_UP =
  /^(?:[a-z]+ ){0,2}(?:(?:gesamt|noten)?(?:durch)?schnitt|stundenplan|fehlstunden|fehltage)(?: [a-z]+){0,2}$/;

/** Whether a line without a question mark asks something: "nächste Klausur wann", "Wan sind Ferien". */
export function soundsAsked(line: string): boolean {
  const words = splitWords(line).map((word) => meantWord(normalizeToken(word)));
  const text = words.join(' ');
  // Only "wann" counts at the end: "was" may become "Wasserfarben" with the next letters.
  const isFramed =
    QUESTION_WORD.test(words[0]) ||
    /(?<!(?:kp|gesagt|weiss nicht|weiss noch nicht|keine ahnung)(?: \w+)?) wann(?: nochmal| denn| eigentlich)?$/.test(
      text,
    );
  return (
    (words.length > 1 && isFramed) ||
    ASKED_FOR.test(text) ||
    TURNED.test(text) ||
    ASKED_WITHIN.test(text) ||
    LOOKED_UP.test(text)
  );
}
