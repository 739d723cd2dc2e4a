import * as v from 'valibot';
import {
  FilledTextSchema,
  filesOf,
  knownName,
  ModelOptionalTextSchema,
  ModelTextSchema,
} from './ai/fields.ts';
import { type AiModel, askModel, ModelFailure } from './ai/model.ts';
import { handleAiOrder } from './ai/order.ts';
import { TIMETABLE_EDIT_PROMPT, TIMETABLE_PROMPT } from './ai/prompts/timetable.ts';
import type { FunctionContext } from './context.ts';

const TIME = /^([01]\d|2[0-3]):[0-5]\d$/;

const SubjectsSchema = v.array(v.object({ name: v.string(), short: v.nullish(v.string()) }));

const RecognitionSchema = v.object({
  mode: v.optional(v.literal('recognize')),
  subjects: SubjectsSchema,
  files: filesOf(1, 4),
  note: v.optional(v.string()),
});

const EditSchema = v.object({
  mode: v.literal('edit'),
  subjects: SubjectsSchema,
  lessons: v.array(
    v.object({
      weekday: v.number(),
      start: v.string(),
      end: v.string(),
      subjectName: v.string(),
      room: v.nullish(v.string(), null),
      teacher: v.nullish(v.string(), null),
    }),
  ),
  instruction: v.pipe(FilledTextSchema, v.maxLength(500)),
});

const LessonSchema = v.strictObject({
  weekday: v.pipe(v.number(), v.integer()),
  start: ModelTextSchema,
  end: ModelTextSchema,
  subjectName: ModelTextSchema,
  room: ModelOptionalTextSchema,
  teacher: ModelOptionalTextSchema,
});
const TimetableSchema = v.strictObject({
  assumedTimes: v.boolean(),
  lessons: v.array(LessonSchema),
});
const EditedTimetableSchema = v.strictObject({ lessons: v.array(LessonSchema) });

export type TimetableRequest = v.InferOutput<typeof RecognitionSchema>;
export type TimetableEditRequest = v.InferOutput<typeof EditSchema>;
type Lesson = v.InferOutput<typeof LessonSchema>;

/** Reads a timetable, or changes one. */
export function handle(request: Request, context: FunctionContext): Promise<Response> {
  return handleAiOrder(request, context, v.union([EditSchema, RecognitionSchema]), (body) => ({
    feature: 'ai_schedule',
    answer: () => (body.mode === 'edit' ? edit(context.ai, body) : recognize(context.ai, body)),
  }));
}

async function recognize(model: AiModel, { subjects, note, files }: TimetableRequest) {
  const answer = await askModel(model, {
    task: 'timetable',
    prompt: TIMETABLE_PROMPT,
    material: { subjects, note },
    files,
    schema: TimetableSchema,
  });
  const lessons = answer.lessons.map((lesson) => tidyLesson(lesson, subjects)).filter(isLesson);
  return Response.json({ lessons, assumedTimes: answer.assumedTimes });
}

async function edit(model: AiModel, { mode: _mode, ...material }: TimetableEditRequest) {
  const answer = await askModel(model, {
    task: 'timetable_edit',
    prompt: TIMETABLE_EDIT_PROMPT,
    material,
    schema: EditedTimetableSchema,
  });
  const lessons = answer.lessons.map((lesson) => tidyLesson(lesson, material.subjects));
  // The answer replaces the whole timetable, so leaving a broken row out would delete a lesson.
  if (!lessons.every(isLesson)) throw new ModelFailure('The edit broke a lesson');
  return Response.json({ lessons });
}

function tidyLesson(lesson: Lesson, subjects: TimetableRequest['subjects']): Lesson {
  const names = subjects.map(({ name }) => name);
  const byShort = subjects.find(({ short }) => short === lesson.subjectName);
  return {
    ...lesson,
    start: tidyTime(lesson.start),
    end: tidyTime(lesson.end),
    subjectName: knownName(lesson.subjectName, names) ?? byShort?.name ?? lesson.subjectName,
  };
}

/** "8.00" becomes "08:00". */
function tidyTime(time: string): string {
  return time.replace('.', ':').padStart(5, '0');
}

function isLesson({ weekday, start, end, subjectName }: Lesson): boolean {
  const hasTimes = TIME.test(start) && TIME.test(end) && start < end;
  return weekday >= 1 && weekday <= 6 && hasTimes && subjectName !== '';
}
