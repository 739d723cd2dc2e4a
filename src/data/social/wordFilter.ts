export const BLOCKED_NAME_MESSAGE =
  'Dieser Name enthält unerlaubte Wörter. Bitte wähle einen anderen.';

/** The backend has the same list: `private.blocked_words`. Never add a word that is also a name. */
export const BLOCKED_WORDS = [
  'arsch',
  'arschloch',
  'bastard',
  'bitch',
  'fotze',
  'hurensohn',
  'hure',
  'missgeburt',
  'nazi',
  'schlampe',
  'wichser',
  'wixer',
  'fuck',
  'shit',
  'cunt',
  'pussy',
  'slut',
  'kanake',
  'nigger',
  'nigga',
];

/** Only whole words are blocked. For `\b`, "ö" is no letter, so "fucköde" is blocked, too. */
const BLOCKED_PATTERN = new RegExp(`\\b(?:${BLOCKED_WORDS.join('|')})\\b`, 'i');

/** Use it to check names and texts that other pupils see. */
export function containsBlockedWord(text: string | null | undefined): boolean {
  return BLOCKED_PATTERN.test(text ?? '');
}

export function displayNameOrAnonymous(name: string | null | undefined): string {
  const trimmed = name?.trim();
  return trimmed && !containsBlockedWord(trimmed) ? trimmed : 'Anonym';
}
