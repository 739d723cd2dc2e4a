import { type DeckFile, parseDeckJson } from './deckFile.ts';

interface WordList {
  file: DeckFile;
  /** How many lines have no second side, such as headings. */
  skippedLines: number;
}

/**
 * What can separate the two sides of a line; a tab comes from a spreadsheet. Of those that split
 * equally many lines, the first one is taken.
 */
const SEPARATORS = ['\t', ' = ', ' [-–—] ', ' ?(?:→|[-=]>) ?', ';', ': ', ':', '=', ' {2,}'].map(
  (separator) => new RegExp(`^(.*?\\S)\\s*${separator}\\s*(\\S.*)$`),
);

/** The line below the heading of a table, as in "|---|---|". */
const TABLE_RULE = /^[|\s:]*-{3,}[-|\s:]*$/;

const BULLET = /^[-–•*·] /;
const NUMBER = /^(\d+)[.)] /;

/** Reads lines such as "house - Haus"; null if the text is no such list. */
export function parseWordList(text: string): WordList | null {
  // Chat bots write words in bold: **house**.
  const typed = text.split(/\r?\n/).map((line) => line.trim().replace(/\*\*(.+?)\*\*/g, '$1'));
  const lines = withoutTable(typed).filter((line) => line && !line.startsWith('```'));
  const splitBy = (separator: RegExp) =>
    lines.flatMap((line) => {
      const [, front, back] = separator.exec(line) ?? [];
      return back ? [{ front, back }] : [];
    });
  const pairs = SEPARATORS.map(splitBy).reduce((best, one) =>
    one.length > best.length ? one : best,
  );
  // Of a sentence by a chat bot, hardly any line has two sides.
  if (pairs.length < 2 || pairs.length * 2 < lines.length) return null;

  const fronts = withoutMarks(pairs.map(({ front }) => front));
  const cards = pairs.map(({ back }, index) => ({ front: fronts[index], back }));
  return {
    file: parseDeckJson(JSON.stringify({ cards })),
    skippedLines: lines.length - pairs.length,
  };
}

/** Turns the rows of a Markdown table into lines with tabs, without its heading. */
function withoutTable(lines: string[]): string[] {
  const rule = lines.findIndex((line) => line.includes('|') && TABLE_RULE.test(line));
  return lines
    .filter((_, index) => rule < 0 || (index !== rule && index !== rule - 1))
    .map((line) => line.replace(/^\| ?| ?\|$/g, '').replace(/ ?\| ?/, '\t'));
}

/** Removes the bullets or the numbers of a list, but not "14." from dates. */
function withoutMarks(fronts: string[]): string[] {
  const first = Number(NUMBER.exec(fronts[0])?.[1]);
  const isNumbered = fronts.every((front, index) => NUMBER.exec(front)?.[1] === `${first + index}`);
  if (isNumbered) return fronts.map((front) => front.replace(NUMBER, ''));
  const hasBullets = fronts.every((front) => BULLET.test(front));
  return hasBullets ? fronts.map((front) => front.replace(BULLET, '')) : fronts;
}
