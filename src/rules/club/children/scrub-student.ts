import { compareCodeUnits } from '../../../base/compare.ts';
import type {
  AttendanceRecord,
  BuddyPlan,
  ClassSession,
  HuddleSummary,
} from '../../model/class-session.ts';
import { withAwayNote } from '../../model/mark-parts.ts';

/**
 * The session without any trace of a deleted child, or null when it never named the child, so
 * that the caller writes only the sessions that changed.
 */
export function scrubStudentFromClassSession(
  session: ClassSession,
  studentId: string,
): ClassSession | null {
  const isOther = (id: string) => id !== studentId;
  const summary = session.huddle_summary && scrubSummary(session.huddle_summary, studentId);
  const buddyPlan = session.buddy_plan && scrubBuddyPlan(session.buddy_plan, studentId);
  const waves = session.baseline_waves?.some(wave => wave.student_ids.includes(studentId))
    ? session.baseline_waves.map(wave => ({
        ...wave,
        student_ids: wave.student_ids.filter(isOther),
      }))
    : session.baseline_waves;

  const namesChild =
    session.attendance_records.some(
      ({ student_id, classes_away }) =>
        student_id === studentId || classes_away?.student_ids.includes(studentId),
    ) ||
    session.scheduled_assessment_queue.includes(studentId) ||
    summary !== session.huddle_summary ||
    buddyPlan !== session.buddy_plan ||
    waves !== session.baseline_waves;
  if (!namesChild) return null;

  return {
    ...session,
    attendance_records: withoutMark(session.attendance_records, studentId),
    scheduled_assessment_queue: session.scheduled_assessment_queue.filter(isOther),
    ...(summary && { huddle_summary: summary }),
    ...(buddyPlan && { buddy_plan: buddyPlan }),
    ...(waves && { baseline_waves: waves }),
  };
}

/** Which classes were away that day stays known: another mark takes over the note that the child's held. */
function withoutMark(marks: readonly AttendanceRecord[], studentId: string): AttendanceRecord[] {
  const held = marks.find(record => record.student_id === studentId);
  const others = marks
    .filter(record => record !== held)
    .map(record => scrubClassesAway(record, studentId));
  if (!held?.classes_away) return others;
  const { classes_away: note } = scrubClassesAway(held, studentId);
  const isOwn = note!.student_ids.length < held.classes_away.student_ids.length;
  const free = others
    .filter(record => !record.classes_away)
    .sort((a, b) => compareCodeUnits(a.student_id, b.student_id));
  const heir = free.find(({ student_id: id, status }) =>
    isOwn ? note!.student_ids.includes(id) : status === 'P',
  );
  return others.map(record =>
    record === heir ? withAwayNote(record, note, held.changed_at?.classes_away ?? '') : record,
  );
}

function scrubClassesAway(record: AttendanceRecord, studentId: string): AttendanceRecord {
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
      const [buddy, ...readers] = [group.buddy_id, ...group.reader_ids].filter(isOther);
      return buddy === undefined ? [] : [{ ...group, buddy_id: buddy, reader_ids: readers }];
    }),
    with_a3: plan.with_a3.filter(isOther),
  };
}
