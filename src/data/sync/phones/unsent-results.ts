import { changesAfterBackup } from '../../../rules/sync/backup/folder-status.ts';
import { getStore, type Store } from '../../../store/store.ts';
import { backupFolderStatus } from '../backup/backup-folder.ts';

const RESULTS = [
  'assessments',
  'classSessions',
  'quizAttempts',
  'diagnostics',
  'liveObservations',
] as const;

/** The club weeks of the results that no other device has. */
export async function weeksOnlyHere(store: Store = getStore()): Promise<number[]> {
  const waiting = await store.listUnexported({ isOnlyHere: true });
  const records = await Promise.all(
    RESULTS.flatMap(name =>
      waiting.filter(({ table }) => table === name).map(({ id }) => store[name].get(id)),
    ),
  );
  return [...new Set(records.flatMap(record => record?.week_number ?? []))];
}

export interface Unsent {
  /** What no other device or backup file has in full. */
  unexported: number;
  /** Of these, what no other device has any of. */
  onlyHere: number;
  /** How many changes came after the last backup into the folder; null where that isn't known. */
  notInFolder: number | null;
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
  return { unexported, onlyHere, notInFolder: after === 0 && folder?.error ? null : after };
}
