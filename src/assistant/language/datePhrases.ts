import { now as currentTime } from '#/data/base/clock.ts';
import { addDays, dayStartMs, startOfWeek } from '#/data/base/dates.ts';
import { foldGerman } from '#/data/base/german.ts';
import {
  ASSISTANT_MONTH_WORDS,
  ASSISTANT_WEEKDAY_WORDS,
  anyOf,
  DAY_WORD_OFFSETS,
  type DatePreposition,
  expandShortWeekdays,
  NUMBER_WORDS,
  prepositionBefore,
  repairDayWords,
} from './dateWords.ts';
import { daysSinceWeekday, daysUntilNextWeekday, daysUntilWeekday } from './days.ts';
import { WORD_END, WORD_START } from './words.ts';

export interface DatePhrase {
  /** Local midnights of the first and the last day; equal for a single day. */
  from: Date;
  to: Date;
  prep: DatePreposition;
}

type DayRange = Pick<DatePhrase, 'from' | 'to'>;

interface DatePattern {
  regex: RegExp;
  /** Gets the groups of the match; one that took no part is undefined. */
  read: (groups: string[], today: Date) => DayRange | null;
}

const WEEKDAY = `(${anyOf(ASSISTANT_WEEKDAY_WORDS)})`;
const MONTH = `(${ASSISTANT_MONTH_WORDS.join('|')})`;
const OTHER_WEEK = '(?:naechste|kommende|uebernaechste|letzte|vergangene)[nr]?';

/** An earlier pattern wins where two overlap. */
const PATTERNS: DatePattern[] = [
  pattern(`(${OTHER_WEEK}|dieser?) woche (?:am )?${WEEKDAY}`, ([qualifier, weekday], today) =>
    dayOfWeek(qualifier, weekday, today),
  ),
  pattern(
    `${WEEKDAY} (?:in der )?((?:naechste|kommende|uebernaechste|letzte)[nr]?) woche`,
    ([weekday, qualifier], today) => dayOfWeek(qualifier, weekday, today),
  ),
  pattern(`(${OTHER_WEEK}) woche`, ([qualifier], today) => {
    const monday = mondayOfWeek(qualifier, today);
    return { from: monday, to: addDays(monday, 6) };
  }),
  pattern('(?:diese[rn]?|meine|die|der) woche', (_groups, today) => ({
    from: today,
    to: addDays(startOfWeek(today), 6),
  })),
  pattern('(diese|naechste|letzte)[nm]? monat', ([qualifier], today) => {
    const month = (offset: number) => wholeMonth(today.getFullYear(), today.getMonth() + offset);
    if (qualifier === 'diese') return { from: today, to: month(0).to };
    return month(qualifier === 'naechste' ? 1 : -1);
  }),
  pattern(
    String.raw`(in|vor) (\d{1,2}|${anyOf(NUMBER_WORDS)}) (tag|tagen|woche|wochen)`,
    ([direction, count, unit], today) => {
      const days = (NUMBER_WORDS[count] ?? Number(count)) * (unit.startsWith('woche') ? 7 : 1);
      return oneDay(addDays(today, direction === 'in' ? days : -days));
    },
  ),
  pattern(
    String.raw`(\d{1,2})\.\s?(\d{1,2})\.(\d{4}|\d{2})?`,
    ([day, month, year], today) =>
      oneDay(resolveDayMonth(Number(day), Number(month) - 1, year, today)),
    String.raw`(?!\d)`,
  ),
  pattern(String.raw`(\d{1,2})\.? ${MONTH}(?: (\d{4}))?`, ([day, month, year], today) =>
    oneDay(resolveDayMonth(Number(day), ASSISTANT_MONTH_WORDS.indexOf(month), year, today)),
  ),
  pattern(String.raw`(?:im|in|vom|seit|fuer) ${MONTH}(?: (\d{4}))?`, ([month, year], today) =>
    wholeMonth(year ? Number(year) : today.getFullYear(), ASSISTANT_MONTH_WORDS.indexOf(month)),
  ),
  // "guten Morgen" and "heute morgen" do not mean tomorrow.
  pattern(`(${anyOf(DAY_WORD_OFFSETS)})(?<!(?:guten|heute) morgen)`, ([word], today) =>
    oneDay(addDays(today, DAY_WORD_OFFSETS[word])),
  ),
  pattern(
    `(?:(letzte|vergangene|vorige|naechste|kommende)[nr]? )?${WEEKDAY}s?`,
    ([qualifier, weekday], today) =>
      oneDay(addDays(today, weekdayOffset(qualifier, ASSISTANT_WEEKDAY_WORDS[weekday], today))),
  ),
];

/** Every day and range of days that a free sentence names, in the order of the sentence. */
export function parseDatePhrases(text: string, now = new Date(currentTime())): DatePhrase[] {
  const prepared = expandShortWeekdays(repairDayWords(foldGerman(text)));
  const today = new Date(dayStartMs(now));
  const found: { start: number; end: number; days: DayRange }[] = [];

  for (const { regex, read } of PATTERNS) {
    for (const match of prepared.matchAll(regex)) {
      const start = match.index;
      const end = start + match[0].length;
      if (found.some((other) => start < other.end && other.start < end)) continue;
      const days = read(match.slice(1), today);
      if (days) found.push({ start, end, days });
    }
  }
  return found
    .sort((a, b) => a.start - b.start)
    .map(({ start, days }) => ({ ...days, prep: prepositionBefore(prepared, start) }));
}

/** Null for a day that does not exist. Without a year, a day that has passed means next year's. */
function resolveDayMonth(
  day: number,
  monthIndex: number,
  yearText: string | undefined,
  today: Date,
): Date | null {
  const writtenYear = yearText?.length === 2 ? 2000 + Number(yearText) : Number(yearText);
  const year = yearText ? writtenYear : today.getFullYear();
  const date = new Date(year, monthIndex, day);
  if (date.getMonth() !== monthIndex || date.getDate() !== day) return null;
  return !yearText && date < today ? new Date(year + 1, monthIndex, day) : date;
}

/** A blank in the source stands for any run of white space. */
function pattern(source: string, read: DatePattern['read'], end = WORD_END): DatePattern {
  const spaced = source.replaceAll(' ', String.raw`\s+`);
  return { regex: new RegExp(WORD_START + spaced + end, 'gu'), read };
}

function oneDay(day: Date | null): DayRange | null {
  return day && { from: day, to: day };
}

function wholeMonth(year: number, monthIndex: number): DayRange {
  return { from: new Date(year, monthIndex, 1), to: new Date(year, monthIndex + 1, 0) };
}

function dayOfWeek(qualifier: string, weekday: string, today: Date): DayRange | null {
  const daysAfterMonday = (ASSISTANT_WEEKDAY_WORDS[weekday] + 6) % 7;
  return oneDay(addDays(mondayOfWeek(qualifier, today), daysAfterMonday));
}

function mondayOfWeek(qualifier: string, today: Date): Date {
  return addDays(startOfWeek(today), weekOffsetDays(qualifier));
}

function weekOffsetDays(qualifier: string): number {
  if (qualifier.startsWith('uebernaechste')) return 14;
  if (/^(naechste|kommende)/.test(qualifier)) return 7;
  return /^(letzte|vergangene)/.test(qualifier) ? -7 : 0;
}

function weekdayOffset(qualifier: string | undefined, weekday: number, today: Date): number {
  if (!qualifier) return daysUntilWeekday(weekday, today);
  const isAhead = qualifier === 'naechste' || qualifier === 'kommende';
  return isAhead ? daysUntilNextWeekday(weekday, today) : -daysSinceWeekday(weekday, today);
}
