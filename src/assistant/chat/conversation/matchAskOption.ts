import { foldGerman } from '#/data/base/german.ts';
import type { AskOption } from '../../questions/query.ts';

const FILLERS = new Set(['ja', 'bitte', 'die', 'das', 'der', 'den', 'mal', 'doch']);
const MAX_REPLY_WORDS = 3;

/** The one option that a short reply such as "mathe bitte" names. */
export function matchAskOption(reply: string, options: AskOption[]): AskOption | null {
  const words = wordsOf(reply).filter((word) => word.length >= 2 && !FILLERS.has(word));
  if (words.length === 0 || words.length > MAX_REPLY_WORDS) return null;

  const matches = options.filter(({ label }) =>
    words.every((word) =>
      wordsOf(label).some((own) => own.startsWith(word) || word.startsWith(own)),
    ),
  );
  return matches.length === 1 ? matches[0] : null;
}

function wordsOf(text: string): string[] {
  return foldGerman(text).match(/[a-z0-9]+/g) ?? [];
}
