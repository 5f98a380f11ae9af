export type RunInTurn = <T>(task: () => Promise<T>) => Promise<T>;

/** Runs tasks one after another, so that saves of the same record never cross. A failed task holds nobody up. */
export function serialQueue(): RunInTurn {
  let last: Promise<unknown> = Promise.resolve();
  return task => {
    const run = last.then(task, task);
    last = run.catch(() => undefined);
    return run;
  };
}
