export const NO_CONNECTION = 'Keine Verbindung. Prüfe dein Internet und versuche es noch einmal.';

/** What the backend said, or that it could not be asked. */
export function backendFailureText({ message }: Error): string {
  return isConnectionFailure(message) ? NO_CONNECTION : message;
}

/** Whether a failure's message says that a request got no answer. Each browser has its own words. */
export function isConnectionFailure(message: string): boolean {
  return /fetch|network|load failed|module script|imported module|verbindung/i.test(message);
}
