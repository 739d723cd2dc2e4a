import { WORD_END } from '../../language/words.ts';

const QUESTION_OPENING = new RegExp(
  String.raw`^(?:(?:in|an|auf|bei|mit|von|zu|um|bis)\s+)?` +
    `(?:wie|wo|was|wann|warum|wieso|weshalb|wozu|we[rnm]|welche[rsnm]?|kann|kannst|könnte|gibt|geht)${WORD_END}`,
  'iu',
);

/**
 * Whether a message is a question. A question about a page gets a button that opens the page; an
 * order opens it at once.
 */
export function isQuestion(message: string): boolean {
  return /[?？]/.test(message) || QUESTION_OPENING.test(message.trim());
}
