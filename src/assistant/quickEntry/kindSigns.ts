import type { Subject } from '#/data/model/records.ts';
import {
  absenceKindFromToken,
  gradeKindOfCompound,
  isGradeKindWord,
} from '../language/entryWords.ts';
import { isSchoolWord } from '../language/schoolWords.ts';
import { meantWord } from '../language/spelling.ts';
import {
  isCounted,
  isOutsideSchool,
  isPlaceWord,
  isTodoNoun,
  isTodoVerb,
  MARK_FILLERS,
} from '../language/todoWords.ts';
import { remembered, withoutFullStop } from '../language/words.ts';
import type { Numbers } from './lineNumbers.ts';
import { subjectOfWord } from './subjectOfWord.ts';
import { positionsOf, type TokenLine } from './tokenLine.ts';

/** What a line can be, in the order of the weights. A "test" has no mark yet. */
export const LINE_KINDS = ['task', 'test', 'grade', 'absence', 'question'] as const;

export type LineKind = (typeof LINE_KINDS)[number];

/** A sign of every line, so that frequent kinds are likelier. */
const ALWAYS = '^';

/**
 * What a line tells about its kind: each word, the group that it belongs to, and each two groups side
 * by side. "Mathe Test morgen" has, among others, "test", "<test>" and "<test><day>".
 * The words from `end` on are left out.
 */
export function signsOfKind(
  line: TokenLine,
  { dates, places, times }: Numbers,
  subjects: Subject[],
  end = line.words.length,
): Set<string> {
  const inDates = new Set(dates.flatMap(positionsOf));
  const signs = new Set([ALWAYS]);
  let before = ALWAYS;
  line.words.slice(0, end).forEach((typed, index) => {
    let word = withoutFullStop(typed);
    let group = '';
    if (inDates.has(index)) group = '<day>';
    else if (places.has(index)) group = '<place>';
    else if (times.positions.has(index)) group = '<time>';
    else if (/^\d/.test(word)) group = groupOfNumber(word);
    else {
      // "Mathetest" counts as "test", but "Sportfest" is no "fest".
      const canBeSubject = word.length > 2 && !absenceKindFromToken(word);
      const subject = canBeSubject ? subjectOfWord(word, subjects) : null;
      if (subject) word = meantWord(subject.rest);
      group = word ? groupOf(word) : '<subject>';
      if (word) signs.add(word);
      if (word && index === 0) signs.add(ALWAYS + word);
    }
    signs.add(group).add(before + group);
    before = group;
  });
  return signs.add(`${before}$`);
}

function groupOfNumber(word: string): string {
  if (/^(?:[1-6](?:er)?[+-]?|\d{1,2}n?p)$/.test(word)) return '<mark>';
  return /^\d{1,3}[a-h]$/.test(word) ? '<place>' : '<number>';
}

const groupOf = remembered((word): string => {
  if (isOutsideSchool(word)) return '<private>';
  if (isGradeKindWord(word) || gradeKindOfCompound(word)) return '<test>';
  if (absenceKindFromToken(word)) return '<absence>';
  if (isTodoVerb(word)) return '<verb>';
  if (isTodoNoun(word)) return '<todo>';
  if (isSchoolWord(word)) return '<school>';
  if (MARK_FILLERS.has(word)) return '<filler>';
  if (isPlaceWord(word)) return '<page>';
  return isCounted(word) ? '<amount>' : '<word>';
});
