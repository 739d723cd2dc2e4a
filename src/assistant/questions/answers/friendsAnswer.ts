import { foldGerman } from '#/data/base/german.ts';
import { firstName } from '#/learning/focus/firstNames.ts';
import { splitWords } from '../../language/words.ts';
import { type AssistantAnswer, answerOf } from '../answer.ts';
import { MAX_LIST_ITEMS } from '../query.ts';
import type { Scope } from '../scope.ts';
import { searchWords } from '../searchWords.ts';

export function answerFriends({ query, context }: Scope): AssistantAnswer {
  const { friends = [], friendsFailed } = context;
  if (friends.length === 0 && friendsFailed)
    return answerOf('Deine Freunde konnten nicht geladen werden.');
  if (friends.length === 0) return answerOf('Du hast noch keine Freunde in pultino.');

  const words = searchWords(`${query.search} ${query.title}`);
  const isNamed = (name: string) =>
    splitWords(foldGerman(name)).some((part) => words.some((word) => part.startsWith(word)));
  const found = friends.filter(({ name }) => words.length === 0 || isNamed(name));
  if (found.length === 0)
    return answerOf(`Ich finde keinen Freund namens „${query.search || query.title}“.`);

  const [{ name, status }] = found;
  const joint = status.startsWith('Stundenplan') ? ': ' : ' ';
  const lead =
    found.length === 1
      ? `${firstName(name)}${joint}${status}.`
      : 'Das machen deine Freunde gerade:';
  return answerOf(lead, { friends: found.slice(0, MAX_LIST_ITEMS) });
}
