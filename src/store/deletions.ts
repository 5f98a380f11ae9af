/*
 * Deletes a child or a class session and leaves a tombstone that waits for export like a changed
 * record. For a child, its records are searched first, then the changes to sessions and club are
 * prepared, and one transaction checks that no new record has come in before it stores everything
 * with a log entry. If one has, the pass is dropped and deleteStudent starts over with fresh
 * reads. A session takes a single pass, to which the caller may add changes.
 */
import { rememberLearnerCode } from '../rules/club/children/learner-codes.ts';
import { scrubStudentFromClassSession } from '../rules/club/children/scrub-student.ts';
import { raiseHomeRefMax } from '../rules/home/home-refs.ts';
import { isCheckedIn } from '../rules/model/check-in.ts';
import type { Seat, StaffRole } from '../rules/model/club-constants.ts';
import type { Student } from '../rules/model/student.ts';
import {
  CHILD_TABLES,
  type ChildTable,
  hasNewRecords,
  searchChildTables,
} from './child-records.ts';
import { StoreValidationError } from './errors.ts';
import { changeMetaList } from './meta-lists.ts';
import { getRecord, queryRecords } from './reads.ts';
import {
  type ChildTombstone,
  SESSION_TOMBSTONES,
  type SessionTombstone,
  TOMBSTONES,
} from './tombstones.ts';
import type { Vault } from './vault.ts';
import type { WriteOp } from './write-ops.ts';
import { writeAlongside } from './writes.ts';

/**
 * Holds counts and the club but not the child's id, which goes into the tombstone instead.
 */
export interface DeletionEntry {
  readonly deleted_at: string;
  readonly reason: 'GUARDIAN_WITHDREW_CONSENT';
  readonly cohort_id: string;
  readonly by_seat: Seat | null;
  readonly by_roles: readonly StaffRole[];
  readonly assessments_deleted: number;
  readonly vrnh_forms_deleted: number;
  readonly class_sessions_updated: number;
  readonly quiz_attempts_deleted: number;
  readonly book_loans_deleted: number;
  readonly assess_home_deleted: number;
}

const DELETION_LOG = 'deletion_log';

/** Counted together in `assess_home_deleted`. */
const SKILL_AND_HOME = [
  'diagnostics',
  'nextStepPlans',
  'liveObservations',
  'homeLinks',
  'homeSyncReports',
] as const;

interface DeletedBy {
  readonly by_seat: Seat | null;
  readonly by_roles: readonly StaffRole[];
}

/** Takes a child and every trace of it off this device, and remembers that for the others. */
export function deleteStudent(
  vault: Vault,
  studentId: string,
  by: DeletedBy,
): Promise<DeletionEntry> {
  return vault.inTurn(async () => {
    // Each pass reads anew, since its list of deletions covers just the records it found. If the
    // child itself is gone by then, the error from deleteAllOf ends the loop.
    for (;;) {
      const entry = await deleteAllOf(vault, studentId, by);
      if (entry) return entry;
    }
  });
}

/** Null, and nothing deleted, when another window stored a new record that may be the child's. */
async function deleteAllOf(
  vault: Vault,
  studentId: string,
  by: DeletedBy,
): Promise<DeletionEntry | null> {
  const student = await getRecord(vault, 'students', studentId);
  if (!student) throw new StoreValidationError(`No child with id ${studentId}.`);
  const { cohort_id } = student;
  // A link stored between this search and the reading of links in keepCodes is missing from the
  // deletions, but hasNewRecords then notices it and the pass is repeated.
  const searched = await searchChildTables(vault, record => record.student_id === studentId);
  // Afterwards, so that they know every home link that is about to go.
  const [sessions, clubChange] = await Promise.all([
    scrubbedSessions(vault, cohort_id, studentId),
    keepCodes(vault, student),
  ]);
  const countIn = (...tables: readonly ChildTable[]) =>
    searched.filter(({ table }) => tables.includes(table)).flatMap(({ deletions }) => deletions)
      .length;

  // Entry and tombstone share one time: the caller gets the entry, and its deleted_at later serves
  // to mark the tombstone as exported.
  const deleted_at = vault.nowIso();
  const entry: DeletionEntry = {
    deleted_at,
    reason: 'GUARDIAN_WITHDREW_CONSENT',
    cohort_id,
    by_seat: by.by_seat,
    by_roles: [...by.by_roles],
    assessments_deleted: countIn('assessments'),
    vrnh_forms_deleted: countIn('vrnhForms'),
    class_sessions_updated: sessions.length,
    quiz_attempts_deleted: countIn('quizAttempts'),
    book_loans_deleted: countIn('bookLoans'),
    assess_home_deleted: countIn(...SKILL_AND_HOME),
  };
  const ops: WriteOp[] = [
    { table: 'students', delete: studentId },
    ...searched.flatMap(({ deletions }) => deletions),
    ...sessions,
    ...clubChange,
  ];
  const written = await writeAlongside(vault, ops, {}, [...CHILD_TABLES, 'meta'], async tx => {
    // The check has to share the transaction with the writes, because IndexedDB then lets no other
    // window write to these tables in between. False means that nothing is stored, not even the
    // deletions in ops.
    if (await hasNewRecords(tx, searched)) return false;
    await changeMetaList<DeletionEntry>(tx, DELETION_LOG, list => [...list, entry]);
    await changeMetaList<ChildTombstone>(tx, TOMBSTONES, list => [
      ...list,
      { cohort_id, student_id: studentId, deleted_at, exported: 0 },
    ]);
    return true;
  });
  return written && entry;
}

async function scrubbedSessions(
  vault: Vault,
  cohort_id: string,
  studentId: string,
): Promise<WriteOp[]> {
  const sessions = await queryRecords(vault, 'classSessions', { cohort_id });
  // A session for which the scrub gives nothing back is not written, so class_sessions_updated
  // counts just those that changed.
  return sessions.flatMap(session => {
    const put = scrubStudentFromClassSession(session, studentId);
    return put ? [{ table: 'classSessions' as const, put }] : [];
  });
}

/**
 * The family keeps the child's reference on paper, and older spreadsheets its learner code, so no other child
 * may ever get either.
 */
async function keepCodes(vault: Vault, { cohort_id, learner_code }: Student): Promise<WriteOp[]> {
  const club = await getRecord(vault, 'cohorts', cohort_id);
  if (!club) return [];
  const links = await queryRecords(vault, 'homeLinks', { cohort_id });
  // Goes over the links of the whole club, the child's among them, and keeps the highest
  // reference: from 12, C17 gives 17 and a later C03 leaves it there.
  const put = links.reduce(
    (raised, { ref }) => raiseHomeRefMax(raised, ref) ?? raised,
    rememberLearnerCode(club, learner_code),
  );
  // Compares identity, not content: the club stays unwritten when no step has made a new object.
  return put === club ? [] : [{ table: 'cohorts', put }];
}

/** `changesWith` gives what changes because of it, and is stored in the same transaction. */
export function deleteClassSession(
  vault: Vault,
  sessionId: string,
  changesWith: () => Promise<readonly WriteOp[]> = async () => [],
): Promise<Pick<SessionTombstone, 'class_session_id' | 'deleted_at'>> {
  return vault.inTurn(async () => {
    const session = await getRecord(vault, 'classSessions', sessionId);
    if (!session) throw new StoreValidationError(`No session with id ${sessionId}.`);
    const deletion = { class_session_id: sessionId, deleted_at: vault.nowIso() };
    const tombstone: SessionTombstone = {
      ...deletion,
      ...(!isCheckedIn(session) && { was_unmarked: true }),
      cohort_id: session.cohort_id,
      exported: 0,
    };
    // changesWith is awaited before the transaction opens, as IndexedDB would close one that waits
    // for other work. If it throws, the session stays.
    const ops: WriteOp[] = [
      { table: 'classSessions', delete: sessionId },
      ...(await changesWith()),
    ];
    await writeAlongside(vault, ops, {}, [], async tx => {
      // A session may come back and be deleted again, so its older tombstone gives way to the new
      // one instead of standing beside it.
      await changeMetaList<SessionTombstone>(tx, SESSION_TOMBSTONES, list => [
        ...list.filter(({ class_session_id }) => class_session_id !== sessionId),
        tombstone,
      ]);
      return true;
    });
    return deletion;
  });
}
