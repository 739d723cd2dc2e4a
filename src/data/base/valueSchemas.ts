import * as v from 'valibot';

export const TrimmedText = v.pipe(v.string(), v.trim(), v.nonEmpty());
/** Not blank, and kept with its spaces. */
export const FilledText = v.pipe(v.string(), v.regex(/\S/));
export const FiniteNumber = v.pipe(v.number(), v.finite());

/** An invalid value counts as none. */
export function orAbsent<Schema extends v.GenericSchema>(schema: Schema) {
  return v.fallback(v.optional(schema), undefined);
}

export const OptionalText = orAbsent(v.string());

/** The valid items of a list. */
export function validItems<Item>(schema: v.GenericSchema<unknown, Item>) {
  return v.pipe(
    v.array(v.unknown()),
    v.transform((items) =>
      items.flatMap((item) => {
        const result = v.safeParse(schema, item);
        return result.success ? [result.output] : [];
      }),
    ),
  );
}
