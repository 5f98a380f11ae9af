import { RECORD_TABLE_NAMES } from './tables.ts';
import type { Vault } from './vault.ts';

/** When any record here was last changed, on whichever device. Goes by keys alone, so it costs next to nothing. */
export async function newestStamp(vault: Vault): Promise<string | null> {
  const newest = await vault.read(RECORD_TABLE_NAMES, tx =>
    Promise.all(
      RECORD_TABLE_NAMES.map(table =>
        tx.objectStore(table).index('updated_at').openKeyCursor(null, 'prev'),
      ),
    ),
  );
  const stamps = newest.flatMap(cursor => (cursor ? [cursor.key as string] : []));
  return stamps.sort().at(-1) ?? null;
}
