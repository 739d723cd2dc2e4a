let lastWrite: Promise<void> = Promise.resolve();

/** Starts a write when the ones before it are done, so that it can build on what they stored. */
export function inOrder(write: () => Promise<void>): Promise<void> {
  lastWrite = lastWrite.then(write, write);
  return lastWrite;
}
