import Dexie from 'dexie';
import { createRoot } from 'react-dom/client';
import { BrowserRouter, useRoutes } from 'react-router';
import { create } from 'zustand';

/** The libraries under the app, and nothing of the app itself. */
const database = new Dexie('bare');
database.version(1).stores({ counts: 'id' });
const useCount = create<{ count: number | null }>(() => ({ count: null }));

// As in the app, the first page waits for what the device holds.
void database
  .table('counts')
  .count()
  .then((count) => useCount.setState({ count }));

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
