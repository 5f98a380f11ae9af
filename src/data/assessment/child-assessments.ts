import { nextStamp } from '../../base/stamps.ts';
import { withLatestWave } from '../../rules/assessment/big/latest-wave.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { removeResult } from '../../rules/assessment/placement/assessment-record.ts';
import { finishedAt } from '../../rules/assessment/placement/latest-results.ts';
import { hasNewestResult } from '../../rules/assessment/placement/newest-result.ts';
import { deriveStudentAfterRun } from '../../rules/assessment/placement/student-after-run.ts';
import { isToCatchUp } from '../../rules/assessment/queue/absent-catch-up.ts';
import { setTrackGroup } from '../../rules/club/classes/team-members.ts';
import { settledInNewLevel } from '../../rules/club/move-up/promotions.ts';
import { bandOf } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { getStore, type Store } from '../../store/store.ts';
import { updateDerivedFields, updateStudent } from '../club/students.ts';
import { followNewLevel } from '../club/teams.ts';
import { assessmentsOfChild } from './assessments-of-child.ts';
import { clearAbsentCatchUpFlags } from './queue-data.ts';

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
  const known = withLatestWave(child, assessments);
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
  return store.inTurn(() => storeWithChild(record, store));
}

async function storeWithChild(record: Assessment, store: Store): Promise<Assessment> {
  const known = await assessmentsOfChild(record, store);
  const others = known.filter(({ assessment_id }) => assessment_id !== record.assessment_id);
  const child = await store.students.get(record.student_id);
  const put = child && childAfter(record, { child, assessments: [...others, record] }).student;
  const isNew = put && put !== child;
  const [stored] = await store.write([
    { table: 'assessments', put: record },
    ...(isNew ? [{ table: 'students' as const, put, keepStamp: true, derived: true }] : []),
  ]);
  return stored;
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

/**
 * Takes a result in which another child read out of this child's record, for good. The child goes on with what its
 * other results say.
 */
export async function takeOutResult(
  { assessment_id, cohort_id, student_id }: Assessment,
  store: Store = getStore(),
): Promise<Student> {
  await store.inTurn(async () => {
    const stored = await store.assessments.get(assessment_id);
    // Another window may have done it already.
    const removed = stored && removeResult(stored);
    if (removed) await storeWithChild(removed, store);
  });
  await followNewLevel(cohort_id, store);
  const child = await store.students.get(student_id);
  if (!child) throw new ChildGoneError();
  return child;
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
  const at = nextStamp(store.nowIso(), finishedAt(record));
  const level = record.computed_result && bandOf(record.computed_result);
  const child = await updateStudent(
    record.student_id,
    stored => {
      const student = level ? setTrackGroup(stored, level, at) : stored;
      // Until its first class, a child whose group dates from a result follows the results.
      const group_assigned_at = stored.team_id === undefined ? at : student.group_assigned_at;
      return settledInNewLevel({ ...student, group_assigned_at }, stored);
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
