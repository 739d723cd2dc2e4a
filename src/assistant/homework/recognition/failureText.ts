/** The native bridge and the database also fail without a message. */
export function failureText(cause: unknown, fallback: string): string {
  return (cause instanceof Error && cause.message) || fallback;
}
