import { foldGerman } from '#/data/base/german.ts';

// `\b` knows only ASCII letters: it would find "hi" in "hiä". Needs the flag `u`.
export const WORD_END = String.raw`(?![\p{L}\p{N}_])`;

/** What pupils call homework, without the abbreviations that other words begin with. */
export const HOMEWORK_NAMES =
  'hausaufgabe hausaufgaben hausi hausis hausübung hausübungen hausaufg';

/** How typed words are compared: folded, without punctuation. Dots and signs stay. */
export function normalizeToken(token: string): string {
  return foldGerman(token).replace(/[,;:!?"'„“()]/g, '');
}

/** "fr" for "fr.", while "12." stays a day. */
export function withoutFullStop(word: string): string {
  return word.replace(/(?<=[a-z])\.+$/, '');
}

export function splitWords(text: string): string[] {
  return text.match(/\S+/g) ?? [];
}

/**
 * Folded word → meaning, from rows of a meaning and its words. A `Map`, because an object would
 * also know a typed "constructor".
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

export function wordSet(words: string): ReadonlySet<string> {
  return new Set(splitWords(foldGerman(words)));
}
