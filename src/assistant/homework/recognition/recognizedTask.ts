import * as v from 'valibot';
import { OptionalText } from '#/data/base/valueSchemas.ts';

/** A task as a language model returns it; anything else becomes a task with an empty title. */
export const RecognizedTask = v.fallback(
  v.object({
    title: v.string(),
    subjectName: OptionalText,
    dueDate: OptionalText,
    dueKind: OptionalText,
  }),
  { title: '' },
);
