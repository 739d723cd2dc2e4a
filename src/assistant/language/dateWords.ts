import { remembered } from './words.ts';

// All words in this file are folded: in lower case, with "ae" for "ä".

export type DatePreposition = 'bis' | 'ab' | 'auf' | 'von' | '';

/** From 0 for Sunday to 6 for Saturday. */
export const WEEKDAY_WORDS: Record<string, number> = {
  sonntag: 0,
  montag: 1,
  dienstag: 2,
  mittwoch: 3,
  donnerstag: 4,
  freitag: 5,
  samstag: 6,
  sonnabend: 6,
  mo: 1,
  di: 2,
  mi: 3,
  do: 4,
  fr: 5,
};

/**
 * Weekdays only in some places, such as "am Sa", "Sa 17.10." and the end of a line. Elsewhere "sa" is
 * a Schulaufgabe, and "so" an ordinary word.
 */
export const WEEKEND_SHORTS: Record<string, number> = { sa: 6, so: 0 };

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

export const MONTH_SHORTS: Record<string, number> = {
  jan: 0,
  jaenner: 0,
  feb: 1,
  mrz: 2,
  maer: 2,
  apr: 3,
  jun: 5,
  jul: 6,
  aug: 7,
  sep: 8,
  sept: 8,
  okt: 9,
  oct: 9,
  nov: 10,
  dez: 11,
};

export const NUMBER_WORDS: Record<string, number> = {
  einem: 1,
  einer: 1,
  eine: 1,
  nem: 1,
  ner: 1,
  ein: 1,
  zwei: 2,
  drei: 3,
  vier: 4,
  fuenf: 5,
  sechs: 6,
  sieben: 7,
  acht: 8,
  neun: 9,
  zehn: 10,
  vierzehn: 14,
};

/** "ersten" to "einunddreissigsten" */
export const ORDINAL_WORDS: Record<string, number> = Object.fromEntries(
  `ersten zweiten dritten vierten fuenften sechsten siebten achten neunten zehnten elften zwoelften
  dreizehnten vierzehnten fuenfzehnten sechzehnten siebzehnten achtzehnten neunzehnten zwanzigsten
  einundzwanzigsten zweiundzwanzigsten dreiundzwanzigsten vierundzwanzigsten fuenfundzwanzigsten
  sechsundzwanzigsten siebenundzwanzigsten achtundzwanzigsten neunundzwanzigsten dreissigsten
  einunddreissigsten`
    .split(/\s+/)
    .map((word, index) => [word, index + 1]),
);

export const DAY_WORD_OFFSETS: Record<string, number> = {
  heute: 0,
  morgen: 1,
  uebermorgen: 2,
  gestern: -1,
  vorgestern: -2,
};

const OTHER_DAY_WORDS = new Map([
  ['heut', 'heute'],
  ['mrg', 'morgen'],
  ['mrgn', 'morgen'],
  ['mogn', 'morgen'],
  ['today', 'heute'],
  ['tomorrow', 'morgen'],
  ['tmrw', 'morgen'],
  ['tmr', 'morgen'],
  ['yesterday', 'gestern'],
  ['monday', 'montag'],
  ['tuesday', 'dienstag'],
  ['wednesday', 'mittwoch'],
  ['thursday', 'donnerstag'],
  ['friday', 'freitag'],
  ['saturday', 'samstag'],
  ['sunday', 'sonntag'],
  ['weekend', 'wochenende'],
  ['wochenend', 'wochenende'],
  ['wochende', 'wochenende'],
]);

/** Day words in which typos are corrected. A mistyped word matches at most one of them. */
const REPAIRED_DAY_WORDS = [
  'morgen',
  'uebermorgen',
  'gestern',
  'naechste',
  ...Object.keys(WEEKDAY_WORDS).filter((word) => word.length > 2),
];

export const PREPOSITIONS: Record<string, DatePreposition> = {
  bis: 'bis',
  spaetestens: 'bis',
  ab: 'ab',
  seit: 'ab',
  auf: 'auf',
  nach: 'auf',
  von: 'von',
  vom: 'von',
};

/** The words of a table as the alternatives of a pattern. */
export function anyOf(table: Record<string, unknown>): string {
  return Object.keys(table).join('|');
}

/** The German day word for an English or mistyped one, such as "mrogen". */
export const repairDayWord = remembered(
  (word) =>
    OTHER_DAY_WORDS.get(word) ??
    REPAIRED_DAY_WORDS.find((dayWord) => isTypoOf(word, dayWord)) ??
    word,
);

/**
 * Whether letters are swapped, or one is missing or doubled. A wrong letter is not accepted,
 * because it often makes another word, such as "mögen" for "morgen".
 */
export function isTypoOf(typed: string, word: string): boolean {
  if (typed[0] !== word[0] || typed === word || typed.length < 5) return false;
  if (typed.length === word.length) {
    const letters = (text: string) => [...text].sort().join('');
    return letters(typed) === letters(word);
  }
  const [long, short] = typed.length > word.length ? [typed, word] : [word, typed];
  if (long.length !== short.length + 1) return false;
  const extra = [...long].findIndex((letter, index) => letter !== short[index]);
  const isWithout = long.slice(0, extra) + long.slice(extra + 1) === short;
  return isWithout && (long === word || long[extra] === long[extra - 1]);
}
