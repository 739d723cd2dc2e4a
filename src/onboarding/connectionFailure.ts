/** Whether a failure's message says that a request got no answer. Each browser has its own words. */
export function isConnectionFailure(message: string): boolean {
  return /fetch|network|load failed|verbindung/i.test(message);
}
