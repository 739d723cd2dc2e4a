import * as v from 'valibot';
import { AiFileSchema } from './model.ts';

export const MAX_FILES = 8;

export const DaySchema = v.pipe(v.string(), v.check(isDay));
export const FilledTextSchema = v.pipe(v.string(), v.trim(), v.nonEmpty());

/** A required field of the model's answer, whose text may be empty. */
export const ModelTextSchema = v.pipe(
  v.string(),
  v.transform((text) => text.trim()),
);

/** A strict schema has no optional fields: the model writes null, which becomes `undefined`. */
export const ModelOptionalTextSchema = v.pipe(
  v.nullable(v.string()),
  v.transform((text) => text?.trim() || undefined),
);

/**
 * One of `choices`, or nothing. The provider makes the model choose from them, but parsing accepts
 * any text, so callers have to check the result, for example with `knownName`.
 */
export function offeredText(choices: string[]) {
  const text = choices.length > 0 ? v.pipe(v.string(), v.metadata({ enum: choices })) : v.string();
  return v.pipe(
    v.nullable(text),
    v.transform((choice) => choice?.trim() || undefined),
  );
}

export function listOf<Item extends v.GenericSchema>(item: Item, least: number, most: number) {
  return v.pipe(v.array(item), v.minLength(least), v.maxLength(most));
}

export function filesOf(least: number, most: number) {
  return listOf(AiFileSchema, least, most);
}

/** Whether the text is YYYY-MM-DD and that day exists. */
export function isDay(text: string): boolean {
  return /^\d{4}-\d{2}-\d{2}$/.test(text) && new Date(text).toJSON()?.startsWith(text) === true;
}

/** The entry of `names` that equals `name`, apart from its case and spaces around it. */
export function knownName(name: string | undefined, names: string[]): string | undefined {
  return names.find((one) => one.trim().toLowerCase() === name?.toLowerCase());
}
