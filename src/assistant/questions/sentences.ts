export function withFullStop(text: string): string {
  return text.endsWith('.') ? text : `${text}.`;
}

/** "a, b und c" */
export function listText(parts: string[]): string {
  return new Intl.ListFormat('de-DE').format(parts);
}

/** Punctuation ends a sentence only before white space, so "3.14" stays whole. */
export function splitSentences(text: string): string[] {
  return text
    .trim()
    .split(/(?<=[.!?…]["“”„’']*)\s+/)
    .filter(Boolean);
}
