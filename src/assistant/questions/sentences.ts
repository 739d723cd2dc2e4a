export function withFullStop(text: string): string {
  return text.endsWith('.') ? text : `${text}.`;
}

/** "a, b und c" */
export function listText(parts: string[]): string {
  return new Intl.ListFormat('de-DE').format(parts);
}

/** "3.14" and "am 28. verschoben" end no sentence. */
export function splitSentences(text: string): string[] {
  return text
    .trim()
    .split(/(?<=[.!?…]["“”„’']*)\s+(?!\p{Ll})/u)
    .filter(Boolean);
}
