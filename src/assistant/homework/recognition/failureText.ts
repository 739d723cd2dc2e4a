/** The native bridge and the database also fail without a message. */
export function failureText(
  cause: unknown,
  fallback = 'Das hat nicht geklappt. Versuch es noch einmal.',
): string {
  return (cause instanceof Error && cause.message) || fallback;
}
