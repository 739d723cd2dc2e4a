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

/** The other colours that pupils can choose for subjects and decks. */
const OTHER_NAMES: Record<string, string> = {
  '#84cc16': 'hellgrün',
  '#16a34a': 'grasgrün',
  '#10b981': 'smaragdgrün',
  '#d946ef': 'magenta',
  '#b91c1c': 'dunkelrot',
  '#c2410c': 'rostrot',
  '#b45309': 'braun',
  '#15803d': 'dunkelgrün',
  '#047857': 'tannengrün',
  '#0f766e': 'dunkeltürkis',
  '#0e7490': 'petrol',
  '#0369a1': 'stahlblau',
  '#1d4ed8': 'dunkelblau',
  '#4338ca': 'dunkles Indigo',
  '#6d28d9': 'dunkelviolett',
  '#7e22ce': 'dunkellila',
  '#a21caf': 'purpur',
  '#be185d': 'himbeerrot',
  '#be123c': 'karminrot',
  '#475569': 'dunkelgrau',
};

/** The German word for a colour, or its value if it has no word. */
export function colorName(color: string): string {
  const value = color.toLowerCase();
  const word = [...COLOR_WORDS].find(([, known]) => known === value)?.[0];
  return word?.replace('ue', 'ü') ?? OTHER_NAMES[value] ?? value;
}
