/*
 * Picks from stored settings those that match both the type of their default and their schema. One
 * that fails is left out alone, without a default in its place.
 */
import * as v from 'valibot';
import { type Fields, isRecord } from '#/data/base/isRecord.ts';
import { GradingProfileSchema } from '#/data/model/recordSchemas.ts';
import {
  type AppSettings,
  DEFAULT_SETTINGS,
  KeptSettings,
  RepairedSettings,
} from '#/data/model/settings.ts';

/**
 * `gradingConfig` stands last, so it replaces any spread entry of that name.
 */
const SCHEMAS = {
  ...RepairedSettings.entries,
  ...KeptSettings.entries,
  gradingConfig: v.object({
    deutschland: v.optional(v.object({ defaultProfile: GradingProfileSchema })),
  }),
};

/** Returns the valid settings of a backup file. */
export function readBackupSettings(stored: Fields): Partial<AppSettings> {
  const defaults: Fields = { ...DEFAULT_SETTINGS };
  const usable = Object.entries(SCHEMAS).filter(([name, schema]) => {
    const value = stored[name];
    return value !== undefined && isLike(value, defaults[name]) && v.is(schema, value);
  });
  // The values are returned as stored; the schemas only judge them.
  return Object.fromEntries(usable.map(([name]) => [name, stored[name]]));
}

/** Whether the value and its fields have the example's types. Without an example, all are valid. */
function isLike(value: unknown, example: unknown): boolean {
  if (example == null) return true;
  if (Array.isArray(example)) return Array.isArray(value);
  if (!isRecord(example)) return typeof value === typeof example;
  // Missing fields pass: the example { a: 1 } accepts {} but refuses { a: "1" }.
  return (
    isRecord(value) &&
    Object.entries(example).every(([name, field]) => !(name in value) || isLike(value[name], field))
  );
}
