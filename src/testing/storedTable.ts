import type { Page } from 'playwright-core';

/** What a table of the page's local database holds. */
export function storedTable(page: Page, table: string): Promise<unknown[]> {
  return page.evaluate(readTable, table);
}

function readTable(table: string): Promise<unknown[]> {
  return new Promise((done, fail) => {
    const opening = indexedDB.open('merkheft');
    opening.onerror = () => fail(opening.error);
    opening.onsuccess = () => {
      const reading = opening.result.transaction(table).objectStore(table).getAll();
      reading.onsuccess = () => done(reading.result);
      reading.onerror = () => fail(reading.error);
      // Takes effect after the read; an open connection would hold up the app's own deletion.
      opening.result.close();
    };
  });
}
