export const FRIEND_CODE_LENGTH = 6;

/** Without 0, 1, I and O, which are easily confused. */
export const FRIEND_CODE_ALPHABET = '23456789ABCDEFGHJKLMNPQRSTUVWXYZ';

/** Drops what cannot be part of a code. The result is shorter when characters are missing. */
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

/** Unlike `normalizeFriendCode`, allows no other characters except spaces around the code. */
export function isFriendCode(text: string): boolean {
  const code = text.trim().toUpperCase();
  return code.length === FRIEND_CODE_LENGTH && normalizeFriendCode(code) === code;
}
