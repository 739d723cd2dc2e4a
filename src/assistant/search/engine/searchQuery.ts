import { dayStartPlus, startOfWeek } from '#/data/base/dates.ts';
import { normalizeToken, wordSet, wordTable } from '../../language/words.ts';
import {
  consume,
  findWord,
  takeWord,
  tokenLine,
  unconsumedText,
} from '../../quickEntry/tokenLine.ts';

type SearchStatus = 'open' | 'done' | 'overdue' | 'pending';

interface SearchPeriod {
  /** Local midnights of the first and the last day. */
  from: number;
  to: number;
  label: string;
}

/** A search line, split into the words that only the search knows and the rest. */
export interface SearchQuery {
  whatIf: boolean;
  status: SearchStatus | null;
  range: SearchPeriod | null;
  /** The typed word for tests of any kind, after `normalizeToken`. It is also part of `rest`. */
  testWord: string | null;
  /** The other words as typed, for the quick-entry parser. */
  rest: string;
}

export const SEARCH_STATUS_LABELS: Record<SearchStatus, string> = {
  open: 'offen',
  done: 'erledigt',
  overdue: 'überfällig',
  pending: 'vorgemerkt',
};

const SEARCH_STATUS_WORDS = wordTable<SearchStatus>([
  ['open', 'offen offene unerledigt'],
  ['done', 'erledigt erledigte fertig'],
  ['overdue', 'überfällig überfällige'],
  ['pending', 'vorgemerkt vorgemerkte unbenotet'],
]);

const WHAT_IF_WORDS = wordSet('www wäre waswennwenn');
const TEST_WORDS = wordSet(`
  test tests prüfung prüfungen arbeit arbeiten klassenarbeit klassenarbeiten klausuren schulaufgaben
  schularbeiten exen`);
const WEEK_WORDS = wordSet('woche wochen');
const MONTH_WORDS = wordSet('monat monats monaten');

const PERIOD_WORDS = wordTable([
  [
    { offset: 0, week: 'diese Woche', month: 'dieser Monat' },
    'diese dieser diesen dieses laufende laufenden',
  ],
  [
    { offset: -1, week: 'letzte Woche', month: 'letzter Monat' },
    'letzte letzter letzten vergangene vergangener vergangenen vorige vorigen',
  ],
  [
    { offset: 1, week: 'nächste Woche', month: 'nächster Monat' },
    'nächste nächster nächsten kommende kommender kommenden',
  ],
]);

/** Takes the first what-if word, the first status and the first period out of the line. */
export function parseSearchQuery(text: string, now: Date): SearchQuery {
  const line = tokenLine(text);
  const whatIf = takeWord(line, (word) => WHAT_IF_WORDS.has(word) || null);
  const status = takeWord(line, (word) => SEARCH_STATUS_WORDS.get(word));
  const period = findWord(line, (_word, index) => parsePeriodPhraseAt(line.words, index, now));
  if (period) consume(line, { start: period.range.start, end: period.range.start + 2 });
  const testWord = findWord(line, (word) => (TEST_WORDS.has(word) ? word : null));
  return {
    whatIf: whatIf !== null,
    status: status?.value ?? null,
    range: period?.value ?? null,
    testWord: testWord?.value ?? null,
    rest: unconsumedText(line),
  };
}

/** Two words such as "letzte Woche" or "diesen Monat". */
function parsePeriodPhraseAt(tokens: string[], index: number, now: Date): SearchPeriod | null {
  const [first = '', second = ''] = tokens.slice(index, index + 2).map(normalizeToken);
  const period = PERIOD_WORDS.get(first);
  if (!period) return null;

  if (WEEK_WORDS.has(second)) {
    const from = dayStartPlus(startOfWeek(now), 7 * period.offset);
    return { from, to: dayStartPlus(from, 6), label: period.week };
  }
  if (!MONTH_WORDS.has(second)) return null;
  const month = now.getMonth() + period.offset;
  return {
    from: new Date(now.getFullYear(), month, 1).getTime(),
    to: new Date(now.getFullYear(), month + 1, 0).getTime(),
    label: period.month,
  };
}
