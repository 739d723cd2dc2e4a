/** Starts a task when the ones before it have ended, also when they failed. */
export type Queue = <Result>(task: () => Promise<Result>) => Promise<Result>;

/** For writes of screens that depend on what the previous write has stored. */
export const inOrder = createQueue();

export function createQueue(): Queue {
  let last: Promise<unknown> = Promise.resolve();
  return (task) => {
    const result = last.then(task, task);
    last = result;
    return result;
  };
}
