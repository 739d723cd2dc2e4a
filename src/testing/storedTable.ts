import type { Page } from 'playwright-core';

/** All records of a table in the page's local database. */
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
      // `close` waits for the read. While a connection is open, the app cannot delete its database.
      opening.result.close();
    };
  });
}
