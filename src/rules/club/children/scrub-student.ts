/*
 * Removes one child's id from a class session: from the marks, the assessment queue, the huddle
 * summary, the buddy plan and the first week's waves. Each helper returns the very object it was
 * given when the child isn't in it, and a new one otherwise. The main function relies on this, as
 * it compares by reference to learn whether anything changed.
 */
import type {
  AttendanceRecord,
  BuddyPlan,
  ClassSession,
  HuddleSummary,
} from '../../model/class-session.ts';

type OldMark = AttendanceRecord & { classes_away?: { student_ids: readonly string[] } };

/**
 * The session without any trace of a deleted child, or null when it never named the child, so
 * that the caller writes only the sessions that changed.
 */
export function scrubStudentFromClassSession(
  session: ClassSession,
  studentId: string,
): ClassSession | null {
  const isOther = (id: string) => id !== studentId;
  // A missing part passes through `&&` as it is, so it equals itself in the comparison below and
  // doesn't count as a change.
  const summary = session.huddle_summary && scrubSummary(session.huddle_summary, studentId);
  const buddyPlan = session.buddy_plan && scrubBuddyPlan(session.buddy_plan, studentId);
  // `map` always makes a new array, so it runs only when some wave names the child; otherwise the
  // same array has to come back. A wave that loses its last child stays in the list.
  const waves = session.baseline_waves?.some(wave => wave.student_ids.includes(studentId))
    ? session.baseline_waves.map(wave => ({
        ...wave,
        student_ids: wave.student_ids.filter(isOther),
      }))
    : session.baseline_waves;

  const marks = session.attendance_records
    .filter(({ student_id }) => isOther(student_id))
    .map(mark => scrubClassesAway(mark, studentId));

  // A mark of the child itself is absent from `marks`, and one whose `classes_away` was changed is
  // a new object, so this finds both. If `scrubClassesAway` copied untouched marks, any session
  // with marks would look changed.
  const namesChild =
    session.attendance_records.some(mark => !marks.includes(mark)) ||
    session.scheduled_assessment_queue.includes(studentId) ||
    summary !== session.huddle_summary ||
    buddyPlan !== session.buddy_plan ||
    waves !== session.baseline_waves;
  if (!namesChild) return null;

  // Optional parts are added only when present, so the result gains no keys with undefined in
  // them.
  return {
    ...session,
    attendance_records: marks,
    scheduled_assessment_queue: session.scheduled_assessment_queue.filter(isOther),
    ...(summary && { huddle_summary: summary }),
    ...(buddyPlan && { buddy_plan: buddyPlan }),
    ...(waves && { baseline_waves: waves }),
  };
}

/** Marks of earlier versions may list the children of a class that was away. */
function scrubClassesAway(record: OldMark, studentId: string): OldMark {
  const { classes_away: away } = record;
  if (!away?.student_ids.includes(studentId)) return record;
  const student_ids = away.student_ids.filter(id => id !== studentId);
  return { ...record, classes_away: { ...away, student_ids } };
}

function scrubSummary(summary: HuddleSummary, studentId: string): HuddleSummary {
  const isOther = (id: string) => id !== studentId;
  const decisions = summary.promotion_decisions;
  const namesChild =
    summary.promoted_student_ids.includes(studentId) ||
    summary.new_rote_memorizer_ids.includes(studentId) ||
    decisions?.some(decision => decision.student_id === studentId);
  if (!namesChild) return summary;
  return {
    ...summary,
    ...(decisions && {
      promotion_decisions: decisions.filter(decision => decision.student_id !== studentId),
    }),
    promoted_student_ids: summary.promoted_student_ids.filter(isOther),
    new_rote_memorizer_ids: summary.new_rote_memorizer_ids.filter(isOther),
  };
}

/** A group that loses its buddy is led by its first reader; a group left empty is dropped. */
function scrubBuddyPlan(plan: BuddyPlan, studentId: string): BuddyPlan {
  const isOther = (id: string) => id !== studentId;
  const namesChild =
    plan.with_a3.includes(studentId) ||
    plan.groups.some(group => [group.buddy_id, ...group.reader_ids].includes(studentId));
  if (!namesChild) return plan;
  return {
    ...plan,
    groups: plan.groups.flatMap(group => {
      // Buddy and readers form one row, so the first who is left leads: without `gone`, the row
      // `gone`, `obi`, `ike` becomes buddy `obi` with reader `ike`. When a reader goes, the buddy
      // stays in front.
      const [buddy, ...readers] = [group.buddy_id, ...group.reader_ids].filter(isOther);
      return buddy === undefined ? [] : [{ ...group, buddy_id: buddy, reader_ids: readers }];
    }),
    with_a3: plan.with_a3.filter(isOther),
  };
}
