import { type AssistantQuery, MERGEABLE_INTENTS } from './query.ts';
import { type Question, type QuestionContext, readQuestion } from './readQuestion.ts';
import { applyWrittenDates } from './understanding/stepDates.ts';

const ASKS = /[?]|\b(?:ha[bmst]\w*|was|wann|wie|welche\w*|is|ist|sind|muss|gibts?)\b/i;

/** "Freitag" or "in Mathe", after an order or a question back: it is no question of its own. */
export function readShortAnswer(
  typed: string,
  previous: AssistantQuery | undefined,
  context: QuestionContext,
): Question | null {
  const isAwaited =
    previous && (previous.intent === 'ask' || MERGEABLE_INTENTS.includes(previous.intent));
  const answer = isAwaited && !ASKS.test(typed) ? readQuestion(typed, context) : null;
  return answer?.topics.size === 0 ? answer : null;
}

/** The order for a new entry with the day or the subject of the answer; null for other orders. */
export function completeOrder(
  order: AssistantQuery,
  answer: Question,
  now: Date,
): AssistantQuery | null {
  if (order.intent !== 'create_task' && order.intent !== 'create_test') return null;
  const subjects = answer.subjects.length > 0 ? answer.subjects : order.subjects;
  return applyWrittenDates({ ...order, subjects }, answer.typed, order, now);
}
