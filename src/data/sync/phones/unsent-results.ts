import {
  type BackupFolderStatus,
  changesAfterBackup,
} from '../../../rules/sync/backup/folder-status.ts';
import { getStore, type Store } from '../../../store/store.ts';
import { backupFolderStatus } from '../backup/backup-folder.ts';

const RESULTS = [
  'assessments',
  'classSessions',
  'quizAttempts',
  'diagnostics',
  'liveObservations',
] as const;

/** The ids of the results that no other device has, by table. */
async function resultsOnlyHere(store: Store) {
  const waiting = await store.listUnexported({ isOnlyHere: true });
  return RESULTS.map(name => ({
    name,
    ids: waiting.filter(({ table }) => table === name).map(({ id }) => id),
  }));
}

async function recordsOnlyHere(store: Store) {
  const results = await resultsOnlyHere(store);
  const found = results.flatMap(({ name, ids }) =>
    ids.map(async id => ({ name, record: await store[name].get(id) })),
  );
  return Promise.all(found);
}

/** The club weeks of the results that no other device has. */
export async function weeksOnlyHere(store: Store = getStore()): Promise<number[]> {
  const results = await recordsOnlyHere(store);
  return [...new Set(results.flatMap(({ record }) => record?.week_number ?? []))];
}

/** Of each result that a Sync takes to the laptop for the first time, its table. A check under way stays here. */
export async function tablesToSend(store: Store = getStore()) {
  const results = await recordsOnlyHere(store);
  return results.flatMap(({ name, record }) => {
    const isOpen = record && 'status' in record && record.status === 'IN_PROGRESS';
    return record && !isOpen ? [name] : [];
  });
}

/** What a Sync takes to the laptop, but for the checks that are still under way. */
export async function resultsToSend(store: Store = getStore()): Promise<string[]> {
  return (await resultsOnlyHere(store)).flatMap(({ ids }) => ids);
}

export interface Unsent {
  /** What no other device or backup file has in full. */
  unexported: number;
  /** Of these, what no other device has any of. */
  onlyHere: number;
  /** How many changes came after the last backup into the folder; null where that isn't known. */
  notInFolder: number | null;
  /** What would be lost with this device. */
  atRisk: number;
}

/** What neither another device nor the last backup into the folder has, and how old the oldest of it is. */
export async function recordsAtRisk(folder: BackupFolderStatus | null, store: Store = getStore()) {
  const of = { since: folder?.last_ok_at, isOnlyHere: true };
  const isSaved = changesAfterBackup(folder, await store.changeCount()) === 0;
  return {
    count: isSaved ? 0 : await store.unexportedCount(of),
    oldest: () => store.oldestUnexportedAt(of),
  };
}

export async function loadUnsent(): Promise<Unsent> {
  const store = getStore();
  const [unexported, onlyHere, folder, changes] = await Promise.all([
    store.unexportedCount(),
    store.unexportedCount({ isOnlyHere: true }),
    backupFolderStatus().catch(() => null),
    store.changeCount(),
  ]);
  const after = changesAfterBackup(folder, changes);
  // While the folder can't be reached, nobody can say that it has everything.
  const notInFolder = after === 0 && folder?.error ? null : after;
  const { count: atRisk } = await recordsAtRisk(folder, store);
  return { unexported, onlyHere, notInFolder, atRisk };
}
