import Dexie from 'dexie';
import { createRoot } from 'react-dom/client';
import { BrowserRouter, useRoutes } from 'react-router';
import { create } from 'zustand';

/**
 * A page with the app's libraries, but without its code. The benchmarks compare the app with it.
 * `?database=` names a database of this origin that the page reads.
 */
const name = new URLSearchParams(location.search).get('database');
const database = new Dexie(name ?? 'bare');
if (!name) database.version(1).stores({ counts: 'id' });
const useCount = create<{ count: number | null }>(() => ({ count: null }));

// As in the app, nothing is shown until the database has been read.
void database
  .open()
  .then(() => Promise.all(database.tables.map((table) => table.toArray())))
  .then((tables) => useCount.setState({ count: tables.length }));

function Page() {
  return useRoutes([{ path: '*', element: <Counter /> }]);
}

function Counter() {
  const count = useCount((state) => state.count);
  if (count === null) return null;
  return (
    <button type="button" onClick={() => useCount.setState({ count: count + 1 })}>
      {count}
    </button>
  );
}

const root = document.getElementById('root');
if (root) {
  createRoot(root).render(
    <BrowserRouter>
      <Page />
    </BrowserRouter>,
  );
}
