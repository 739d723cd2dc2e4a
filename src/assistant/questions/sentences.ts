export function withFullStop(text: string): string {
  return text.endsWith('.') ? text : `${text}.`;
}

/** "a, b und c" */
export function listText(parts: string[]): string {
  return new Intl.ListFormat('de-DE').format(parts);
}

/** "3.14", "28. verschoben" and "am 28. Januar" end no sentence. */
export function splitSentences(text: string): string[] {
  return text
    .trim()
    .split(/(?<!\b(?:am|zum|vom|de[mnr]) \d{1,2}\.)(?<=[.!?…]["“”„’']*)\s+(?!\p{Ll})/u)
    .filter(Boolean);
}
