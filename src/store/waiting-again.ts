/*
 * Resets export marks so that records and deletions are listed for export again after their file
 * or transfer was lost. The entries come either from a snapshot taken beforehand or from a list of
 * assessments. Both ways use one helper, which finds each entry in its table or in a deletion list
 * and changes the mark within the caller's transaction.
 */
import type { Assessment } from '../rules/assessment/placement/assessment-record.ts';
import { type ExportMark, HANDED_OVER, type WriteTransaction } from './database.ts';
import { listUnexported, type UnexportedEntry } from './export-marks.ts';
import { changeMetaList } from './meta-lists.ts';
import { RECORD_TABLE_NAMES } from './tables.ts';
import {
  type ChildTombstone,
  SESSION_TOMBSTONES,
  type SessionTombstone,
  TOMBSTONES,
} from './tombstones.ts';
import type { Vault } from './vault.ts';

/**
 * Gives a function that lets wait again what waits now, for a file that turns out not to have been saved.
 * What has changed meanwhile goes on waiting anyway.
 */
export async function rememberWaiting(vault: Vault): Promise<() => Promise<void>> {
  // Only entries are remembered, not rows. The returned function reads each row afresh, so edits
  // made in between survive.
  const waiting = await listUnexported(vault);
  const onlyHere = await listUnexported(vault, { isOnlyHere: true, withSaved: true });
  return () =>
    vault.change([...RECORD_TABLE_NAMES, 'meta'], async tx => {
      for (const entry of waiting) await waitAgain(tx, entry, HANDED_OVER);
      // An entry in both lists ends at 0, because `marked` never replaces a 0.
      for (const entry of onlyHere) await waitAgain(tx, entry, 0);
    });
}

/** For results that were sent and never merged. */
export function assessmentsWaitAgain(vault: Vault, lost: readonly Assessment[]): Promise<void> {
  return vault.change(['assessments'], async tx => {
    for (const { assessment_id: id } of lost) await waitAgain(tx, { table: 'assessments', id }, 0);
  });
}

async function waitAgain(
  tx: WriteTransaction,
  { table, id }: UnexportedEntry,
  exported: ExportMark,
): Promise<void> {
  if (table === 'tombstones') {
    await changeMetaList<ChildTombstone>(tx, TOMBSTONES, list =>
      list.map(child => (child.student_id === id ? marked(child, exported) : child)),
    );
  } else if (table === 'sessionTombstones') {
    await changeMetaList<SessionTombstone>(tx, SESSION_TOMBSTONES, list =>
      list.map(session => (session.class_session_id === id ? marked(session, exported) : session)),
    );
  } else {
    const row = await tx.objectStore(table).get(id);
    // A row that has been deleted since is left deleted.
    if (row) await tx.objectStore(table).put(marked(row, exported));
  }
}

function marked<T extends { readonly exported: ExportMark }>(change: T, exported: ExportMark): T {
  // A mark of 0 stays, even when `HANDED_OVER` is asked for; any other mark takes the new value.
  return change.exported === 0 ? change : { ...change, exported };
}
