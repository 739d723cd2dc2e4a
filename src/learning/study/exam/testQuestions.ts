import * as v from 'valibot';
import type { ChoiceOptions } from '../card/choiceOptions.ts';

export const FilledTextSchema = v.pipe(v.string(), v.trim(), v.nonEmpty());
export const IndexSchema = v.pipe(v.number(), v.integer(), v.minValue(0));

const COMMON_FIELDS = {
  cardIndex: IndexSchema,
  prompt: FilledTextSchema,
  label: v.fallback(FilledTextSchema, ''),
};

const QuestionSchema = v.variant('kind', [
  v.object({
    ...COMMON_FIELDS,
    kind: v.literal('choice'),
    options: v.array(v.unknown()),
    correctIndex: IndexSchema,
  }),
  v.object({ ...COMMON_FIELDS, kind: v.literal('write'), answer: FilledTextSchema }),
  v.object({
    ...COMMON_FIELDS,
    kind: v.literal('tf'),
    answer: FilledTextSchema,
    shown: FilledTextSchema,
    truth: v.boolean(),
  }),
]);

/** In a true-or-false question, `truth` says whether `shown` is the correct `answer`. */
export type CardQuestion = { prompt: string; label: string; answer: string } & (
  | ({ kind: 'choice' } & ChoiceOptions)
  | { kind: 'write' }
  | { kind: 'tf'; shown: string; truth: boolean }
);

/** A question by the AI; `cardIndex` is the position of its card among the cards sent. */
export type TestQuestion = CardQuestion & { cardIndex: number };

/** Reads one question of the AI's response; null when it is incomplete. */
export function readTestQuestion(entry: unknown): TestQuestion | null {
  const { success, output: question } = v.safeParse(QuestionSchema, entry);
  if (!success) return null;
  if (question.kind !== 'choice') return question;

  const options = question.options.filter(isFilledText);
  const pointed = question.options[question.correctIndex];
  // Without the blank options, the right one may have another index. If the AI's index points at a
  // blank option, the AI has probably counted only the filled ones, and the index stays.
  const correctIndex = isFilledText(pointed) ? options.indexOf(pointed) : question.correctIndex;
  if (options.length < 2 || correctIndex >= options.length) return null;
  return { ...question, options, correctIndex, answer: options[correctIndex] };
}

export function isFilledText(value: unknown): value is string {
  return v.is(FilledTextSchema, value);
}
