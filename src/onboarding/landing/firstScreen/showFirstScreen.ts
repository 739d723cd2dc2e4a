/**
 * Runs in the page before the app's code has arrived: shows a new visitor the landing page's
 * prerendered first screen until the app has something to tap.
 */
import { storedKeys } from '#/data/device/deviceStorage.ts';
import styles from './firstScreen.css?inline';

declare const FIRST_SCREEN: string;

const root = document.getElementById('root');
if (root && isFirstVisit()) showFirstScreen(root);

/** Whoever comes again has the app's code already, and may have a setup, an invite or a login. */
function isFirstVisit(): boolean {
  const { pathname, search, hash } = location;
  // Any other query may be an invite or a sign-in.
  const isPlain = [...new URLSearchParams(search).keys()].every((key) => key.startsWith('utm_'));
  if (globalThis.PultinoSplash || pathname !== '/' || hash !== '' || !isPlain) return false;
  return !document.cookie.includes('pultino_') && storedKeys().length === 0;
}

function showFirstScreen(root: HTMLElement): void {
  const screen = document.createElement('div');
  screen.innerHTML = `<style>${styles}</style>${FIRST_SCREEN}`;
  root.before(screen);

  let tapped: HTMLButtonElement | null = null;
  for (const button of screen.querySelectorAll('button')) {
    button.addEventListener('click', () => {
      tapped?.removeAttribute('aria-busy');
      tapped = button;
      button.ariaBusy = 'true';
    });
  }

  const observer = new MutationObserver(() => {
    const buttons = [...root.querySelectorAll('button')];
    if (buttons.length === 0) return;
    observer.disconnect();
    screen.remove();
    document.documentElement.dataset.prerendered = '';
    // A tap that came too early counts now.
    const twin = buttons.find((button) => button.textContent === tapped?.textContent);
    if (twin) setTimeout(() => twin.click());
  });
  observer.observe(root, { childList: true, subtree: true });
}
