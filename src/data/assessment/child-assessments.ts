import { nextStamp } from '../../base/stamps.ts';
import { withLatestWave } from '../../rules/assessment/big/latest-wave.ts';
import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import { reopenTriggers } from '../../rules/assessment/notes/triggers.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../rules/assessment/placement/latest-results.ts';
import { hasNewestResult } from '../../rules/assessment/placement/newest-result.ts';
import {
  finishedAt,
  isRemovedResult,
  putBackResult,
  removeResult,
  seatedAsBefore,
  withSeatOf,
} from '../../rules/assessment/placement/removed-results.ts';
import {
  asBeforeRemoved,
  deriveStudentAfterRun,
} from '../../rules/assessment/placement/student-after-run.ts';
import { isToCatchUp } from '../../rules/assessment/queue/absent-catch-up.ts';
import { isForItsSounds } from '../../rules/assessment/queue/waits-for-approval.ts';
import { setTrackGroup } from '../../rules/club/classes/team-members.ts';
import { moveUpAdvice } from '../../rules/club/move-up/move-up-advice.ts';
import { settledInNewLevel, withWatchFlag } from '../../rules/club/move-up/promotions.ts';
import { bandOf } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { getStore, type Store } from '../../store/store.ts';
import { markAssessed } from '../club/mark-assessed.ts';
import { updateDerivedFields, updateStudent } from '../club/students.ts';
import { followNewLevel } from '../club/teams.ts';
import { assessmentsOfChild } from './assessments-of-child.ts';
import { clearAbsentCatchUpFlags } from './queue-data.ts';
import { decidingTime } from './reading-time.ts';

/** A child with its placements and big assessments. */
export interface AssessedChild {
  child: Student;
  assessments: Assessment[];
}

/** Null when the child is not on this device. */
export async function loadAssessedChild(studentId: string): Promise<AssessedChild | null> {
  const child = await getStore().students.get(studentId);
  return child ? { child, assessments: await assessmentsOfChild(child) } : null;
}

/** The child as a finished assessment leaves it. */
export function childAfter(record: Assessment, { child, assessments }: AssessedChild) {
  const listed = withLatestWave(child, assessments);
  const known = asBeforeRemoved(listed, assessments);
  if (!hasNewestResult(known, assessments)) return { student: known, changed: known !== child };
  const { student } = deriveStudentAfterRun(known, assessments, record, finishedAt(record));
  return { student, changed: student !== child };
}

/**
 * Stores an assessment, and one with a result together with what the child takes over from it: a device that
 * is switched off in between would go on with the old level.
 */
export async function storeAssessment(
  record: Assessment,
  store: Store = getStore(),
): Promise<Assessment> {
  if (!record.computed_result) return store.assessments.put(record);
  const { assessment_id, student_id } = record;
  return store.inTurn(async () => {
    const known = await assessmentsOfChild(record, store);
    const held = known.find(other => other.assessment_id === assessment_id);
    const assessments = [...known.filter(other => other !== held), record];
    const child = await store.students.get(student_id);
    const isRemoved = isRemovedResult(record);
    const isPutBack = held && isRemovedResult(held) && !isRemoved;
    const seated = child && isPutBack ? seatedAsBefore(child, held) : child;
    const put = seated && childAfter(record, { child: seated, assessments }).student;
    const isNew = put && put !== child;
    const [stored] = await store.write([
      { table: 'assessments', put: child && isRemoved ? withSeatOf(child, record) : record },
      ...(isNew ? [{ table: 'students' as const, put, keepStamp: true, derived: true }] : []),
    ]);
    return stored;
  });
}

/** Whether the child has taken this result over, which spares the reading of all others. */
function hasResult(child: Student, { computed_result, completed_at }: Assessment): boolean {
  const { current_group, current_level, last_assessed_at } = child;
  const isNewest = completed_at !== null && last_assessed_at === completed_at;
  return isNewest && !!current_group && current_level === computed_result?.assigned_level;
}

/** Brings the child up to date with a finished assessment that is stored. */
export async function giveResult(record: Assessment, store: Store = getStore()): Promise<Student> {
  const known = await store.students.get(record.student_id);
  const assessments =
    known && !hasResult(known, record) && (await assessmentsOfChild(record, store));
  const updated = await updateDerivedFields(
    record.student_id,
    child => (assessments ? childAfter(record, { child, assessments }).student : child),
    store,
  );
  if (updated) {
    await markAssessed(record.cohort_id, [record].filter(isRealAssessment), store);
    if (isToCatchUp(updated)) await noteCaughtUp(updated, store);
    if (record.computed_result && updated.current_group && updated.team_id === undefined) {
      await followNewLevel(record.cohort_id, store);
    }
    return updated;
  }
  // The child was deleted during the run: nothing of the run may stay.
  await store.assessments.delete(record.assessment_id);
  throw new ChildGoneError();
}

/** The result is stored, and must not look lost because a session can't be read. */
async function noteCaughtUp({ cohort_id, student_id }: Student, store: Store): Promise<void> {
  try {
    await clearAbsentCatchUpFlags(cohort_id, store, child => child.student_id === student_id);
  } catch (error) {
    console.error('Could not note who has caught up', error);
  }
}

const CORRECTIONS = { REMOVE: removeResult, PUT_BACK: putBackResult };
export type ResultCorrection = keyof typeof CORRECTIONS;

/**
 * Takes a result out of the child's record, where another child was read to, or puts it back. The child goes
 * on with what its other results say.
 */
export async function correctResult(
  { assessment_id, student_id, cohort_id }: Assessment,
  correction: ResultCorrection,
  store: Store = getStore(),
): Promise<{ record: Assessment; child: Student }> {
  const stored = await store.assessments.get(assessment_id);
  // Another window may have done it already.
  let corrected = stored && CORRECTIONS[correction](stored, store.nowIso());
  if (corrected && correction === 'REMOVE') {
    corrected = await withdrawMoveUp(corrected, store);
    // First: while the result still counts, it settles the notes again.
    await reopenNotes(corrected, store);
  }
  const record = corrected ? await storeAssessment(corrected, store) : stored;
  if (corrected) await followNewLevel(cohort_id, store);
  // With its only result the child has lost its class, too.
  if (corrected && correction === 'PUT_BACK') {
    await giveResult(corrected, store);
    await sendAgain(stored!, store);
  }
  const child = await store.students.get(student_id);
  if (!record || !child) throw new ChildGoneError();
  return { record, child };
}

/** A child whom this very result has sent to the lead teacher leaves the list of moves to decide. */
async function withdrawMoveUp(record: Assessment, store: Store): Promise<Assessment> {
  const assessments = await assessmentsOfChild(record, store);
  let isWithdrawn = false;
  const left = await updateStudent(
    record.student_id,
    child => {
      const { state, assessment_id } = moveUpAdvice(child, assessments);
      const isReason = state === 'READY_TO_MOVE_UP' && assessment_id === record.assessment_id;
      const isSent = child.active_flags.includes('FLAG_PROMOTION_WATCH') && !isForItsSounds(child);
      const sentAt = child.last_edits?.watch?.updated_at;
      // For an earlier result, or by an adult: that still holds.
      const wasSent = sentAt !== undefined && sentAt < finishedAt(record);
      isWithdrawn = isReason && isSent && !wasSent;
      return isWithdrawn ? withWatchFlag(child, false) : child;
    },
    store,
  );
  return isWithdrawn && left ? { ...record, unsent_at: left.updated_at } : record;
}

/** Unless an adult has decided on the child's way up since. */
async function sendAgain({ student_id, unsent_at }: Assessment, store: Store): Promise<void> {
  if (!unsent_at) return;
  await updateStudent(
    student_id,
    child =>
      child.last_edits?.watch?.updated_at === unsent_at ? withWatchFlag(child, true) : child,
    store,
  );
}

function reopenNotes({ cohort_id, assessment_id }: Assessment, store: Store): Promise<unknown> {
  return store.inTurn(async () =>
    store.liveObservations.putMany(await reopenedNotes(cohort_id, assessment_id, store)),
  );
}

/** The notes that this result had settled, asking for a check again. */
export async function reopenedNotes(
  cohort_id: string,
  resultId: string,
  store: Store,
): Promise<LiveObservation[]> {
  return reopenTriggers(await store.liveObservations.query({ cohort_id }), [resultId]);
}

/**
 * Moves the child to the level that a lead teacher has set in a stored result. A child who is there already may have
 * another level on a device that set it before: this decision is the later one.
 */
export async function giveGroupOfResult(
  record: Assessment,
  store: Store = getStore(),
): Promise<Student> {
  // After the result, which may come from a device whose clock is ahead.
  const at = nextStamp(await decidingTime(record.cohort_id, store), finishedAt(record));
  const level = record.computed_result && bandOf(record.computed_result);
  const child = await updateStudent(
    record.student_id,
    stored => {
      const student = level ? setTrackGroup(stored, level, at) : stored;
      // Until its first class, a child whose group dates from a result follows the results.
      const group_assigned_at = stored.team_id === undefined ? at : student.group_assigned_at;
      const isKept = group_assigned_at !== at && record.computed_result?.teacher_override_group;
      const kept = isKept && { level_kept_after: finishedAt(record) };
      return settledInNewLevel({ ...student, group_assigned_at, ...kept }, stored);
    },
    store,
    { decided: 'current_group' },
  );
  if (!child) throw new ChildGoneError();
  await followNewLevel(child.cohort_id, store);
  return child;
}

/** Stores a typed sheet and brings the child up to date with it. */
export async function savePaperRecord(record: Assessment): Promise<void> {
  const store = getStore();
  const { device_id } = await store.getDevice();
  await giveResult(await storeAssessment({ ...record, device_id }));
}
