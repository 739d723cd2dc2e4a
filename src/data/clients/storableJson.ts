/** `JSON.stringify` escapes half an emoji (a lone surrogate), but not a whole one. */
const ESCAPES = /\\(\\|u0000|ud[89a-f][0-9a-f]{2})/g;

/**
 * Replaces what Postgres refuses in texts: null characters and halves of emojis, which remain when
 * a text is cut short. One such record would block the sync queue for ever.
 */
export function storableJson(json: string): string {
  // An escaped backslash is kept: a "u0000" after it is plain text.
  return json.replace(ESCAPES, (whole, escaped) => (escaped === '\\' ? whole : '\ufffd'));
}
