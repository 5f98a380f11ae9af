import { compareCodeUnits } from '../base/compare.ts';
import { newId } from '../base/ids.ts';
import type { Seat, StaffRole } from '../rules/model/club-constants.ts';
import type { AuditAction } from './audit-actions.ts';
import type { WriteTransaction } from './database.ts';
import { changeMetaList } from './meta-lists.ts';
import { decryptRecord, encryptRecord, type Sealed } from './record-cipher.ts';
import type { Vault } from './vault.ts';

export type AuditDetails = Readonly<Record<string, string | number | boolean | null>>;

/** What an adult did on this device. */
export interface AuditEntry {
  readonly id: string;
  readonly at: string;
  readonly seat: Seat | null;
  readonly roles: readonly StaffRole[];
  readonly action: AuditAction;
  readonly target_id: string | null;
  readonly details: AuditDetails;
}

export type AuditInput = Omit<AuditEntry, 'id' | 'at'> & { readonly at?: string };

export interface AuditRow {
  /** Given by the database: the order in which entries came. */
  readonly seq?: number;
  readonly id: string;
  /** The entry without its id. */
  readonly enc: Sealed;
}

const PENDING = 'audit_pending';

/** Writes one entry. Without a key it waits in plain until the store is open. */
export async function audit(vault: Vault, input: AuditInput): Promise<AuditEntry> {
  const entry: AuditEntry = {
    id: newId(),
    at: input.at ?? vault.nowIso(),
    seat: input.seat,
    roles: [...input.roles],
    action: input.action,
    target_id: input.target_id,
    details: { ...input.details },
  };
  if (vault.isUnlocked()) await appendAudit(vault, [entry]);
  else await keepPending(vault, entry);
  return entry;
}

/** Encrypts entries into the log, after those that were written while the store was locked. */
export async function appendAudit(vault: Vault, entries: readonly AuditEntry[]): Promise<void> {
  const dek = vault.requireDek();
  const { epoch } = vault;
  const pending = await readPendingAudit(vault);
  const rows = await Promise.all([...pending, ...entries].map(entry => sealEntry(dek, entry)));
  await vault.change(
    ['auditLog', 'meta'],
    async tx => {
      const taken = await takePending(tx, new Set(pending.map(({ id }) => id)));
      const log = tx.objectStore('auditLog');
      // Another window may have moved the pending entries into the log since they were read.
      const isNew = (row: AuditRow, i: number) => i >= pending.length || taken.has(row.id);
      await Promise.all(rows.filter(isNew).map(row => log.add(row)));
      await dropOldest(tx, vault.auditLogMax);
    },
    epoch,
  );
}

/** Every entry, the newest first. */
export async function auditLog(vault: Vault): Promise<AuditEntry[]> {
  const dek = vault.requireDek();
  if ((await readPendingAudit(vault)).length > 0) await appendAudit(vault, []);
  const rows = await vault.read(['auditLog'], tx => tx.objectStore('auditLog').getAll());
  return newestFirst(await Promise.all(rows.map(row => openEntry(dek, row))));
}

/** The id decides between entries of the same moment. */
export function newestFirst(entries: readonly AuditEntry[]): AuditEntry[] {
  return [...entries].sort((a, b) => compareCodeUnits(`${b.at}|${b.id}`, `${a.at}|${a.id}`));
}

export async function readPendingAudit(vault: Vault): Promise<AuditEntry[]> {
  return ((await vault.meta(PENDING)) as AuditEntry[] | undefined) ?? [];
}

function keepPending(vault: Vault, entry: AuditEntry): Promise<void> {
  return vault.change(['meta'], tx =>
    changeMetaList<AuditEntry>(tx, PENDING, list => [...list, entry].slice(-vault.auditLogMax)),
  );
}

/** Takes entries out of the pending list; gives the ids of those that were still in it. */
async function takePending(
  tx: WriteTransaction,
  ids: ReadonlySet<string>,
): Promise<ReadonlySet<string>> {
  const taken = new Set<string>();
  await changeMetaList<AuditEntry>(tx, PENDING, list => {
    for (const { id } of list) if (ids.has(id)) taken.add(id);
    return taken.size > 0 ? list.filter(({ id }) => !taken.has(id)) : list;
  });
  return taken;
}

async function dropOldest(tx: WriteTransaction, max: number): Promise<void> {
  const log = tx.objectStore('auditLog');
  const surplus = (await log.count()) - max;
  if (surplus <= 0) return;
  const oldest = await log.getAllKeys(null, surplus);
  await log.delete(IDBKeyRange.upperBound(oldest.at(-1)!));
}

async function sealEntry(dek: CryptoKey, { id, ...rest }: AuditEntry): Promise<AuditRow> {
  return { id, enc: await encryptRecord(dek, { table: 'auditLog', id }, rest) };
}

async function openEntry(dek: CryptoKey, { id, enc }: AuditRow): Promise<AuditEntry> {
  const rest = await decryptRecord(dek, { table: 'auditLog', id }, enc);
  return { id, ...(rest as Omit<AuditEntry, 'id'>) };
}
