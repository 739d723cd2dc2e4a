import * as v from 'valibot';

/** Anything but a string counts as missing. */
export const OptionalText = v.fallback(v.optional(v.string()), undefined);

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
