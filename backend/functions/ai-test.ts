import { createHash } from 'node:crypto';
import * as v from 'valibot';
import { listOf, ModelTextSchema } from './ai/fields.ts';
import { type AiModel, askModel, ModelFailure } from './ai/model.ts';
import { handleAiOrder } from './ai/order.ts';
import { EXAM_PROMPT } from './ai/prompts/exam.ts';
import type { FunctionContext } from './context.ts';

const MAX_WRONG_OPTIONS = 3;

const RequestSchema = v.object({
  cards: listOf(v.object({ front: v.string(), back: v.string() }), 1, 30),
  frontLabel: v.optional(v.string()),
  backLabel: v.optional(v.string()),
  direction: v.picklist(['front-back', 'back-front', 'mixed']),
  deckName: v.optional(v.string()),
});

/**
 * The model gives the right and the wrong answers separately, and `questionOf` mixes them: the model
 * would often put the right one first.
 */
const DraftSchema = v.strictObject({
  cardIndex: v.pipe(v.number(), v.integer()),
  kind: v.picklist(['choice', 'write', 'tf']),
  prompt: ModelTextSchema,
  label: ModelTextSchema,
  answer: ModelTextSchema,
  wrongAnswers: v.array(ModelTextSchema),
});
const AnswerSchema = v.strictObject({ questions: v.array(DraftSchema) });

export type ExamRequest = v.InferOutput<typeof RequestSchema>;
type Draft = v.InferOutput<typeof DraftSchema>;

/** Makes a practice exam from flashcards. */
export function handle(request: Request, context: FunctionContext): Promise<Response> {
  return handleAiOrder(request, context, RequestSchema, (body) => ({
    feature: 'ai_test',
    answer: () => makeExam(context.ai, body),
  }));
}

async function makeExam(model: AiModel, request: ExamRequest) {
  const cards = request.cards.map((card, cardIndex) => ({ cardIndex, ...card }));
  const drafts = await askModel(model, {
    task: 'exam',
    prompt: EXAM_PROMPT,
    material: { ...request, cards },
    schema: AnswerSchema,
  });
  const questions = drafts.questions
    .filter(({ cardIndex, prompt, answer }) => cardIndex in cards && prompt && answer)
    .map(questionOf);
  if (questions.length === 0) throw new ModelFailure('No question was usable');
  return Response.json({ questions });
}

function questionOf({ wrongAnswers, ...question }: Draft) {
  const { kind, answer } = question;
  const wrong = [...new Set(wrongAnswers)]
    .filter((one) => one !== '' && one.toLowerCase() !== answer.toLowerCase())
    .slice(0, MAX_WRONG_OPTIONS);
  if (kind === 'write' || wrong.length === 0) return { ...question, kind: 'write' };

  // A hash is as evenly distributed as a random number, but always the same for one question.
  const [draw] = createHash('sha256').update(JSON.stringify(question)).digest();
  if (kind === 'tf') {
    const truth = draw % 2 === 0;
    return { ...question, shown: truth ? answer : wrong[0], truth };
  }
  const correctIndex = draw % (wrong.length + 1);
  return { ...question, options: wrong.toSpliced(correctIndex, 0, answer), correctIndex };
}
