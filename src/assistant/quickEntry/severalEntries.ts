import type { Subject } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { gradeKindFromToken } from '../language/entryWords.ts';
import { isSchoolWord } from '../language/schoolWords.ts';
import { isTodoVerb } from '../language/todoWords.ts';
import { withoutFullStop } from '../language/words.ts';
import type { Numbers } from './lineNumbers.ts';
import { subjectOfWord } from './subjectOfWord.ts';
import { positionsOf, type TokenLine } from './tokenLine.ts';

const JOINING = /^(?:und|u|&|\+|sowie|dann|ausserdem|[/|])$/;
const LIST_SIGN = /[,;]$|^[/|]$/;

/**
 * Whether a line contains two entries, such as "Mathe 2, Bio 3": parts that name different subjects
 * and each have a number, a day, a test, a verb, or a word such as "Vokabeln". In a line with a
 * comma, ";", "/" or "|", any further word is enough: "Mathe S. 4, Bio Text".
 */
export function namesSeveralEntries(
  line: TokenLine,
  { dates, times }: Numbers,
  { subjects, config }: { subjects: Subject[]; config: GradingConfig },
): boolean {
  const isList = line.tokens.some((token, index) => index > 0 && LIST_SIGN.test(token));
  const inDates = new Set([...times.positions, ...dates.flatMap(positionsOf)]);
  const positions = [...line.words.keys()].filter((index) => !inDates.has(index));
  const details = positions.filter((index) => {
    const word = line.words[index];
    return /\d/.test(word) || gradeKindFromToken(word, config) !== null;
  });
  const words = positions.filter(
    (index) => isTodoVerb(line.words[index]) || isSchoolWord(withoutFullStop(line.words[index])),
  );
  const days = dates.filter(({ start }) => !/^(?:bis|auf|-|–)$/.test(line.words[start - 1] ?? ''));
  // The function returns here for most lines, before it looks for a subject in every word.
  if (details.length + words.length + days.length < (isList ? 1 : 2)) return false;

  const subjectAt = new Map<number, string>();
  for (const index of positions) {
    const word = line.words[index];
    const isName = word.length > 2 || index === 0 || /^\p{Lu}|:$/u.test(line.tokens[index]);
    const found = isName ? subjectOfWord(word, subjects) : null;
    if (found) subjectAt.set(index, found.subject.id);
  }
  if (new Set(subjectAt.values()).size < 2) return false;
  // "Schulaufgaben: 20.10. Mathe 27.10. Deutsch"
  if (days.length > 1) return true;

  const isDetail = (index: number) => details.includes(index);
  const isSaid = (index: number) =>
    isDetail(index) ||
    words.includes(index) ||
    (isList && !subjectAt.has(index) && !JOINING.test(line.words[index]));
  const namesTwo = (startsPart: (index: number) => boolean, says = isSaid) => {
    const entries = new Set<string>();
    let subject: string | undefined;
    let hasDetail = false;
    for (const index of positions) {
      if (startsPart(index)) [subject, hasDetail] = [undefined, false];
      subject ??= subjectAt.get(index);
      hasDetail ||= says(index);
      if (subject && hasDetail) entries.add(subject);
    }
    return entries.size > 1;
  };
  const isBehindBreak = (index: number) =>
    JOINING.test(line.words[index]) || LIST_SIGN.test(line.tokens[index - 1] ?? '');
  // Without a comma or "und", each subject needs a number or a test, not just a verb:
  // "Deutsch S. 5 Text über Sport schreiben" is one entry.
  return (
    namesTwo(isBehindBreak) || (!isList && namesTwo((index) => subjectAt.has(index), isDetail))
  );
}
