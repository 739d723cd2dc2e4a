/**
 * Small texts stored by key on this device. Nothing here throws, even where storage is blocked. New
 * keys have the form `pultino:some_name`; older keys stay, since devices have data under them.
 */
interface KeyValueStore {
  /** Null when nothing is stored or nothing can be read. */
  readStored(key: string): string | null;
  /** Returns false if the text could not be stored. */
  writeStored(key: string, text: string): boolean;
  removeStored(key: string): void;
  /** Null also for invalid JSON. The caller must check the type of the value. */
  readStoredJson(key: string): unknown;
  writeStoredJson(key: string, value: unknown): boolean;
  storedKeys(): string[];
  clearStored(): void;
}

/** Lasts until the tab is closed. */
export const sessionStore = createStore(() => sessionStorage);

export const {
  readStored,
  writeStored,
  removeStored,
  readStoredJson,
  writeStoredJson,
  storedKeys,
  clearStored,
} = createStore(() => localStorage);

/** Takes a function, since even reading the global can throw, which `attempt` then catches. */
function createStore(storage: () => Storage): KeyValueStore {
  function attempt<T>(action: (store: Storage) => T, otherwise: T): T {
    try {
      return action(storage());
    } catch {
      return otherwise;
    }
  }

  function writeStored(key: string, text: string): boolean {
    return attempt((store) => {
      store.setItem(key, text);
      return true;
    }, false);
  }

  return {
    readStored: (key) => attempt((store) => store.getItem(key), null),
    writeStored,
    removeStored: (key) => attempt((store) => store.removeItem(key), undefined),
    readStoredJson: (key) => attempt((store) => JSON.parse(store.getItem(key) ?? 'null'), null),
    writeStoredJson: (key, value) => writeStored(key, JSON.stringify(value)),
    storedKeys: () => attempt(keysOf, []),
    clearStored: () => attempt((store) => store.clear(), undefined),
  };
}

function keysOf(store: Storage): string[] {
  return Array.from({ length: store.length }, (_, index) => store.key(index) ?? '');
}
