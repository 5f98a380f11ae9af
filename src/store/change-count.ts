import type { WriteTransaction } from './database.ts';
import type { Vault } from './vault.ts';

const CHANGES = 'changes';

/**
 * How many changes this device has ever stored, its own and those of a merge. The stamps can't tell what
 * came after a backup: a merged record keeps the one it got on the other device, hours earlier.
 */
export async function changeCount(vault: Vault): Promise<number> {
  return ((await vault.meta(CHANGES)) as number | undefined) ?? 0;
}

/** Within the transaction that stores them, which includes the meta table. */
export async function countChanges(tx: WriteTransaction, added: number): Promise<void> {
  const meta = tx.objectStore('meta');
  const before = (await meta.get(CHANGES))?.value as number | undefined;
  await meta.put({ key: CHANGES, value: (before ?? 0) + added });
}
