import * as v from 'valibot';

/** Anything but a text counts as missing. */
export const OptionalText = v.fallback(v.optional(v.string()), undefined);

/** A task as a language model returns it; what is none gets an empty title. */
export const RecognizedTask = v.fallback(
  v.object({
    title: v.string(),
    subjectName: OptionalText,
    dueDate: OptionalText,
    dueKind: OptionalText,
  }),
  { title: '' },
);
