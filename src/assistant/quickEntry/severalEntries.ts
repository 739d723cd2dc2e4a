import type { Subject } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { findSubjectByWord } from '#/data/subjects/findSubject.ts';
import { gradeKindFromToken } from '../language/entryWords.ts';
import type { Numbers } from './lineNumbers.ts';
import type { TokenLine } from './tokenLine.ts';

const JOINING = /^(?:und|u|&|\+|sowie|dann|ausserdem)$/;

/**
 * Whether a line holds two entries, such as "Mathe 2, Bio 3": parts that each name another subject
 * and have a number or a test of their own.
 */
export function namesSeveralEntries(
  line: TokenLine,
  { dates, times }: Numbers,
  { subjects, config }: { subjects: Subject[]; config: GradingConfig },
): boolean {
  const positions = [...line.words.keys()];
  const isDate = (index: number) =>
    times.positions.has(index) || dates.some(({ start, end }) => start <= index && index < end);
  const details = positions.filter((index) => {
    const word = line.words[index];
    return !isDate(index) && (/\d/.test(word) || gradeKindFromToken(word, config) !== null);
  });
  if (details.length < 2) return false;

  const subjectAt = new Map<number, string>();
  for (const index of positions) {
    const word = line.words[index];
    const isName = word.length > 2 || index === 0 || /^\p{Lu}/u.test(line.tokens[index]);
    const found = isName && !isDate(index) ? findSubjectByWord(word, subjects) : null;
    if (found) subjectAt.set(index, found.subject.id);
  }
  if (new Set(subjectAt.values()).size < 2) return false;

  const isBreak = (index: number) =>
    JOINING.test(line.words[index]) || /[,;]$/.test(line.tokens[index - 1] ?? '');
  return [isBreak, (index: number) => subjectAt.has(index)].some((startsPart) => {
    const parts = new Map<number, { subject?: string; hasDetail: boolean }>();
    let part = 0;
    for (const index of positions) {
      if (startsPart(index)) part += 1;
      const known = parts.get(part) ?? { hasDetail: false };
      const subject = known.subject ?? subjectAt.get(index);
      parts.set(part, { subject, hasDetail: known.hasDetail || details.includes(index) });
    }
    const entries = [...parts.values()].filter(({ subject, hasDetail }) => subject && hasDetail);
    return new Set(entries.map(({ subject }) => subject)).size > 1;
  });
}
