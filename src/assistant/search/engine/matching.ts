/** A record with its texts in lower case, prepared once instead of at every keystroke. */
export interface Searchable<Item> {
  item: Item;
  /** All texts of the record. Every search word must occur in them. */
  text: string;
  /** The words of the entry itself, without those of its subject, between single blanks. */
  own: string;
  /** `main` and `detail` determine the score. */
  main: string;
  detail: string;
}

export interface SearchTexts {
  fields: (string | undefined)[];
  /** What was entered besides `main`. */
  own?: (string | undefined)[];
  main: string | undefined;
  detail: (string | undefined)[];
}

interface MatchOptions<Item> {
  passes?: (item: Item) => boolean;
  bonus?: (item: Item) => number;
  limit?: number;
  /** Looks only for whole words of the entry itself, or how they begin. */
  inOwnTexts?: boolean;
}

const SEARCH_PER_KIND_LIMIT = 3;
const LETTER_OR_DIGIT = /[\p{L}\p{N}]/u;

export function searchables<Item>(
  items: Item[],
  textsOf: (item: Item) => SearchTexts,
): Searchable<Item>[] {
  return items.map((item) => {
    const { fields, own = [], main = '', detail } = textsOf(item);
    // A search word has no blank, so it cannot match across two fields.
    const joined = (texts: (string | undefined)[]) => texts.join(' ').toLowerCase();
    return {
      item,
      text: joined(fields),
      own: ` ${textWords(joined([main, ...own])).join(' ')} `,
      main: main.toLowerCase(),
      detail: joined(detail),
    };
  });
}

/**
 * The best matches that contain all words. With equal scores, the earlier candidate comes first.
 */
export function bestMatches<Item>(
  candidates: Searchable<Item>[],
  words: string[],
  { passes, bonus, limit = SEARCH_PER_KIND_LIMIT, inOwnTexts }: MatchOptions<Item> = {},
): Item[] {
  const best: { item: Item; score: number }[] = [];
  for (const { item, text, own, main, detail } of candidates) {
    const isMatch = inOwnTexts ? hasOwnWords(words, own) : matchesAllWords(words, text);
    if (!isMatch || (passes && !passes(item))) continue;
    const score = matchScore(words, main, detail) + (bonus?.(item) ?? 0);
    const place = best.findLastIndex((other) => other.score >= score) + 1;
    if (place >= limit) continue;
    best.splice(place, 0, { item, score });
    best.splice(limit);
  }
  return best.map(({ item }) => item);
}

/** The words of a text, without its punctuation. */
export function textWords(text: string): string[] {
  return text.match(/[\p{L}\p{N}]+/gu) ?? [];
}

/** All arguments must be in lower case. */
export function matchScore(words: string[], main: string, detail: string): number {
  if (words.length === 0) return 1;
  return words.reduce((sum, word) => sum + wordScore(word, main, detail), 0);
}

function hasOwnWords(words: string[], own: string): boolean {
  // Two letters are mostly an abbreviation ("Ex"), and the beginning of too many words.
  return words.every((word) => own.includes(word.length < 3 ? ` ${word} ` : ` ${word}`));
}

function matchesAllWords(words: string[], text: string): boolean {
  for (const word of words) if (!text.includes(word)) return false;
  return true;
}

function wordScore(word: string, main: string, detail: string): number {
  const first = main.indexOf(word);
  if (first < 0) return detail.includes(word) ? 1 : 0;
  if (first === 0) return main === word ? 6 : 4;
  for (let index = first; index >= 0; index = main.indexOf(word, index + 1)) {
    if (!LETTER_OR_DIGIT.test(main[index - 1])) return 3;
  }
  return 2;
}
