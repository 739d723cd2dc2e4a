import { foldGerman } from '#/data/base/german.ts';
import { wordSet } from '../../language/words.ts';
import type { HomeworkDraft } from './homeworkDraft.ts';

/** Words that pupils write only to try the pen. */
const TRIAL_WORDS = wordSet('hallo hello hi hey test testen abc asdf bla blabla');

/**
 * False only for what was plainly written to try the pen, such as "Hallo Test" or a squiggle. "Bio
 * Test Freitag" has a subject and a day.
 */
export function isHomeworkLike({ title, subjectName, dueDate }: HomeworkDraft): boolean {
  const words = foldGerman(title).match(/[\p{L}\p{N}]+/gu) ?? [];
  return Boolean(subjectName || dueDate) || !words.every((word) => TRIAL_WORDS.has(word));
}
