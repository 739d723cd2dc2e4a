/**
 * Runs in the page before the app's code: a browser too old for the app gets a sentence instead of
 * a page that stays white. Use only old syntax here, or such a browser could not run this either.
 */
import { OLDEST_SAFARI } from './oldestSafari.ts';

if (isTooOld()) {
  // The rest of the page ends up in the template, where no script runs.
  document.write(
    `<p style="margin:30vh auto;max-width:32em;padding:0 24px;font:600 18px/1.5 system-ui,sans-serif;text-align:center">Dein Browser ist zu alt für pultino: Aktualisiere ihn, auf iPad und iPhone das ganze Gerät auf Version ${OLDEST_SAFARI} oder neuer.</p><template>`,
  );
}

function isTooOld(): boolean {
  try {
    return 'ab'.search('(?<=a)b') !== 1 || !('toSorted' in Array.prototype);
  } catch {
    return true;
  }
}
