import { STORE_NAMES, type StoreName } from './database.ts';
import type { Vault } from './vault.ts';

/** Every row of the database exactly as stored, records still encrypted. */
export type DeviceDump = Partial<Record<StoreName, readonly unknown[]>>;

const DATA_CACHES = 'qv-data-';

/** Erases all data of this device. The store is locked and not set up afterwards. */
export async function wipeDevice(vault: Vault): Promise<void> {
  await vault.replaceDatabase(async () => undefined);
  await deleteDataCaches(vault.caches);
}

export function dumpAllTables(vault: Vault): Promise<DeviceDump> {
  return vault.read(STORE_NAMES, async tx => {
    const tables = STORE_NAMES.map(async name => [name, await tx.objectStore(name).getAll()]);
    return Object.fromEntries(await Promise.all(tables));
  });
}

/**
 * Puts the data of a dump in the place of this device's; its PINs open the device afterwards. A dump
 * that cannot be stored leaves the device as it was.
 */
export async function restoreAllTables(vault: Vault, dump: DeviceDump): Promise<void> {
  const before = await dumpAllTables(vault);
  await vault.replaceDatabase(async () => {
    try {
      await fillTables(vault, dump);
    } catch (error) {
      await fillTables(vault, before);
      throw error;
    }
  });
  await deleteDataCaches(vault.caches);
}

function fillTables(vault: Vault, dump: DeviceDump): Promise<void> {
  return vault.change(STORE_NAMES, async tx => {
    for (const name of STORE_NAMES) {
      const rows = dump[name] ?? [];
      await Promise.all(rows.map(row => tx.objectStore(name).put(row as never)));
    }
  });
}

async function deleteDataCaches(caches: CacheStorage | null): Promise<void> {
  for (const name of (await caches?.keys()) ?? []) {
    if (name.startsWith(DATA_CACHES)) await caches?.delete(name);
  }
}
