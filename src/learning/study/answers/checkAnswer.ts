import { editDistance } from '#/data/base/editDistance.ts';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import type { Asking } from '../card/cardSides.ts';
import { poolAnswers } from '../card/choiceOptions.ts';
import { answerVariants, splitList, withoutGenderSuffix } from './answerVariants.ts';
import { splitArticle } from './articles.ts';
import { splitPronunciation } from './pronunciation.ts';
import { foldAnswer, keyboardText, plainSpelling } from './typedText.ts';

const WRONG: CheckResult = { ok: false, exact: false };
const FLAWED: CheckResult = { ok: true, exact: false };
const EXACT: CheckResult = { ok: true, exact: true };

/** Letters and spaces to remove. Group 1 stays: a symbol of up to 3 letters, as in 5kg or F=ma. */
const SYMBOL_OR_LETTER =
  /((?<=[-\d=+*/^<>])\p{L}{1,3}(?!\p{L})|(?<!\p{L})\p{L}{1,3}(?=[-\d=+*/^<>]))|[\p{L}\p{M}']|(?<!\d)\s|\s(?!\d)/gu;

/** A short word with a capital inside, in which no typo is allowed: DNA, HCl, XIV. */
const ABBREVIATION = /(?<!\p{L})(?=\p{L}{2,5}(?!\p{L}))\p{L}+\p{Lu}\p{L}*/gu;

const PREFIXES =
  'ab|ad|an|auf|aus|be|de|dis|ein|endo|ent|er|exo?|ge|her|hin|hyper|hypo|i[lmnr]|inter|intra|' +
  'makro|mikro|pre|re|sub|un|ver|vor|zer|zu';
const NEGATIONS = 'dis|i[lmnr]|un';

/**
 * Two words that only differ in their prefix are no typo for each other: besuchen and suchen,
 * endotherm and exotherm. But "inpossible" is one for "impossible".
 */
const OTHER_PREFIX = new RegExp(
  String.raw`^(?!(?:${NEGATIONS})(\p{L}+) (?:${NEGATIONS})\1$)(?:${PREFIXES})?(\p{L}{3,}) (?:${PREFIXES})?\2$`,
  'u',
);

export type Tolerance = 'exact' | 'lenient' | 'loose';

export interface CheckResult {
  ok: boolean;
  /** Accepted without a flaw. */
  exact: boolean;
  /** Names what is wrong with the article. */
  hint?: string;
}

/**
 * Judges a typed answer. Several expected answers may be given in any order. One is enough if ";",
 * "/" or, between short answers, a comma separates them: "rot, blau", but not "rot und blau".
 */
export function checkAnswer(given: string, expected: string, tolerance: Tolerance): CheckResult {
  const answer = keyboardText(splitPronunciation(given).word);
  if (answer === '') return WRONG;

  const solution = keyboardText(splitPronunciation(expected).word);
  const variants = answerVariants(solution);
  const result = checkVariants(answer, variants, tolerance);
  const parts = splitList(answer);
  if (result.ok || parts.length < 2) return result;

  // Each part is checked on its own, so that their order does not matter.
  const solutionParts = splitList(solution);
  const partVariants =
    parts.length === solutionParts.length ? solutionParts.flatMap(answerVariants) : variants;
  const results = parts.map((part) => checkVariants(part, partVariants, tolerance));
  return results.find(({ ok }) => !ok) ?? results.find(({ exact }) => !exact) ?? EXACT;
}

/** Judges a typed answer. Answers of other cards that ask for the same are right, too. */
export function checkCardAnswer(
  given: string,
  card: Flashcard,
  { pool, asking, tolerance }: { pool: Flashcard[]; asking: Asking; tolerance: Tolerance },
): CheckResult {
  const { right, partlyRight, wrong } = poolAnswers(card, pool, asking);
  const check = (expected: string) => checkAnswer(given, expected, tolerance);
  let result = bestOf(right.map(check));
  if (!result.ok && partlyRight.some((answer) => check(answer).ok)) result = FLAWED;
  if (!result.ok || result.exact || result.hint) return result;
  // "Bundesrat" is no typo for "Bundestag" when it is the answer of another card.
  return wrong.some((answer) => check(answer).exact) ? WRONG : result;
}

export function answerOutcome({ ok, exact }: CheckResult): ReviewOutcome {
  if (!ok) return 'wrong';
  return exact ? 'correct' : 'partial';
}

function checkVariants(answer: string, variants: string[], tolerance: Tolerance): CheckResult {
  const given = plainSpelling(answer);
  return bestOf(variants.map((text) => compare(given, plainSpelling(text), tolerance)));
}

function bestOf(results: CheckResult[]): CheckResult {
  return (
    results.find(({ exact }) => exact) ??
    results.find(({ ok }) => ok) ??
    results.find(({ hint }) => hint) ??
    WRONG
  );
}

function compare(given: string, expected: string, tolerance: Tolerance): CheckResult {
  if (given === expected) return EXACT;

  const folded = foldAnswer(given);
  const target = foldAnswer(expected);
  if (tolerance !== 'exact' && folded === target) return EXACT;

  const words = wordsOf(folded);
  const abbreviations = expected.match(ABBREVIATION) ?? [];
  if (!abbreviations.every((word) => words.includes(foldAnswer(word)))) return WRONG;

  const { article, rest } = splitArticle(folded);
  const wanted = splitArticle(target);
  if (wanted.article && wanted.article !== article && isClose(rest, wanted.rest, tolerance)) {
    // Without a hint, because "tall" may be the answer of another card, and no typo for "to tell".
    if (!article && rest !== wanted.rest) return FLAWED;
    return articleFlaw(article, wanted.article);
  }
  if (tolerance === 'exact' || (article && article !== wanted.article)) return WRONG;
  return isClose(folded, target, tolerance) ? FLAWED : WRONG;
}

/** A missing article is a small flaw, a wrong article makes the answer wrong. */
function articleFlaw(given: string, expected: string): CheckResult {
  if (given) return { ...WRONG, hint: `Falscher Artikel: „${expected}“, nicht „${given}“` };
  return { ...FLAWED, hint: expected === 'to' ? '„to“ fehlt' : `Artikel fehlt: „${expected}“` };
}

/** Allows typos only in words, compared one by one if their number is the same, else as a whole. */
function isClose(given: string, expected: string, tolerance: Tolerance): boolean {
  if (numbersAndSymbols(given) !== numbersAndSymbols(expected)) return false;
  const isCloseText = (text: string, target: string) =>
    editDistance(text, target) <= typoAllowance(target.length, tolerance);
  const givenWords = wordsOf(given);
  const expectedWords = wordsOf(expected);
  if (givenWords.length !== expectedWords.length) return isCloseText(given, expected);
  return expectedWords.every((word, index) => {
    const typed = givenWords[index];
    return typed === word || (isCloseText(typed, word) && !OTHER_PREFIX.test(`${typed} ${word}`));
  });
}

function typoAllowance(length: number, tolerance: Tolerance): number {
  switch (tolerance) {
    case 'exact':
      return 0;
    case 'lenient':
      return Math.min(2, Math.floor(length / 4));
    case 'loose':
      // With one edit, any character would pass for an answer of one character.
      return length < 2 ? 0 : Math.max(1, Math.floor(length / 3));
  }
}

function wordsOf(text: string): string[] {
  return text.split(/[^\p{L}\p{M}']+/u);
}

/** The parts without tolerance for typos: g instead of kg is another unit. */
function numbersAndSymbols(text: string): string {
  return withoutGenderSuffix(text).replace(SYMBOL_OR_LETTER, '$1');
}
