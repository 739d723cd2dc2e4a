/**
 * The message of an error, or `fallback`: the native bridge and the database can fail without one.
 */
export function failureText(
  cause: unknown,
  fallback = 'Das hat nicht geklappt. Versuch es noch einmal.',
): string {
  return (cause instanceof Error && cause.message) || fallback;
}
