export const FRIEND_CODE_LENGTH = 6;

/** Without characters that look alike. */
export const FRIEND_CODE_ALPHABET = '23456789ABCDEFGHJKLMNPQRSTUVWXYZ';

/** The code in a text as typed or scanned; shorter when characters are missing. */
export function normalizeFriendCode(text: string): string {
  return Array.from(text.toUpperCase())
    .filter((sign) => FRIEND_CODE_ALPHABET.includes(sign))
    .slice(0, FRIEND_CODE_LENGTH)
    .join('');
}

export function generateFriendCode(): string {
  // 256 is a multiple of the alphabet's 32 characters: every code is equally likely.
  const bytes = crypto.getRandomValues(new Uint8Array(FRIEND_CODE_LENGTH));
  return Array.from(bytes, (byte) => FRIEND_CODE_ALPHABET[byte % 32]).join('');
}

/** Strict, unlike `normalizeFriendCode`: a text with any other character is no code. */
export function isFriendCode(text: string): boolean {
  const code = text.trim().toUpperCase();
  return code.length === FRIEND_CODE_LENGTH && normalizeFriendCode(code) === code;
}
