import { isDecidedPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import type { ListChanges } from '../../../rules/devices/packs/auto-merge.ts';
import type { CloudUploads } from '../../../rules/sync/backup/cloud-status.ts';
import {
  type BackupFolderStatus,
  changesAfterBackup,
} from '../../../rules/sync/backup/folder-status.ts';
import { databaseExists } from '../../../store/small-database.ts';
import { getStore, type Store } from '../../../store/store.ts';
import type { TableName } from '../../../store/tables.ts';
import { CLOUD_BACKUP_DB } from '../../local-databases.ts';
import { backupFolderStatus } from '../backup/backup-folder.ts';
import { type MarkedChild, onlyMarkedChildren } from './only-marked.ts';

const RESULTS = [
  'assessments',
  'classSessions',
  'quizAttempts',
  'diagnostics',
  'liveObservations',
] as const;
/** Results take the whole book bank along. */
const SENT = [...RESULTS, 'bankBooks', 'bookLoans'] as const;

/** The ids of the records that no other device has, by table. A check under way stays here. */
async function onlyHere<Table extends TableName>(
  tables: readonly Table[],
  store: Store,
  withSaved = false,
) {
  const waiting = await store.listUnexported({ isOnlyHere: true, isFinished: true, withSaved });
  return tables.map(name => ({
    name,
    ids: waiting.filter(({ table }) => table === name).map(({ id }) => id),
  }));
}

/** A plan that nobody has decided on says nothing beyond the skill check that it was made from. */
async function decisionsOnlyHere(store: Store): Promise<string[]> {
  const [waiting] = await onlyHere(['nextStepPlans'], store);
  const plans = await Promise.all(waiting!.ids.map(id => store.nextStepPlans.get(id)));
  return plans.flatMap(plan => (plan && isDecidedPlan(plan) ? plan.id : []));
}

/** The club weeks of the results that no other device has; `withSaved` counts those in a file that nobody has copied. */
export async function weeksOnlyHere(withSaved = false, store = getStore()): Promise<number[]> {
  const results = await onlyHere(RESULTS, store, withSaved);
  const found = results.flatMap(({ name, ids }) => ids.map(id => store[name].get(id)));
  const records = await Promise.all(found);
  return [...new Set(records.flatMap(record => record?.week_number ?? []))];
}

async function markedOnlyHere(store: Store): Promise<MarkedChild[]> {
  const [waiting] = await onlyHere(['students'], store);
  return onlyMarkedChildren(waiting!.ids, store);
}

/** Of each record that a Sync takes to the laptop for the first time its table, of each child what was marked. */
export async function tablesToSend(store: Store = getStore()) {
  const [sent, decisions, marked] = await Promise.all([
    onlyHere(SENT, store),
    decisionsOnlyHere(store),
    markedOnlyHere(store),
  ]);
  return [
    ...sent.flatMap(({ name, ids }) => ids.map(() => name)),
    ...decisions.map(() => 'nextStepPlans' as const),
    ...marked.flatMap(({ parts }) => parts),
  ];
}

/** The ids of the results that a Sync takes to the laptop for the first time: its session review waits for them. */
export async function resultsToSend(store: Store = getStore()): Promise<string[]> {
  const [results, decisions, marked] = await Promise.all([
    onlyHere(RESULTS, store),
    decisionsOnlyHere(store),
    markedOnlyHere(store),
  ]);
  return [
    ...results.flatMap(({ ids }) => ids),
    ...decisions,
    ...marked.filter(({ parts }) => parts.includes('watch')).map(({ child }) => child.student_id),
  ];
}

/** The ids of the results that would be lost with this device, a file in its downloads included. */
export async function resultsAtRisk(store: Store = getStore()): Promise<string[]> {
  return (await onlyHere(RESULTS, store, true)).flatMap(({ ids }) => ids);
}

/** What adults changed here and has gone nowhere yet: results take neither children nor classes along. */
export async function listChangesOnlyHere(store: Store = getStore()): Promise<ListChanges> {
  const [waiting, marked] = await Promise.all([
    store.listUnexported({ isOnlyHere: true }),
    markedOnlyHere(store),
  ]);
  const countOf = (name: TableName) => waiting.filter(({ table }) => table === name).length;
  return {
    children: countOf('students') - marked.length,
    classes: countOf('teams'),
    hasSettings: countOf('cohorts') > 0,
  };
}

export interface Unsent {
  /** The assessments and skill checks under way: they stay here until they are finished. */
  open: number;
  /** What else no other device or backup file has in full. */
  unexported: number;
  /** Of these, what no other device has any of. */
  onlyHere: number;
  /** How many changes came after the last backup into the folder; null where that isn't known. */
  notInFolder: number | null;
  /** What would be lost with this device and is in no file. */
  atRisk: number;
  /** How many more are in a saved file that nobody has copied. */
  inUncopiedFile: number;
  /** Whether other devices have an assessment's scores, but not what the child missed in it. */
  hasSentScores: boolean;
  listChanges: ListChanges;
}

/** The state without its token: where that can't be read, no upload works and the warning matters most. */
export async function loadCloudState(): Promise<CloudUploads | null> {
  if (!(await databaseExists(CLOUD_BACKUP_DB))) return null;
  const { getCloudUploads } = await import('../cloud-backup/cloud-backup-store.ts');
  return getCloudUploads();
}

/** What neither another device nor the last backup has, and how old the oldest of it is. */
export async function recordsAtRisk(
  folder: BackupFolderStatus | null,
  cloud: CloudUploads | null,
  store: Store = getStore(),
) {
  const [, lastBackup] = [folder?.last_ok_at ?? '', cloud?.last_ok_at ?? ''].sort();
  const of = { since: lastBackup, isOnlyHere: true, isFinished: true };
  const withSaved = { ...of, withSaved: true };
  const isInFolder = folder && changesAfterBackup(folder, await store.changeCount()) === 0;
  const count = isInFolder ? 0 : await store.unexportedCount(withSaved);
  return {
    count,
    /** How many of these are in a file on this device. */
    saved: count && (await store.unexportedCount({ ...of, isSaved: true })),
    oldest: () => store.oldestUnexportedAt(withSaved),
  };
}

async function hasSentScores(store: Store): Promise<boolean> {
  const [waiting, onlyHere] = await Promise.all([
    store.listUnexported({ isFinished: true }),
    store.listUnexported({ isOnlyHere: true }),
  ]);
  const unsent = new Set(onlyHere.map(({ id }) => id));
  const sent = waiting.filter(({ table, id }) => table === 'assessments' && !unsent.has(id));
  // One after the other: nearly every one has marks, and a phone may have sent a year of them.
  for (const { id } of sent) {
    if ((await store.assessments.get(id))?.has_marks) return true;
  }
  return false;
}

export async function loadUnsent(): Promise<Unsent> {
  const store = getStore();
  const [all, unexported, onlyHere, hasScores, listChanges, folder, cloud, changes] =
    await Promise.all([
      store.unexportedCount(),
      store.unexportedCount({ isFinished: true }),
      store.unexportedCount({ isFinished: true, isOnlyHere: true }),
      hasSentScores(store).catch(() => false),
      listChangesOnlyHere(store),
      backupFolderStatus().catch(() => null),
      loadCloudState().catch(() => null),
      store.changeCount(),
    ]);
  const after = changesAfterBackup(folder, changes);
  // While the folder can't be reached, nobody can say that it has everything.
  const notInFolder = after === 0 && folder?.error ? null : after;
  const { count, saved } = await recordsAtRisk(folder, cloud);
  return {
    open: all - unexported,
    unexported,
    onlyHere,
    notInFolder,
    atRisk: count - saved,
    inUncopiedFile: saved,
    hasSentScores: hasScores,
    listChanges,
  };
}
