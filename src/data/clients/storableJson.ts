/** `JSON.stringify` escapes half an emoji (a lone surrogate), but not a whole one. */
const ESCAPES = /\\(\\|u0000|ud[89a-f][0-9a-f]{2})/g;

/**
 * JSON without what Postgres refuses in a text: the null character, and half an emoji, as a name
 * that was cut short can end in. One such record would block the queue for ever.
 */
export function storableJson(json: string): string {
  return json.replace(ESCAPES, (whole, escaped) => (escaped === '\\' ? whole : '\ufffd'));
}
