import { foldGerman } from '#/data/base/german.ts';

// `\b` knows only ASCII letters: it would find "hi" in "hiä". The pattern needs the flag `u`.
export const WORD_END = String.raw`(?![\p{L}\p{N}_])`;

// What pupils call homework. "ha" is missing: a pupil who types "Handball" into the search would see
// all tasks after the first two letters.
export const HOMEWORK_NAMES =
  'hausaufgabe hausaufgaben hausi hausis hausübung hausübungen hausaufg';

/**
 * Folds a typed word and removes its punctuation, so that it can be compared. Full stops, signs
 * such as "+" and the colon of "19:30" stay.
 */
export function normalizeToken(token: string): string {
  return foldGerman(token).replace(/[,;!?"'„“()]|(?<!\d):|:(?!\d)/g, '');
}

/** Turns "fr." into "fr", but leaves "12.", which is a day. */
export function withoutFullStop(word: string): string {
  return word.replace(/(?<=[a-z])\.+$/, '');
}

export function splitWords(text: string): string[] {
  return text.match(/\S+/g) ?? [];
}

/**
 * Maps every folded word to its meaning. It is a `Map`, because a plain object would also find a
 * meaning for "constructor".
 */
export function wordTable<Meaning>(
  rows: [meaning: Meaning, words: string][],
): ReadonlyMap<string, Meaning> {
  return new Map(
    rows.flatMap(([meaning, words]) =>
      splitWords(foldGerman(words)).map((word) => [word, meaning] as const),
    ),
  );
}

/** Keeps the results, because each keystroke asks about every word of the line again. */
export function remembered<Result>(read: (word: string) => Result): (word: string) => Result {
  const results = new Map<string, Result>();
  return (word) => {
    if (!results.has(word)) results.set(word, read(word));
    return results.get(word) as Result;
  };
}

export function wordSet(words: string): ReadonlySet<string> {
  return new Set(splitWords(foldGerman(words)));
}
