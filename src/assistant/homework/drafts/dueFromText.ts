import { addDays, isoLocal, WEEKDAY_NAMES } from '#/data/base/dates.ts';
import { daysUntilNextWeekday } from '../../language/days.ts';
import { WORD_END, WORD_START } from '../../language/words.ts';
import { type DueKind, validDayKey } from './homeworkDraft.ts';

export const MIN_TITLE_LENGTH = 2;

const MONDAY = 1;
const NEXT = 'n(?:ä|ae)chsten?';
const OVER = '(?:ü|ue)ber';

const wholeWords = (source: string) => new RegExp(WORD_START + source + WORD_END, 'iu');

const WRITTEN_DATE = wholeWords(String.raw`(\d{1,2})\.(\d{1,2})(?:\.(\d{2,4}))?`);
const TOMORROW = wholeWords('morgen');
const DAY_AFTER_TOMORROW = wholeWords(`${OVER}morgen`);
const NEXT_WEEK = wholeWords(String.raw`${NEXT}\s+woche`);
const END_OF_NEXT_WEEK = wholeWords(String.raw`ende\s+${NEXT}\s+woche`);
const WEEK_AFTER_NEXT = new RegExp(String.raw`${OVER}${NEXT}\s+woche`, 'iu');
const UNTIL_WEEKDAY = WEEKDAY_NAMES.map((name) => wholeWords(String.raw`bis\s+(?:zum\s+)?${name}`));
const LESSON_PHRASE = new RegExp(
  String.raw`(?:bis )?(?:zur )?(${OVER})?${NEXT}\s+stunde[.!?]?\s*$`,
  'iu',
);

/** The day that a line names, as YYYY-MM-DD. A written date wins over words. */
export function dueDateFromText(text: string, now: Date): string | undefined {
  const written = writtenDate(text, now);
  if (written) return written;
  const days = daysAheadInWords(text, now);
  return days === null ? undefined : isoLocal(addDays(now, days));
}

/** Takes "bis zur nächsten Stunde" off the end of a line, unless no title would remain. */
export function splitLessonDuePhrase(line: string): { title: string; dueKind?: DueKind } {
  const phrase = LESSON_PHRASE.exec(line);
  if (!phrase) return { title: line };
  const title = line
    .slice(0, phrase.index)
    .replace(/[\s,;:–—-]+$/, '')
    .trim();
  if (title.length < MIN_TITLE_LENGTH) return { title: line };
  return { title, dueKind: phrase[1] ? 'followingLesson' : 'nextLesson' };
}

function writtenDate(text: string, now: Date): string | undefined {
  const match = WRITTEN_DATE.exec(text);
  if (!match) return undefined;
  const [, day, month, year] = match;
  const dayIn = (fullYear: number | string) =>
    validDayKey(`${fullYear}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`);
  if (year) return dayIn(year.length === 2 ? `20${year}` : year);

  const thisYear = dayIn(now.getFullYear());
  return thisYear && thisYear < isoLocal(now) ? dayIn(now.getFullYear() + 1) : thisYear;
}

function daysAheadInWords(text: string, now: Date): number | null {
  if (TOMORROW.test(text)) return 1;
  if (DAY_AFTER_TOMORROW.test(text)) return 2;

  const untilMonday = daysUntilNextWeekday(MONDAY, now);
  if (WEEK_AFTER_NEXT.test(text)) return untilMonday + 7;
  if (END_OF_NEXT_WEEK.test(text)) return untilMonday + 4;
  if (NEXT_WEEK.test(text)) return untilMonday;

  const weekday = UNTIL_WEEKDAY.findIndex((pattern) => pattern.test(text));
  return weekday < 0 ? null : daysUntilNextWeekday(weekday, now);
}
