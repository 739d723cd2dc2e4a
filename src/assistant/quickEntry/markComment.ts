import { isSchoolWord } from '../language/schoolWords.ts';
import { isPlaceWord, isTodoNoun, isTodoVerb } from '../language/todoWords.ts';
import { withoutFullStop } from '../language/words.ts';
import type { TokenLine } from './tokenLine.ts';

/** What is said of an exercise, not of a mark: "Mathe 5 noch fertig", "Mathe 5 a und b". */
const WORK_WORD =
  /^(?:[a-h]|\d.*|und|oder|bis|mit|ohne|im|in|aus|von|vom|auf|nur|noch|rest|ganz|komplett|fertig|weiter|auswendig|schriftlich|zeichnung|paar|versteh.*|verstanden|kapier.*|checke?|frag.*)$/;
/** Other words that end like these are counted: "5 Säulen", "2 leere Klorollen". */
const COMMENT_START =
  /^(?:aber|amen|danke|wie|bin|nie|nein|alle|muss|keine?n?|immerhin|schade|leider|sauer|bruder|alter|digger|habe|haette|waere?|haben|brauche|hasse|ole|zu|so|er|es|ok|oh|xd|gg|wegen|ohne|trotzdem|besser|schlechter|knappe?|weil|obwohl|nice|passe?|loese|waren|statt|frau|ein|einziges|wenigstens|man|meine?|unser|eigentlich)$/;
/** "3 irregular verbs", "2 short texts", "4 Stilmittel" */
const PLURAL =
  /^[a-z]{3,}(?<!alle|nicht|etwa|lo|war|fuer|nder|niemal|ten|s)s$|^[a-z]{3,}(?<!vi)el$/;
/** "Immerhin keine 5", "statt 5" and "wär fast ne 4 geworden" compare a mark with another. */
const COMPARED =
  /(?:^| )(?:keine?|statt|als|fast|beinahe|waere?s?|haette|mal|vorher|davor)(?: (?:eine?r?|ner?))?$/;

/**
 * Whether the words from `start` to the end can only comment on the mark before them, or name what it
 * is for: "Reli 2 amen", "Sport 2 Weitsprung". "Mathe 5 im Heft" is an exercise, and "Musik 2 schöne
 * Lieder" an amount.
 */
export function isComment(
  { tokens, words, reasonStart }: TokenLine,
  start: number,
  isBehindTest: boolean,
): boolean {
  if (start >= words.length) return false;
  const rest = words.slice(start, reasonStart).map(withoutFullStop);
  const [first = 'weil'] = rest;
  const isWork = (word: string) =>
    WORK_WORD.test(word) ||
    isSchoolWord(word) ||
    isTodoNoun(word) ||
    isTodoVerb(word) ||
    isPlaceWord(word);
  const isSaid = (word: string, index: number) =>
    isWork(word) &&
    !isCompared(words, start, start + index) &&
    // "Aber ohne lernen", "hätte mehr lernen sollen"
    !/^(?:ohne|mehr|besser) lernen$/.test(`${rest[index - 1]} ${word}`) &&
    !/^ohne lernen$/.test(`${word} ${rest[index + 1]}`);
  if (!isBehindTest && rest.some(isSaid)) return false;
  const isApart = /[,;!.]$/.test(tokens[start - 1]) || rest.includes('ich');
  const isAmount = rest.some((word) => PLURAL.test(word));
  return (
    COMMENT_START.test(first) || isApart || (!isAmount && /^[a-z]{3,}(?<!en|er|e|s|n)$/.test(first))
  );
}

/** Whether the words between a mark and the number at `index` only compare the two. */
export function isCompared(words: string[], start: number, index: number): boolean {
  return COMPARED.test(words.slice(start, index).join(' '));
}
