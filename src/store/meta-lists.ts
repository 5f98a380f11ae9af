import type { WriteTransaction } from './database.ts';

/** Changes a list of the meta table inside the transaction, so that no other window's entry is lost. */
export async function changeMetaList<T>(
  tx: WriteTransaction,
  key: string,
  change: (list: readonly T[]) => readonly T[],
): Promise<void> {
  const meta = tx.objectStore('meta');
  const before = ((await meta.get(key))?.value as readonly T[] | undefined) ?? [];
  const after = change(before);
  if (after === before) return;
  if (after.length > 0) await meta.put({ key, value: after });
  else await meta.delete(key);
}
