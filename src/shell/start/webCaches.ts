/** Copies of feed photos and spoken flashcards, for use without a network. */
const KEPT_CACHES = ['pultino-fotos-v1', 'pultino-stimmen-v2'];

/** Lets the web app start without a network. */
export function registerServiceWorker(): void {
  if (!import.meta.env.PROD || !('serviceWorker' in navigator)) return;
  const register = () =>
    navigator.serviceWorker.register('/sw.js').catch((error) => {
      console.warn('registerServiceWorker error:', error);
    });
  // After the page has loaded, so that filling the cache takes no bandwidth from the first visit.
  if (document.readyState === 'complete') void register();
  else addEventListener('load', register);
}

/** The native app has its own files; an earlier web version must never replace them. */
export async function removeWebCaches(): Promise<void> {
  try {
    const registrations = await navigator.serviceWorker.getRegistrations();
    await Promise.all(registrations.map((registration) => registration.unregister()));
  } catch {
    // Without service workers there is nothing to remove.
  }
  try {
    const names = (await caches.keys()).filter((name) => !KEPT_CACHES.includes(name));
    await Promise.all(names.map((name) => caches.delete(name)));
  } catch {
    // Without caches there is nothing to delete.
  }
}
