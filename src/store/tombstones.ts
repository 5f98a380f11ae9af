/*
 * Reads the lists of deleted children and deleted sessions, which the meta table holds as plain
 * values, one list under each key. The functions that take a club id narrow a list to that club,
 * drop the local export mark and sort by id, so the result does not depend on the stored order.
 * They also demand an unlocked vault, which the raw readers do not. The check for a deleted child
 * works on the caller's write transaction instead.
 */
import { compareCodeUnits } from '../base/compare.ts';
import type { SessionTombstone as SessionDeletion } from '../rules/club/sessions/session-deletion.ts';
import type { ExportMark, WriteTransaction } from './database.ts';
import type { Vault } from './vault.ts';

/** A deleted child, remembered so that the deletion reaches the club's other devices. */
export interface ChildTombstone {
  readonly cohort_id: string;
  readonly student_id: string;
  readonly deleted_at: string;
  readonly exported: ExportMark;
}

export interface SessionTombstone extends Readonly<SessionDeletion> {
  readonly cohort_id: string;
  readonly exported: ExportMark;
}

/** Keys of the lists in the meta table. */
export const TOMBSTONES = 'tombstones';
export const SESSION_TOMBSTONES = 'session_tombstones';

export async function readTombstones(vault: Vault): Promise<ChildTombstone[]> {
  return ((await vault.meta(TOMBSTONES)) as ChildTombstone[] | undefined) ?? [];
}

/** Whether one of the records belongs to a child that was deleted from its club. */
export async function namesDeletedChild(
  tx: WriteTransaction,
  records: readonly Pick<ChildTombstone, 'cohort_id' | 'student_id'>[],
): Promise<boolean> {
  // Read through the caller's transaction, because `vault.meta` would open its own, and another
  // window could delete the child between that answer and the write.
  const deleted = (await tx.objectStore('meta').get(TOMBSTONES))?.value as
    | readonly ChildTombstone[]
    | undefined;
  if (!deleted) return false;
  // Both ids must match: a deletion in one club does not block a record with the same `student_id`
  // in another.
  return records.some(({ student_id, cohort_id }) =>
    deleted.some(child => child.student_id === student_id && child.cohort_id === cohort_id),
  );
}

export async function readSessionTombstones(vault: Vault): Promise<SessionTombstone[]> {
  return ((await vault.meta(SESSION_TOMBSTONES)) as SessionTombstone[] | undefined) ?? [];
}

export async function tombstones(
  vault: Vault,
  clubId: string,
): Promise<Pick<ChildTombstone, 'student_id' | 'deleted_at'>[]> {
  // The list is not encrypted, so without this line a locked vault would answer too.
  vault.requireDek();
  return (await readTombstones(vault))
    .filter(({ cohort_id }) => cohort_id === clubId)
    .map(({ student_id, deleted_at }) => ({ student_id, deleted_at }))
    .sort((a, b) => compareCodeUnits(a.student_id, b.student_id));
}

export async function sessionTombstones(vault: Vault, clubId: string): Promise<SessionDeletion[]> {
  vault.requireDek();
  return (await readSessionTombstones(vault))
    .filter(({ cohort_id }) => cohort_id === clubId)
    .map(({ cohort_id: _, exported: __, ...deletion }) => deletion)
    .sort((a, b) => compareCodeUnits(a.class_session_id, b.class_session_id));
}
