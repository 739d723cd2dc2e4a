import { editDistance } from '#/data/base/editDistance.ts';
import { WORD_END, WORD_START } from './words.ts';

// Everything here works on folded text.

export type DatePreposition = 'bis' | 'ab' | 'auf' | 'von' | '';

/** 0 Sunday to 6 Saturday. */
export const ASSISTANT_WEEKDAY_WORDS: Record<string, number> = {
  sonntag: 0,
  montag: 1,
  dienstag: 2,
  mittwoch: 3,
  donnerstag: 4,
  freitag: 5,
  samstag: 6,
  sonnabend: 6,
};

/** By month index. */
export const ASSISTANT_MONTH_WORDS = [
  'januar',
  'februar',
  'maerz',
  'april',
  'mai',
  'juni',
  'juli',
  'august',
  'september',
  'oktober',
  'november',
  'dezember',
];

export const NUMBER_WORDS: Record<string, number> = {
  einem: 1,
  einer: 1,
  zwei: 2,
  drei: 3,
  vier: 4,
  fuenf: 5,
  sechs: 6,
  sieben: 7,
};

export const DAY_WORD_OFFSETS: Record<string, number> = {
  heute: 0,
  uebermorgen: 2,
  morgen: 1,
  vorgestern: -2,
  gestern: -1,
};

const ENGLISH_DAY_WORDS = new Map([
  ['today', 'heute'],
  ['tomorrow', 'morgen'],
  ['yesterday', 'gestern'],
]);

/** Each begins with another letter, so at most one fits a mistyped word. */
const REPAIRED_DAY_WORDS = ['morgen', 'uebermorgen', 'gestern'];

const WEEKDAY_ABBREVIATIONS: Record<string, string> = {
  mo: 'montag',
  di: 'dienstag',
  mi: 'mittwoch',
  do: 'donnerstag',
  fr: 'freitag',
  sa: 'samstag',
};

const SHORT_WEEKDAY = new RegExp(
  String.raw`${WORD_START}(am|bis|fuer|auf|ab|von|vom|zum)\s+(${anyOf(WEEKDAY_ABBREVIATIONS)})\.?${WORD_END}`,
  'gu',
);

const PREPOSITIONS: Record<string, DatePreposition> = {
  bis: 'bis',
  spaetestens: 'bis',
  ab: 'ab',
  seit: 'ab',
  auf: 'auf',
  nach: 'auf',
  von: 'von',
  vom: 'von',
};

const PREPOSITION_REACH = 24;
const ENDS_WITH_PREPOSITION = new RegExp(
  String.raw`${WORD_START}(${anyOf(PREPOSITIONS)})\s+(?:(?:zum|den|dem|naechsten|kommenden|diesen|am)\s+)?$`,
  'u',
);

/** The words of a table as the alternatives of a pattern. */
export function anyOf(table: Record<string, unknown>): string {
  return Object.keys(table).join('|');
}

/** Turns English and mistyped day words, such as "mrogen", into the German ones. */
export function repairDayWords(folded: string): string {
  return folded.replace(
    /[a-z]{5,}/g,
    (run) =>
      ENGLISH_DAY_WORDS.get(run) ?? REPAIRED_DAY_WORDS.find((word) => isTypoOf(run, word)) ?? run,
  );
}

/** Only after a preposition: "am fr." becomes "am freitag". */
export function expandShortWeekdays(folded: string): string {
  return folded.replace(
    SHORT_WEEKDAY,
    (_match, preposition, short) => `${preposition} ${WEEKDAY_ABBREVIATIONS[short]}`,
  );
}

export function prepositionBefore(folded: string, position: number): DatePreposition {
  const before = folded.slice(Math.max(0, position - PREPOSITION_REACH), position);
  const word = ENDS_WITH_PREPOSITION.exec(before)?.[1];
  return word ? PREPOSITIONS[word] : '';
}

function isTypoOf(run: string, word: string): boolean {
  if (run[0] !== word[0] || Math.abs(run.length - word.length) > 1) return false;
  const letters = (text: string) => [...text].sort().join('');
  return letters(run) === letters(word) || editDistance(run, word) <= 1;
}
