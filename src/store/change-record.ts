import type { Store } from './store.ts';
import type { Records, TableName, Unstamped } from './tables.ts';
import type { PutOp, WriteOptions } from './write-ops.ts';

/**
 * Applies one change to a record as it is stored now, not as a screen loaded it: planner, check-in,
 * projector and phone merge change the same records from several windows. Gives the stored result;
 * a record that is gone stays gone, and the result is null. A change that gives back the very same
 * record writes nothing.
 */
export function changeRecord<T extends TableName>(
  store: Store,
  table: T,
  id: string,
  change: (stored: Records[T]) => Unstamped<Records[T]>,
  options?: WriteOptions,
): Promise<Records[T] | null> {
  return store.inTurn(async () => {
    const stored = await store.getRecord(table, id);
    if (!stored) return null;
    const put = change(stored);
    if (Object.is(put, stored)) return stored;
    const [written] = await store.write([{ table, put } as unknown as PutOp], options);
    return written as Records[T];
  });
}
