/** Returns false to pass the back press on to the next handler. */
export type BackHandler = () => unknown;

interface BackHandlerEntry {
  id: number;
  priority: number;
  handler: BackHandler;
}

/** Highest priority first, among equals the newest. */
let backHandlerStack: BackHandlerEntry[] = [];
let nextId = 1;
let onChange = () => {};

/** Returns the function that removes the handler. */
export function registerBackHandler(handler: BackHandler, priority = 0): () => void {
  const entry = { id: nextId++, priority, handler };
  backHandlerStack.push(entry);
  backHandlerStack.sort((a, b) => b.priority - a.priority || b.id - a.id);
  onChange();
  return () => {
    backHandlerStack = backHandlerStack.filter((other) => other !== entry);
    onChange();
  };
}

export function hasBackHandlers(): boolean {
  return backHandlerStack.length > 0;
}

/** Calls the watcher whenever a handler is added or removed. */
export function watchBackHandlers(watcher: () => void): void {
  onChange = watcher;
}

/** Returns whether one of the handlers has handled the back press. */
export function runBackHandlers(): boolean {
  // A copy, because a handler may register another one, which sorts the list again.
  for (const { handler } of [...backHandlerStack]) {
    try {
      if (handler() !== false) return true;
    } catch (error) {
      console.error('[BackNavigation] Error in back handler:', error);
    }
  }
  return false;
}
