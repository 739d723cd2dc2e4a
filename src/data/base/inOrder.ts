/** Starts each task only when all earlier ones have ended, even if some of them failed. */
export type Queue = <Result>(task: () => Promise<Result>) => Promise<Result>;

/** The queue for writes that depend on what the previous write has stored. */
export const inOrder = createQueue();

export function createQueue(): Queue {
  let last: Promise<unknown> = Promise.resolve();
  return (task) => {
    const result = last.then(task, task);
    last = result;
    return result;
  };
}
