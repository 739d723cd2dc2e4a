import { normalizeToken, splitWords } from '../language/words.ts';
import type { TokenRange } from './draft.ts';

/** A line while it is parsed. A consumed token is skipped by every later pass. */
export interface TokenLine {
  /** As typed. */
  tokens: string[];
  /** The same tokens, normalised. */
  words: string[];
  consumed: Set<number>;
}

/** What a pass has read, and from which tokens. */
export interface Found<Value> {
  value: Value;
  range: TokenRange;
}

/** Returns nothing where the word means nothing to it. */
type WordReader<Value> = (word: string, index: number) => Value | null | undefined;

export function tokenLine(text: string): TokenLine {
  const tokens = splitWords(text);
  return { tokens, words: tokens.map(normalizeToken), consumed: new Set() };
}

/** The first unconsumed word that `read` understands. */
export function findWord<Value>(line: TokenLine, read: WordReader<Value>): Found<Value> | null {
  for (const [index, word] of line.words.entries()) {
    const value = line.consumed.has(index) ? null : read(word, index);
    if (value !== null && value !== undefined) {
      return { value, range: { start: index, end: index + 1 } };
    }
  }
  return null;
}

/** Like `findWord`, and consumes the word. */
export function takeWord<Value>(line: TokenLine, read: WordReader<Value>): Found<Value> | null {
  const found = findWord(line, read);
  if (found) consume(line, found.range);
  return found;
}

export function consume(line: TokenLine, range: TokenRange): TokenRange {
  for (let index = range.start; index < range.end; index++) line.consumed.add(index);
  return range;
}

export function unconsumedText({ tokens, consumed }: TokenLine): string {
  return tokens.filter((_token, index) => !consumed.has(index)).join(' ');
}

export function textOutside({ tokens }: TokenLine, ranges: (TokenRange | undefined)[]): string {
  const isInside = (index: number) =>
    ranges.some((range) => range && range.start <= index && index < range.end);
  return tokens.filter((_token, index) => !isInside(index)).join(' ');
}
