import Dexie from 'dexie';
import { createRoot } from 'react-dom/client';
import { BrowserRouter, useRoutes } from 'react-router';
import { create } from 'zustand';

/** The libraries under the app, and nothing of the app itself. */
const database = new Dexie('bare');
const useCount = create(() => ({ count: 0 }));

function Page() {
  return useRoutes([{ path: '*', element: <Counter /> }]);
}

function Counter() {
  const count = useCount((state) => state.count);
  return (
    <button type="button" onClick={() => useCount.setState({ count: count + 1 })}>
      {database.name} {count}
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
