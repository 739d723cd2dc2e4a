import { splitArticlePair } from './articles.ts';
import { objectSpellings, splitObjectChoice, withoutObjects } from './placeholders.ts';

const GENDER_SUFFIX = String.raw`(?:innen|in|er|en|e|n|r|s)(?![\p{L}\p{N}])`;

/** As in "Lehrer/in" and "ein/e", but not in m/s. */
const GENDER_SUFFIX_PATTERN = new RegExp(String.raw`(?<=\p{L}{3})(?:/${GENDER_SUFFIX})+`, 'giu');

// The denominator in km/h, g/mol and s/t. A single lower-case vowel is no denominator but a word,
// as in the Spanish "y/e".
const DENOMINATOR = String.raw` ?(?:(?![aeiouy])\p{L}|min|mol|kg|[cdkm][lm])\d*(?![\p{L}\d'])`;

/** Matches only outside brackets, so that a remark in brackets is not split. */
const OUTSIDE_BRACKETS = String.raw`(?![^(]*\))`;

// Between two digits, comma and slash belong to a number: 3,14 and 1/2.
const LIST_COMMA = new RegExp(String.raw`(?:(?<!\d),|,(?!\d))${OUTSIDE_BRACKETS}`);
const LIST_SLASH = new RegExp(
  String.raw`(?:(?<!\d)/|/(?!\d))(?!(?<=\p{L}{3}/)${GENDER_SUFFIX}|${DENOMINATOR})${OUTSIDE_BRACKETS}`,
  'u',
);

/** In a sequence, a slash leaves the choice between two words: be - was/were - been. */
const WORD_CHOICE = new RegExp(String.raw`(\S+) ?${LIST_SLASH.source} ?(\S+)`, 'gu');

const FORMULA_PATTERN = /[=*]|\+ ?[\p{L}\d(]/u;

/** All numbers are needed for the answer "2, 3, 5", unlike the words of "rot, blau". */
const NUMBERS_ONLY = /^[-\d., ]+$/;

/** The first two factors of a product, each a number or a symbol: U = R * I is also I * R. */
const FACTORS = /(?<![\p{L}\d^/.,] ?)([\p{L}\d]+) ?\* ?([\p{L}\d]+)(?![\p{L}\d^.,])/gu;

/** Every spelling that is accepted as the expected answer, the whole text first. */
export function answerVariants(expected: string): string[] {
  const parts = listedMeanings(expected).flatMap(spellingsOf);
  const spellings = [expected, withoutGenderSuffix(expected), ...parts];
  return [...new Set(spellings.map((spelling) => spelling.trim()).filter(Boolean))];
}

/** The parts of a list of synonyms, of which one is enough as an answer. */
export function listedMeanings(text: string): string[] {
  return text.split(';').flatMap(splitShortList).flatMap(splitAtSlash);
}

/** Splits a list into its parts, however long they are. */
export function splitList(text: string): string[] {
  const parts = text.split(/;| und | oder /).flatMap((part) => part.split(LIST_COMMA));
  return parts.flatMap(splitAtSlash).filter((part) => part.trim());
}

export function withoutGenderSuffix(text: string): string {
  return text.replace(GENDER_SUFFIX_PATTERN, '');
}

/** Splits a list of short parts at its commas. Between longer parts, a comma is punctuation. */
function splitShortList(text: string): string[] {
  const parts = text.split(LIST_COMMA);
  const isList = parts.every((part) => countWords(withoutObjects(withoutRemarks(part))) <= 2);
  return isList && !FORMULA_PATTERN.test(text) && !NUMBERS_ONLY.test(text) ? parts : [text];
}

function splitAtSlash(text: string): string[] {
  if (FORMULA_PATTERN.test(text)) return [text];
  if (text.includes(' - ')) return ['$1', '$2'].map((word) => text.replace(WORD_CHOICE, word));
  const choices = splitArticlePair(text.trim()).flatMap(splitObjectChoice);
  return choices.flatMap((part) => part.split(LIST_SLASH));
}

/** The part as it is written comes first. */
export function spellingsOf(part: string): string[] {
  const short = withoutRemarks(part);
  return [
    part,
    withoutGenderSuffix(part),
    short,
    part.replace(/[()]/g, ''),
    part.replace(FACTORS, '$2*$1'),
    ...objectSpellings(short),
  ];
}

function withoutRemarks(text: string): string {
  return text.replace(/\s*\([^)]*\)\s*/g, ' ');
}

function countWords(text: string): number {
  return text.trim().split(/\s+/).length;
}
