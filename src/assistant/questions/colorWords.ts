/** Colours by their German words, as `foldGerman` writes them: "gruen" for "grün". */
export const COLOR_WORDS: ReadonlyMap<string, string> = new Map([
  ['rot', '#ef4444'],
  ['orange', '#f97316'],
  ['gelb', '#f59e0b'],
  ['gruen', '#22c55e'],
  ['tuerkis', '#14b8a6'],
  ['cyan', '#06b6d4'],
  ['hellblau', '#0ea5e9'],
  ['blau', '#3b82f6'],
  ['indigo', '#6366f1'],
  ['violett', '#8b5cf6'],
  ['lila', '#a855f7'],
  ['pink', '#ec4899'],
  ['rosa', '#f43f5e'],
  ['grau', '#64748b'],
]);

/** The German word for a colour, or its value if it has no word. */
export function colorName(color: string): string {
  const value = color.toLowerCase();
  const word = [...COLOR_WORDS].find(([, known]) => known === value)?.[0];
  return word?.replace('ue', 'ü') ?? value;
}
