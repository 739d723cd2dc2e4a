/** In characters. The prompt asks for a few sentences, because nobody reads more in a chat. */
const MAX_LENGTH = 900;

/** Insults, pornography, and urging somebody to hurt themselves. The prompt forbids them, too. */
const UNSUITABLE =
  /(?<!\p{L})(?:hurensohn|fotze|missgeburt|schlampe|wichser|kanake|nigg(?:er|a)|fick\p{L}*|porno\p{L}*|(?:bring|töte|ritz|verletz)e? dich(?: (?:doch|einfach|selbst|um))*(?=[.!,]|$))(?!\p{L})/iu;

const LINK = /https?:|www\.|[\w-]+@[\w-]+|\b[\w-]+\.(?:de|com|net|org|io|tv|app|at|ch)\b/i;
const PHONE_NUMBER = /(?<![\d.,])(?:\+\d|0\d|116 ?\d)[\d /-]+\d/g;
const IS_BINARY = /^[01]+$/;
/** In digits. A shorter number is probably a date or a calculation, unless it begins with 116. */
const SHORTEST_NUMBER = 7;
/** Only digits. 112 and 147 need no entry, because `PHONE_NUMBER` does not match them. */
const HELPLINES = /^(?:116(?:006|111|117|123)|08001110(?:111|222|333|550)|0800116016)$/;

/**
 * The reply as it may be shown to a minor, or an empty text. Links and phone numbers are usually
 * made up, so their sentences are left out, except those that name helplines and no other number.
 */
export function suitableReply(reply: string): string {
  if (UNSUITABLE.test(reply)) return '';
  const sentences = reply.split(/(?<=[.!?…]["“”„’']*)\s+/).filter((one) => !sendsElsewhere(one));
  while (sentences.join(' ').length > MAX_LENGTH) sentences.pop();
  return sentences.join(' ');
}

function sendsElsewhere(sentence: string): boolean {
  const numbers = (sentence.match(PHONE_NUMBER) ?? [])
    .map((number) => number.replace(/\D/g, ''))
    .filter((digits) => digits.startsWith('116') || digits.length >= SHORTEST_NUMBER)
    .filter((digits) => !IS_BINARY.test(digits));
  if (numbers.length > 0) return !numbers.every((digits) => HELPLINES.test(digits));
  return LINK.test(sentence);
}
