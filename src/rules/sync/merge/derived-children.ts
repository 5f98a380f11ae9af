import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { compareAssessments, isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { hasNewestResult, lastAssessedOn } from '../../assessment/placement/newest-result.ts';
import {
  finishedAt,
  isFromRemoved,
  isRemovedResult,
  withRemovedIds,
} from '../../assessment/placement/removed-results.ts';
import {
  asBeforeRemoved,
  deriveStudentFields,
  formReadElsewhere,
  regroupAfterRemoval,
  regroupBeforeClass,
  setGroupFromResult,
  withDerived,
} from '../../assessment/placement/student-after-run.ts';
import {
  absentCatchUpChanges,
  heldSessions,
  isToCatchUp,
} from '../../assessment/queue/absent-catch-up.ts';
import { recomputeAbsenceStreaks } from '../../club/sessions/attendance.ts';
import {
  type AttendanceStatus,
  attendanceByWeek,
  attendanceOfWeek,
  consecutiveAbsences,
  type WeekMarks,
} from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import { withoutEndedLevel } from '../../model/tiers.ts';
import type { StateOfClub } from '../bundle/build-bundles.ts';
import type { EarlierAttendance, SyncBundle } from '../bundle/sync-bundle.ts';
import type { RecordLists } from '../cohort-state.ts';
import { incomingLists } from './merge-lists.ts';
import { compareTimes } from './pick-newer.ts';
import { withCatchUp, withResultOf } from './record-rules.ts';

/**
 * The named children with the level, flags, first group and weeks absent that follow from their
 * results and attendance. Every device works these out alike, so the children keep their stamps.
 */
export function refreshDerivedChildren(
  state: StateOfClub,
  ids: ReadonlySet<string>,
  {
    bundle,
    before,
    isLaptop,
  }: { readonly bundle: SyncBundle; readonly before: RecordLists; readonly isLaptop: boolean },
): Student[] {
  if (ids.size === 0) return [];
  const { students, assessments, class_sessions } = state;
  const counted = assessments.filter(
    record => (isRealAssessment(record) && record.computed_result) || isRemovedResult(record),
  );
  const results = groupedBy(counted, record => record.student_id);
  const children = students
    .filter(child => ids.has(child.student_id))
    .map(child => {
      const own = results.get(child.student_id) ?? [];
      const known = withResults(asBeforeRemoved(child, own), own);
      return withRemovedIds(regroupBeforeClass(known, own), own);
    });
  if (bundle.kind !== 'ROSTER') {
    return replaceChildren(children, recomputeAbsenceStreaks(children, class_sessions));
  }
  const isOutdated = isOutdatedList(bundle, class_sessions);
  const tellsAbsences = !isLaptop && !isOutdated;
  const earlier = tellsAbsences ? earlierMarks(bundle, state) : [];
  const sessions = [...class_sessions, ...earlier];
  const told = tellsAbsences ? (bundle.earlier_attendance ?? []) : [];
  const toRecount = countableHere(children, sessions, before, told);
  const recounted = replaceChildren(children, recomputeAbsenceStreaks(toRecount, sessions));
  const listed = new Map(incomingLists(bundle).students.map(child => [child.student_id, child]));
  const checked = replaceChildren(
    recounted,
    refreshCatchUpFlags({ students: recounted, assessments, class_sessions }),
  );
  return recounted.map((child, i) => {
    const own = results.get(child.student_id) ?? [];
    const newest = resultAt(own, child.last_assessed_at);
    const listedChild = listed.get(child.student_id);
    if (!listedChild) return checked[i]!;
    const order = compareTimes(listedChild.last_assessed_at, child.last_assessed_at);
    // The queue of an older session, which no list brings, may have named the child since: the laptop knows.
    const isOwnNews = order < 0 || (order === 0 && isLaptop);
    if (newest?.source === 'APP' && isOwnNews) return checked[i]!;
    const isPast = compareTimes(child.last_assessed_at, listedChild.last_assessed_at) >= 0;
    return isOutdated && isPast ? child : withNewsOfList(child, listedChild, own, isLaptop);
  });
}

/** The children whose catch-up flag does not follow from the merged queues and results. */
export function refreshCatchUpFlags({
  students,
  assessments,
  class_sessions,
}: Pick<RecordLists, 'students' | 'assessments' | 'class_sessions'>): Student[] {
  const flags = absentCatchUpChanges(students, heldSessions(class_sessions), assessments);
  return students
    .filter(child => flags.has(child.student_id))
    .map(child => ({ ...child, active_flags: flags.get(child.student_id)! }));
}

export function replaceChildren(
  children: readonly Student[],
  changed: readonly Student[],
): Student[] {
  const byId = new Map(changed.map(child => [child.student_id, child]));
  return children.map(child => byId.get(child.student_id) ?? child);
}

/**
 * A children's list brings no results. So its word holds for what this device can't work out: the level,
 * unless it comes from a newer run here, and whether there is an assessment to catch up on. A paper sheet that
 * was typed in here counts by its day and not by the hour of typing.
 */
function withNewsOfList(
  child: Student,
  listed: Student,
  own: readonly Assessment[],
  isLaptop: boolean,
): Student {
  if (isFromRemoved(listed.last_assessed_at, own)) return child;
  const held = resultAt(own, child.last_assessed_at);
  const day = lastAssessedOn(listed);
  // Of two sheets of one day the one that was typed in last counts, as for runs.
  const order =
    compareCodeUnits(day ?? '', held?.assessed_on ?? lastAssessedOn(child) ?? '') ||
    compareTimes(listed.last_assessed_at, child.last_assessed_at);
  // The caller leaves out a run here that is newer than the list.
  const isLater = held?.source === 'APP' || order > 0;
  // Without the newest result this device may still have its level, from a list made after this one.
  const isNews = day && (held ? isLater && !resultAt(own, listed.last_assessed_at) : order >= 0);
  const known = isNews ? withResultOf(listed, child) : child;
  if (compareTimes(listed.last_assessed_at, known.last_assessed_at) !== 0) return known;
  // The newest result may be a big assessment, and the placement before it on the other device. The laptop has more
  // results than a phone, which may not have heard that one was taken out.
  const last_form_used = isLaptop
    ? (known.last_form_used ?? formReadElsewhere(listed, own))
    : (listed.last_form_used ?? known.last_form_used);
  return withCatchUp({ ...known, last_form_used }, isToCatchUp(listed));
}

/**
 * Whether this device has later news than a list: an older one was picked by mistake, or came late. A list has all
 * sessions from a day on, so it is older than any session that follows its last. Times of two devices can't tell.
 */
export function isOutdatedList(bundle: SyncBundle, sessions: readonly ClassSession[]): boolean {
  const listed = incomingLists(bundle).class_sessions;
  // Also the newest list brings none while no session was held.
  if (listed.length === 0) return false;
  const versions = new Map(listed.map(session => [session.class_session_id, session]));
  return sessions.some(session => {
    const version = versions.get(session.class_session_id);
    const isLater = listed.every(({ session_date }) => session_date < session.session_date);
    // Whoever sends it: an old list may come from another phone, or from a laptop that was replaced since.
    if (session.ended_at && (version ? !version.ended_at : isLater)) return true;
    if (session.updated_by_device !== bundle.from_device) return false;
    return version ? compareTimes(session.updated_at, version.updated_at) > 0 : isLater;
  });
}

function resultAt(results: readonly Assessment[], time: string | null): Assessment | undefined {
  return results.find(result => finishedAt(result) === time);
}

/** A device that lacks the result the child's level came from leaves the level alone. */
function withResults(child: Student, results: readonly Assessment[]): Student {
  if (!hasNewestResult(child, results)) return regroupAfterRemoval(child, results);
  const { derived, changed } = deriveStudentFields(child, results);
  const leveled = changed ? withDerived(child, derived) : child;
  const known = withoutEndedLevel(child);
  if (known.current_group) return regroupAfterRemoval(leveled, results);
  // As after a run on this device, the first result gives the group and later ones leave it. The one behind the
  // level counts, too: another device may have taken a removed result's group away without knowing this one.
  const first = results
    .filter(isRealAssessment)
    .filter(result => compareTimes(finishedAt(result), child.last_assessed_at) >= 0)
    .sort(compareAssessments)
    .at(-1);
  const grouped =
    first && setGroupFromResult(withDerived(known, derived), first, finishedAt(first));
  return grouped?.changed ? grouped.student : leveled;
}

/**
 * A children's list brings only a week of sessions, and a long absence must not shrink to that. So a
 * count stays unless it grows, the day the child last came is known, the list tells the weeks before, or this
 * device's sessions accounted for the count it held before.
 */
function countableHere(
  children: readonly Student[],
  sessions: readonly WeekMarks[],
  before: RecordLists,
  earlier: readonly EarlierAttendance[],
): Student[] {
  const told = new Set(earlier.map(child => child.student_id));
  const everMarked = attendanceOfWeek(sessions);
  const streaks = consecutiveAbsences(sessions);
  const streaksBefore = consecutiveAbsences(before.class_sessions);
  const accountedFor = new Set(
    before.students
      .filter(child => child.consecutive_absences === (streaksBefore.get(child.student_id) ?? 0))
      .map(child => child.student_id),
  );
  return children.filter(
    ({ student_id, consecutive_absences }) =>
      (streaks.get(student_id) ?? 0) >= consecutive_absences ||
      everMarked.get(student_id) === 'P' ||
      told.has(student_id) ||
      accountedFor.has(student_id),
  );
}

type Mark = WeekMarks['attendance_records'][number];

/**
 * What a children's list says of weeks whose sessions it doesn't bring, for children without a mark of that week here.
 * A session that the list brings and the merge has left out is a deleted one: what it says of that week counts no more.
 */
export function earlierMarks(
  bundle: SyncBundle,
  { cohort, class_sessions }: Pick<StateOfClub, 'cohort' | 'class_sessions'>,
): WeekMarks[] {
  const weekOf = (day: string) => Math.max(1, weekNumberOf(day, cohort.start_date));
  const here = new Set(class_sessions.map(session => session.class_session_id));
  const deleted = incomingLists(bundle).class_sessions.filter(
    session => !here.has(session.class_session_id),
  );
  const weeksOfDeleted = new Set(deleted.map(session => weekOf(session.session_date)));

  const known = attendanceByWeek(class_sessions);
  const marksOfWeeks = new Map<number, Mark[]>();
  for (const { student_id, came_on, away_on } of bundle.earlier_attendance ?? []) {
    const mark = (day: string, status: AttendanceStatus) => {
      const week = weekOf(day);
      if (weeksOfDeleted.has(week) || known.get(week)?.has(student_id)) return;
      const marks = marksOfWeeks.get(week) ?? [];
      marksOfWeeks.set(week, marks);
      marks.push({ student_id, status });
    };
    if (came_on) mark(came_on, 'P');
    for (const day of away_on) mark(day, 'A');
  }
  return [...marksOfWeeks].map(([week_number, attendance_records]) => ({
    week_number,
    attendance_records,
  }));
}
