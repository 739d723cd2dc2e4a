import { clearStored, sessionStore } from '#/data/device/deviceStorage.ts';

const IS_GUEST_SERVER = import.meta.env.DEV && import.meta.env.VITE_GUEST_SERVER === 'true';

/** A button that deletes the app's data in this browser. Only development servers can show it. */
export function DevGuestBar() {
  if (!IS_GUEST_SERVER) return null;
  return (
    <div className="fixed right-3 bottom-3 z-(--z-toast) flex items-center gap-2 rounded-full bg-sheet p-1 pl-3 text-sm shadow-lg">
      <span className="size-2 animate-pulse rounded-full bg-[#10b981]" />
      Gast-Server (Port 5176)
      <button
        type="button"
        className="btn sm"
        title="Setzt alle lokalen Testdaten zurück und startet neu"
        onClick={resetGuest}
      >
        Zurücksetzen
      </button>
    </div>
  );
}

async function resetGuest(): Promise<void> {
  clearStored();
  sessionStore.clearStored();
  const databases = (await indexedDB.databases?.()) ?? [];
  for (const { name } of databases) if (name) indexedDB.deleteDatabase(name);
  location.assign('/');
}
