/** One-time codes and tokens, shared decks, and the friend codes and names of invitations. */
const SECRET_VALUE =
  /([?&#](?:code|state|token|access_token|refresh_token|provider_token|import|friend|f|name|from)=)[^&#\s]*/g;

/** Whoever has it decides for the parents. */
const PARENTS_TOKEN = /(\/eltern\/?#)\S*/g;

/**
 * Blanks the secrets of URLs in the texts of a record before it goes into a report, but not in
 * nested records.
 */
export function blankSecretsIn<T extends object>(record: T): T {
  const entries = Object.entries(record);
  return Object.fromEntries(
    entries.map(([name, value]) => [name, typeof value === 'string' ? blankSecrets(value) : value]),
  ) as T;
}

function blankSecrets(text: string): string {
  return text.replace(SECRET_VALUE, '$1').replace(PARENTS_TOKEN, '$1');
}
