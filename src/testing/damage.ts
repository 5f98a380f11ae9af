import type { StoreName } from '../store/database.ts';
import type { Store } from '../store/store.ts';

/** Flips one bit in the first encrypted row of a table, as a failing disk would. */
export function damageRow(store: Store, table: StoreName): Promise<void> {
  return store.change([table], async tx => {
    const rows = tx.objectStore(table);
    const [row] = (await rows.getAll(null, 1)) as { enc: string }[];
    const { enc } = row!;
    const flipped = String.fromCharCode(enc.charCodeAt(enc.length - 1) ^ 1);
    await rows.put({ ...row, enc: enc.slice(0, -1) + flipped } as never);
  });
}
