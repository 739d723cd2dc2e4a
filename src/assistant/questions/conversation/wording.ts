import { WORD_END } from '../../language/words.ts';

const QUESTION_OPENING = new RegExp(
  String.raw`^(?:(?:in|an|auf|bei|mit|von|zu|um|bis)\s+)?` +
    `(?:wie|wo|was|wann|warum|wieso|weshalb|wozu|we[rnm]|welche[rsnm]?|kann|kannst|könnte|gibt|geht)${WORD_END}`,
  'iu',
);

/** A page that is asked about is offered; one that is ordered opens at once. */
export function isQuestion(message: string): boolean {
  return /[?？]/.test(message) || QUESTION_OPENING.test(message.trim());
}
