// Patterns for text from `foldGerman`, which is in lower case and has no umlauts. A blank in a
// `source` matches any white space.

export const QUESTION_START = startingWords(
  'wie|was|warum|wieso|weshalb|wozu|wer|wann|welche[rsnm]?',
);
const CORRECTIONS = 'nein|nee?|nicht|doch|sondern|lieber|eher';
export const CORRECTION_START = startingWords(CORRECTIONS);
export const CORRECTION_WORDS = wholeWords(CORRECTIONS);

/** Matches one of the alternatives as a whole word or phrase. */
export function wholeWords(source: string, flags?: string): RegExp {
  return spaced(String.raw`(?<!\w)(?:${source})(?!\w)`, flags);
}

export function startingWords(source: string): RegExp {
  return spaced(String.raw`^\s*(?:${source})(?!\w)`);
}

export function wholeText(source: string): RegExp {
  return spaced(`^(?:${source})$`);
}

/** Escapes a name that the pupil chose, so that it can be part of a pattern. */
export function literally(text: string): string {
  return text.replace(/[\\^$.*+?()[\]{}|]/g, String.raw`\$&`);
}

function spaced(source: string, flags?: string): RegExp {
  return new RegExp(source.replace(/ +/g, String.raw`\s+`), flags);
}
