/** An object from outside the app, such as a file or a response, with unchecked fields. */
export type Fields = Record<string, unknown>;

/** Whether the value is an object with fields: neither null nor a list. */
export function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
