/** What others read of a pupil without a name. */
export const ANONYMOUS = 'Anonym';

export const BLOCKED_NAME_MESSAGE =
  'Dieser Name enthält unerlaubte Wörter. Bitte wähle einen anderen.';

/**
 * Parts of a regular expression. The backend has the same list: `private.blocked_words`. Never add a
 * word that is also a name.
 */
export const BLOCKED_WORDS = [
  'arsch',
  'arschloch',
  'bastard',
  'bitch',
  'fotze',
  'hurensohn',
  'hure',
  'missgeburt',
  // Allowed in front of a topic: "Nazi-Propaganda" is a matter of history lessons.
  'nazi(?![-‐‑–](?!sau|schwein|hund)\\S| (?:deutschland|diktatur|herrschaft|ideologie|partei|propaganda|regime|reich|staat|terror|verbrechen|zeit))',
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

/** Such as the zero-width space, with which a word would not be recognised. */
const INVISIBLE = /\p{Default_Ignorable_Code_Point}/gu;

/** Use it to check texts that other pupils see. */
export function containsBlockedWord(text: string | null | undefined): boolean {
  return BLOCKED_PATTERN.test((text ?? '').replace(INVISIBLE, ''));
}

/** Stricter than for a text: no person is called after a topic, as in "Nazi-Zeit". */
export function isBlockedName(name: string | null | undefined): boolean {
  return containsBlockedWord(name?.replace(/[-‐‑–\s]/g, '.'));
}

export function displayNameOrAnonymous(name: string | null | undefined): string {
  const trimmed = name?.trim();
  return trimmed && !isBlockedName(trimmed) ? trimmed : ANONYMOUS;
}
