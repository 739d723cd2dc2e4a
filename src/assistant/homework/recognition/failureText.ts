/** Errors of the native bridge and the database can have no message; then `fallback` is used. */
export function failureText(
  cause: unknown,
  fallback = 'Das hat nicht geklappt. Versuch es noch einmal.',
): string {
  return (cause instanceof Error && cause.message) || fallback;
}
