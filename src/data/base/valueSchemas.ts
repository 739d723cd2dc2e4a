import * as v from 'valibot';

export const TrimmedText = v.pipe(v.string(), v.trim(), v.nonEmpty());
/** A text that is not blank; the spaces around it are kept. */
export const FilledText = v.pipe(v.string(), v.regex(/\S/));
export const FiniteNumber = v.pipe(v.number(), v.finite());

/** Makes a field optional and replaces an invalid value by undefined. */
export function orAbsent<Schema extends v.GenericSchema>(schema: Schema) {
  return v.fallback(v.optional(schema), undefined);
}

export const OptionalText = orAbsent(v.string());

/** Accepts a list and removes its invalid items. */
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
