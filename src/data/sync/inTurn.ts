import { createQueue, type Queue } from '../base/inOrder.ts';

const queues = new Map<string, Queue>();

/** Runs the requests of a table one by one, so that no record arrives after its deletion. */
export function inTurn<Result>(table: string, send: () => Promise<Result>): Promise<Result> {
  const queue = queues.get(table) ?? createQueue();
  queues.set(table, queue);
  return queue(send);
}
