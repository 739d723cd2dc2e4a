import { now as currentTime } from '#/data/base/clock.ts';
import { type DatePreposition, PREPOSITIONS } from './dateWords.ts';
import { type FoundDate, findDates } from './findDates.ts';
import { normalizeToken, splitWords } from './words.ts';

export interface DatePhrase extends Omit<FoundDate, 'start' | 'end'> {
  prep: DatePreposition;
}

/** Words that may come between a preposition and its date. */
const ARTICLE = /^(?:zum|de[nmr]|naechste[nr]|kommende[nr]|diese[nr]|am)$/;

/** Words for days that `findDates` may not find. */
const OTHER_DATE_WORDS =
  /ferien|feiertag|ostern|weihnacht|silvester|neujahr|nikolaus|fasching|karneval|pfingsten|halloween|advent|halbjahr|schuljahr|(?:^|\s)\d{1,2}t?en(?:\s|$)|(?:^|\s)(?:tage?n?|wochen?|monate?n?|wochentag|werktag|anfang|mitte|ende)(?:\s|$)/;

const QUESTION =
  /^(?:ha[bm]\w*|gibts?|steht|schreib\w*|muss) |(?:^| )(?:was|wie|wann|wo|welche[rsnm]?) /;
/** After one of these words, "so" is Sunday also in a question: "am So", "nächsten So". */
const BEFORE_SUNDAY =
  /^(?:am|bis|zum|seit|ab|(?:diese|(?:ueber)?naechste|kommende|(?:vor)?letzte|vergangene|vorige)[nm])$/;

/** Whether a sentence names a day that `parseDatePhrases` may miss, such as "nach den Ferien". */
export function mentionsDate(text: string): boolean {
  return OTHER_DATE_WORDS.test(normalizeToken(text));
}

/** The days and ranges of days that are found in a free sentence, in its order. */
export function parseDatePhrases(text: string, now = new Date(currentTime())): DatePhrase[] {
  const words = sentenceWords(text);
  return findDates(words, now)
    .filter((date) => !date.isImpossible && !isOrdinal(date, words))
    .map(({ start, end: _end, ...date }) => ({ ...date, prep: prepositionOf(words, start) }));
}

/** The normalized words. A "so" that is not Sunday becomes empty: "Was hab ich so auf?" */
export function sentenceWords(text: string): string[] {
  const words = splitWords(text).map(normalizeToken);
  if (!QUESTION.test(words.join(' '))) return words;
  const isSunday = (index: number) =>
    BEFORE_SUNDAY.test(words[index - 1] ?? '') || /^\d/.test(words[index + 1] ?? '');
  return words.map((word, index) => (word === 'so' && !isSunday(index) ? '' : word));
}

/** In a sentence, "5." is an ordinal unless a word such as "am" comes before it. */
function isOrdinal({ isBareNumber, start, end }: FoundDate, words: string[]): boolean {
  const hasWeekday = end - start > 1;
  return (
    Boolean(isBareNumber) &&
    !hasWeekday &&
    !/^(?:am|zum|bis|de[nr]|vom|ab|auf)$/.test(words[start - 1] ?? '')
  );
}

function prepositionOf(words: string[], start: number): DatePreposition {
  let index = start - 1;
  while (ARTICLE.test(words[index] ?? '')) index -= 1;
  // A month is found together with its preposition: "seit Mai".
  return PREPOSITIONS[words[start]] ?? PREPOSITIONS[words[index]] ?? '';
}
