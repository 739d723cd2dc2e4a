import { type FoundDate, isWeekday } from '../language/findDates.ts';
import { withoutFullStop } from '../language/words.ts';
import type { Doubt, DraftFields } from './draft.ts';
import type { Numbers } from './lineNumbers.ts';
import type { Mark } from './marks.ts';
import { positionsOf, type TokenLine, unconsumedPositions } from './tokenLine.ts';

const DAY_WORD =
  /^(?:montag|dienstag|mittwoch|donnerstag|freitag|samstag|sonntag|mo|di|mi|do|fr|wo|nae|\d{1,2}\.\+\d{1,2}\.\d{1,2}\.?)$/;

const MONTHS = 12;

/** "Bis sieben", "bis Seite 4" and "bis wann" name no day. */
const NO_DEADLINE =
  /^(?:[^a-z].*|[a-z]|wann|eins|zwei|drei|vier|fuenf|sechs|sieben|acht|neun|zehn|ende)$/;

/**
 * What the words that no step has used say against the entry, such as a day that was not understood.
 */
export function doubtOfRest(
  line: TokenLine,
  { dates, periods, places, times }: Numbers,
  { kind, taskKind, absenceKind, value, date }: DraftFields,
  marks: Mark[],
): Doubt | undefined {
  const read = new Set([
    ...places,
    ...times.positions,
    ...[...dates, ...periods].flatMap(positionsOf),
  ]);
  const unused = new Set(unconsumedPositions(line));
  const left = [...unused].filter((index) => !read.has(index));
  const words = line.words.map(withoutFullStop);
  const isUnreadDay = (index: number) =>
    DAY_WORD.test(line.words[index]) ||
    (words[index] === 'woche' && !/^(?:jede|pro|\d+)$/.test(words[index - 1] ?? '')) ||
    (/ferien$/.test(words[index]) &&
      words[index - 1] === 'den' &&
      !/^(?:in|fuer|ueber|zu|von|mit)$/.test(words[index - 2]));
  if (left.some(isUnreadDay)) return 'unclear-day';
  // "Bis Mottag"
  const last = words.length - 1;
  const isUnreadDeadline =
    date === undefined &&
    words[last - 1] === 'bis' &&
    left.includes(last) &&
    !NO_DEADLINE.test(words[last]);
  if (isUnreadDeadline) return 'unclear-day';
  // "Geld abgeben 16 2" and "Zahnarzt 10 3" probably name a day.
  const isNumber = (index: number) => left.includes(index) && /^\d{1,2}$/.test(words[index]);
  const isUnreadDate = left.some(
    (index) => isNumber(index) && isNumber(index + 1) && Number(words[index + 1]) <= MONTHS,
  );
  if (dates.length === 0 && isUnreadDate) return 'unclear-day';
  // In "Spanisch Text mi familia Fr", one of the two is no day.
  const namesOtherDay = dates.some(
    (other) =>
      isWeekday(other) &&
      unused.has(other.start) &&
      other.from.getTime() !== date &&
      !/^(?:von|vom|wegen|fuer)$/.test(words[other.start - 1] ?? '') &&
      // "Statt am Dienstag", "nicht am Dienstag"
      !/^(?:statt|nicht)$/.test(words[other.start - 2] ?? '') &&
      !words.slice(other.end, other.end + 2).includes('nein') &&
      words[other.start - 1] !== 'statt',
  );
  if (kind !== 'absence' && date !== undefined && namesOtherDay) return 'unclear-day';

  if (value === undefined && kind !== 'absence' && marks.some(({ isSure }) => isSure))
    return 'unclear';
  // Nobody writes a test at the weekend: "Probe Theater Samstag" is a rehearsal.
  const isWeekend =
    date !== undefined &&
    [0, 6].includes(new Date(date).getDay()) &&
    !words.some((word) => word.startsWith('nachschreib'));
  if (kind === 'grade' && value === undefined && isWeekend) return 'unclear';
  // In "bin morgen ned do", the last word is no Thursday.
  const isUnusedDay = ({ start }: FoundDate) => unused.has(start) && words[start - 1] !== 'nicht';
  if (kind === 'absence' && dates.some(isUnusedDay)) return 'unclear-day';
  // "Packliste Klassenfahrt" is no absence of today.
  const isEvent = absenceKind === 'schulveranstaltung' && dates.length + periods.length === 0;
  if (isEvent && left.some((index) => /^[a-z]{4,}$/.test(words[index]))) return 'unclear';
  if (kind !== 'task') return undefined;
  // "AES kochen 1-2": perhaps a mark
  const isPerhapsMark = /^(?:1-2|2-3|3-4|4-5|5-6|[1-5],\d)$/.test(line.tokens[last] ?? '');
  const isAverage = words.includes('schnitt');
  if (places.size === 0 && left.includes(last) && isPerhapsMark && !isAverage) return 'unclear';
  // "🤒 heute"
  const isSymbol = (index: number) => !/[a-z\d]/.test(words[index]);
  const isOnlySymbols = !taskKind && places.size === 0 && left.length > 0 && left.every(isSymbol);
  return isOnlySymbols ? 'unclear' : undefined;
}
