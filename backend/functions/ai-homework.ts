import * as v from 'valibot';
import { calendarFrom } from './ai/calendar.ts';
import {
  DaySchema,
  filesOf,
  isDay,
  knownName,
  MAX_FILES,
  ModelOptionalTextSchema,
  ModelTextSchema,
  offeredText,
} from './ai/fields.ts';
import { type AiModel, askModel } from './ai/model.ts';
import { handleAiOrder } from './ai/order.ts';
import { HOMEWORK_PROMPT } from './ai/prompts/homework.ts';
import type { FunctionContext } from './context.ts';

const RequestSchema = v.object({
  mode: v.picklist(['photo', 'handwriting']),
  subjects: v.array(v.string()),
  today: DaySchema,
  files: filesOf(1, MAX_FILES),
});

function answerSchema({ subjects }: HomeworkRequest) {
  const task = v.strictObject({
    title: ModelTextSchema,
    subjectName: offeredText(subjects),
    dueDate: ModelOptionalTextSchema,
  });
  return v.strictObject({ tasks: v.array(task) });
}

export type HomeworkRequest = v.InferOutput<typeof RequestSchema>;

/** Reads homework from photos, PDFs or handwriting. */
export function handle(request: Request, context: FunctionContext): Promise<Response> {
  return handleAiOrder(request, context, RequestSchema, (body) => ({
    feature: body.mode === 'handwriting' ? 'ai_scribble' : 'ai_homework',
    answer: () => readHomework(context.ai, body),
  }));
}

async function readHomework(model: AiModel, request: HomeworkRequest) {
  const { files, ...material } = request;
  const answer = await askModel(model, {
    task: 'homework',
    prompt: HOMEWORK_PROMPT,
    material: { ...material, calendar: calendarFrom(material.today) },
    files,
    schema: answerSchema(request),
  });
  const tasks = answer.tasks
    .filter(({ title }) => title)
    .map(({ title, subjectName, dueDate }) => ({
      title,
      subjectName: knownName(subjectName, material.subjects),
      dueDate: dueDate && isDay(dueDate) ? dueDate : undefined,
    }));
  return Response.json({ tasks });
}
