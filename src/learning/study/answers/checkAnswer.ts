import { editDistance } from '#/data/base/editDistance.ts';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import { answerVariants } from './answerVariants.ts';
import { splitPronunciation } from './pronunciation.ts';

/** German, English, French, Spanish and Italian, at the start of a folded answer. */
const ARTICLE_PATTERN =
  /^(?:(der|die|das|den|dem|des|ein|eine|einen|the|a|an|to|le|la|les|un|une|el|los|las|una|il|lo|gli|uno) |(l') ?)/;

const WRONG: CheckResult = { ok: false, exact: false };
const FLAWED: CheckResult = { ok: true, exact: false };
const EXACT: CheckResult = { ok: true, exact: true };

export type Tolerance = 'exact' | 'lenient' | 'loose';

export interface CheckResult {
  ok: boolean;
  /** Accepted without a flaw. */
  exact: boolean;
  /** Names what is wrong with the article. */
  hint?: string;
}

/** Judges a typed answer. One of several expected spellings is enough. */
export function checkAnswer(given: string, expected: string, tolerance: Tolerance): CheckResult {
  const answer = collapseSpaces(splitPronunciation(given).word);
  if (answer === '') return WRONG;

  const variants = answerVariants(splitPronunciation(expected).word).map(collapseSpaces);
  if (variants.includes(answer)) return EXACT;

  const folded = foldAnswer(answer);
  const foldedVariants = variants.map(foldAnswer);
  if (tolerance !== 'exact') {
    if (foldedVariants.includes(folded)) return EXACT;
    if (foldedVariants.some((variant) => withinTolerance(folded, variant, tolerance)))
      return FLAWED;
  }
  return checkArticle(folded, foldedVariants, tolerance);
}

export function answerOutcome({ ok, exact }: CheckResult): ReviewOutcome {
  if (!ok) return 'wrong';
  return exact ? 'correct' : 'partial';
}

/** For an answer that may differ only in its article: a missing one is a flaw, another is wrong. */
function checkArticle(answer: string, variants: string[], tolerance: Tolerance): CheckResult {
  const given = splitArticle(answer);
  const expected = variants
    .map(splitArticle)
    .filter(({ article, rest }) => article && rest && article !== given.article)
    .find(({ rest }) => withinTolerance(given.rest, rest, tolerance));
  if (!expected) return WRONG;

  const { article } = expected;
  if (given.article) {
    return { ...WRONG, hint: `Falscher Artikel: „${article}“, nicht „${given.article}“` };
  }
  return { ...FLAWED, hint: article === 'to' ? '„to“ fehlt' : `Artikel fehlt: „${article}“` };
}

function splitArticle(text: string): { article: string; rest: string } {
  const match = ARTICLE_PATTERN.exec(text);
  if (!match) return { article: '', rest: text };
  return { article: match[1] ?? match[2], rest: text.slice(match[0].length) };
}

/** Word by word where the number of words is the same, else as a whole. */
function withinTolerance(given: string, expected: string, tolerance: Tolerance): boolean {
  const isClose = (text: string, target: string) =>
    editDistance(text, target) <= typoAllowance(target.length, tolerance);
  const givenWords = given.split(' ');
  const expectedWords = expected.split(' ');
  if (givenWords.length !== expectedWords.length) return isClose(given, expected);
  return expectedWords.every((word, index) => isClose(givenWords[index], word));
}

function typoAllowance(length: number, tolerance: Tolerance): number {
  switch (tolerance) {
    case 'exact':
      return 0;
    case 'lenient':
      return Math.min(2, Math.floor(length / 4));
    case 'loose':
      // With one edit, any character would pass for a single one.
      return length < 2 ? 0 : Math.max(1, Math.floor(length / 3));
  }
}

/** Also straightens the apostrophe, which phone keyboards type curly. */
function collapseSpaces(text: string): string {
  return text.trim().replace(/\s+/g, ' ').replaceAll('’', "'");
}

function foldAnswer(text: string): string {
  return text
    .toLocaleLowerCase('de')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');
}
