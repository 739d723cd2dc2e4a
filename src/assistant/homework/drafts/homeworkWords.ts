import { foldGerman } from '#/data/base/german.ts';
import { wordSet } from '../../language/words.ts';

/** Words that pupils write only to try the pen. */
const TRIAL_WORDS = wordSet('hallo hello hi hey test testen abc asdf bla blabla');

/** False only for what was plainly written to try the pen, such as "Hallo Test" or a squiggle. */
export function isHomeworkLike(title: string): boolean {
  const words = foldGerman(title).match(/[\p{L}\p{N}]+/gu) ?? [];
  return !words.every((word) => TRIAL_WORDS.has(word));
}
