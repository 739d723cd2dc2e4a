/** Asks the browser not to evict the database when space runs low: it may be the only copy. */
export async function requestPersistentStorage(): Promise<void> {
  try {
    await navigator.storage?.persist?.();
  } catch (error) {
    console.warn('requestPersistentStorage error:', error);
  }
}
