const SECRET_VALUE =
  /([?&#](?:code|state|token|access_token|refresh_token|provider_token)=)[^&#\s]*/g;

/** Blanks one-time codes and tokens in a URL before it goes into a report. */
export function blankSecrets(text: string): string {
  return text.replace(SECRET_VALUE, '$1');
}

/** Blanks the codes and tokens in the texts of a record, but not in nested records. */
export function blankSecretsIn<T extends object>(record: T): T {
  const entries = Object.entries(record);
  return Object.fromEntries(
    entries.map(([name, value]) => [name, typeof value === 'string' ? blankSecrets(value) : value]),
  ) as T;
}
