import { dayStartMs, isoLocal } from '#/data/base/dates.ts';
import { type DatePhrase, parseDatePhrases } from '../../language/datePhrases.ts';
import { asNewDay, isWeekday } from '../../language/findDates.ts';
import type { DueKind } from './homeworkDraft.ts';

export const MIN_TITLE_LENGTH = 2;

const LESSON_PHRASE = /(?:bis )?(?:zur )?((?:ü|ue)ber)?n(?:ä|ae)chsten?\s+stunde[.!?]?\s*$/iu;

/** The due day in a line, as YYYY-MM-DD. "8.5." takes precedence over a word such as "morgen". */
export function dueDateFromText(text: string, now: Date): string | undefined {
  const dues = parseDatePhrases(text, now).filter((date) => isDue(date, now));
  const due = dues.find(({ isWritten }) => isWritten) ?? dues.at(0);
  return due && isoLocal(asNewDay(due, now).from);
}

/** A weekday without "bis" is probably a heading in the homework diary, not a due day. */
function isDue(date: DatePhrase, now: Date): boolean {
  if (date.isWritten) return true;
  const isAhead = date.day !== undefined && date.from.getTime() >= dayStartMs(now);
  return isAhead && (date.prep === 'bis' || !isWeekday(date));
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
