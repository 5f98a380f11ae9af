import { type RunInTurn, serialQueue } from '../base/serial-queue.ts';

const queues = new Map<string, RunInTurn>();

/**
 * Runs a task while no other window of the application runs one under the same name. Not to be
 * nested: the inner task would wait for the outer one for ever.
 */
export function withNamedLock<T>(name: string, task: () => Promise<T>): Promise<T> {
  const locks = globalThis.navigator?.locks as LockManager | undefined;
  if (locks) return locks.request(name, task) as Promise<T>;
  // Without the platform's locks at least the tasks of this window wait for each other.
  let queue = queues.get(name);
  if (!queue) {
    queue = serialQueue();
    queues.set(name, queue);
  }
  return queue(task);
}
