import { calendarDaysBetween, dayStartMs, WEEKDAY_SHORT } from '#/data/base/dates.ts';
import { dayStartPlus, daysSinceWeekday, daysUntilNextWeekday, daysUntilWeekday } from './days.ts';
import { normalizeToken, wordSet, wordTable } from './words.ts';

export interface DateMatch {
  /** Local midnight, in epoch milliseconds. */
  date: number;
  /** In tokens. */
  length: number;
}

/** A lesson of a subject that is not known yet, such as "übernächste Stunde". */
export interface LessonReference {
  direction: 'next' | 'previous';
  nth: 1 | 2;
}

const NEXT_LESSON: LessonReference = { direction: 'next', nth: 1 };
const LESSON_AFTER_NEXT: LessonReference = { direction: 'next', nth: 2 };
const LAST_LESSON: LessonReference = { direction: 'previous', nth: 1 };

export const LESSON_SHORTCUT_TOKENS = wordTable([
  [NEXT_LESSON, 'ns nä nae nst nstd'],
  [LESSON_AFTER_NEXT, 'üns uens üna uena üst uest ünst'],
  [LAST_LESSON, 'ls lst lstd'],
]);

const LESSON_QUALIFIERS = wordTable([
  [NEXT_LESSON, 'nächste nächsten naechste naechsten kommende kommenden'],
  [LESSON_AFTER_NEXT, 'übernächste übernächsten uebernächste uebernaechste uebernaechsten'],
  [LAST_LESSON, 'letzte letzten vergangene vergangenen vorige vorigen'],
]);

export const DATE_JOINING_WORDS = wordSet('bis am zum zur auf ab');
export const DAY_UNIT_WORDS = wordSet('tag tage tagen');
const WEEK_UNIT_WORDS = wordSet('woche wochen');

/** The first word of a row is the label of its day. */
const DAY_WORD_ROWS: [offset: number, words: string][] = [
  [0, 'heute'],
  [1, 'morgen'],
  [2, 'übermorgen uebermorgen'],
  [-1, 'gestern'],
  [-2, 'vorgestern'],
];
const DAY_WORDS = wordTable(DAY_WORD_ROWS);

/** Without "sa" and "so": the one is a Schulaufgabe, the other an ordinary word. */
const WEEKDAY_WORDS = wordTable([
  [0, 'sonntag'],
  [1, 'mo montag'],
  [2, 'di dienstag'],
  [3, 'mi mittwoch'],
  [4, 'do donnerstag'],
  [5, 'fr freitag'],
  [6, 'samstag sonnabend'],
]);
const QUALIFIED_WEEKDAY_WORDS = new Map([...WEEKDAY_WORDS, ['sa', 6], ['so', 0]]);
const LAST_WEEKDAY_TOKENS = new Map(
  WEEKDAY_SHORT.map((short, weekday) => [`l${short.toLowerCase()}`, weekday]),
);

const LAST_WORDS = 'letzte letzter letzten vergangene vergangener vergangenen';
const WEEK_QUALIFIERS = wordTable([
  [7, 'nächste naechste nächster kommende kommender'],
  [-7, LAST_WORDS],
]);
const LAST_WEEKDAY_QUALIFIERS = wordSet(`${LAST_WORDS} vorigen vorige`);
const NEXT_WEEKDAY_QUALIFIERS = wordSet('nächsten naechsten kommenden nächste kommende');

const NUMERIC_DATE = /^(\d{1,2})\.(\d{1,2})?\.?(\d{2,4})?$/;

/** The local midnight that one word names, such as "morgen", "fr" or "12.3.". */
export function parseDateToken(token: string, now: Date): number | null {
  const word = normalizeToken(token);
  const offset = DAY_WORDS.get(word);
  if (offset !== undefined) return dayStartPlus(now, offset);

  const lastWeekday = LAST_WEEKDAY_TOKENS.get(word);
  if (lastWeekday !== undefined) return dayStartPlus(now, -daysSinceWeekday(lastWeekday, now));

  const weekday = WEEKDAY_WORDS.get(word);
  if (weekday !== undefined) return dayStartPlus(now, daysUntilWeekday(weekday, now));

  return parseNumericDate(word, now);
}

/** A date of several words, such as "in 3 Tagen" or "letzten Montag". */
export function parseDatePhraseAt(tokens: string[], index: number, now: Date): DateMatch | null {
  const [first = '', second = '', third = ''] = tokens.slice(index, index + 3).map(normalizeToken);
  const match = (days: number, length: number) => ({ date: dayStartPlus(now, days), length });

  if ((first === 'in' || first === 'vor') && /^\d{1,2}$/.test(second)) {
    const count = first === 'in' ? Number(second) : -Number(second);
    if (DAY_UNIT_WORDS.has(third)) return match(count, 3);
    if (WEEK_UNIT_WORDS.has(third)) return match(7 * count, 3);
  }

  const weekOffset = WEEK_QUALIFIERS.get(first);
  if (weekOffset && second === 'woche') return match(weekOffset, 2);

  const weekday = QUALIFIED_WEEKDAY_WORDS.get(second);
  if (weekday === undefined) return null;
  if (LAST_WEEKDAY_QUALIFIERS.has(first)) return match(-daysSinceWeekday(weekday, now), 2);
  if (NEXT_WEEKDAY_QUALIFIERS.has(first)) return match(daysUntilNextWeekday(weekday, now), 2);
  return null;
}

export function parseLessonPhraseAt(
  tokens: string[],
  index: number,
): (LessonReference & { length: number }) | null {
  const [first = '', second = ''] = tokens.slice(index, index + 2).map(normalizeToken);
  const lesson = LESSON_QUALIFIERS.get(first);
  return lesson && (second === 'stunde' || second === 'std') ? { ...lesson, length: 2 } : null;
}

/** "morgen", or "Fr, 3.10." for a day without a word of its own. */
export function draftDateLabel(day: number, now: Date): string {
  const daysAhead = calendarDaysBetween(day, now);
  const words = DAY_WORD_ROWS.find(([offset]) => offset === daysAhead)?.[1];
  if (words) return words.split(' ')[0];

  const date = new Date(day);
  return `${WEEKDAY_SHORT[date.getDay()]}, ${date.getDate()}.${date.getMonth() + 1}.`;
}

/** A day beyond the end of its month runs on; a date without a year never lies in the past. */
function parseNumericDate(word: string, now: Date): number | null {
  const [isDate, dayText, monthText, yearText] = NUMERIC_DATE.exec(word) ?? [];
  if (!isDate) return null;
  const day = Number(dayText);
  const month = monthText ? Number(monthText) - 1 : now.getMonth();
  if (day < 1 || day > 31 || month < 0 || month > 11) return null;

  if (yearText) {
    const year = Number(yearText);
    return new Date(year < 100 ? 2000 + year : year, month, day).getTime();
  }
  const monthsLater = (months: number) =>
    new Date(now.getFullYear(), month + months, day).getTime();
  return monthsLater(0) >= dayStartMs(now) ? monthsLater(0) : monthsLater(monthText ? 12 : 1);
}
