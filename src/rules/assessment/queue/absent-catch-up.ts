import { groupedBy } from '../../../base/grouped-by.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { LEARNER_FLAGS, type LearnerFlag } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { isRealAssessment } from '../placement/latest-results.ts';
import { assessedElsewhereOn } from '../placement/newest-result.ts';

/**
 * The new flags of every child whose catch-up flag is out of date. It marks children who were on a
 * queue and have not been assessed since, here or on another device.
 */
export function absentCatchUpChanges(
  children: readonly Student[],
  sessions: readonly ClassSession[],
  assessments: readonly Assessment[],
): Map<string, LearnerFlag[]> {
  const resultsOf = groupedBy(assessments, record => record.student_id);
  const lastQueued = lastQueues(heldSessions(sessions));
  const changes = new Map<string, LearnerFlag[]>();
  for (const child of children) {
    const { student_id, active_flags } = child;
    const queued = lastQueued.get(student_id);
    const isMissed = !!queued && !isAssessedSince(child, queued, resultsOf.get(student_id) ?? []);
    if (isMissed === isToCatchUp(child)) continue;
    changes.set(student_id, withCatchUpFlag(active_flags, isMissed));
  }
  return changes;
}

/** By child, the last session that it was to be assessed in. */
function lastQueues(sessions: readonly ClassSession[]): Map<string, ClassSession> {
  const lastQueued = new Map<string, ClassSession>();
  for (const session of sessions) {
    for (const id of session.scheduled_assessment_queue) {
      const last = lastQueued.get(id);
      if (!last || session.week_number > last.week_number) lastQueued.set(id, session);
    }
  }
  return lastQueued;
}

/** In the week of the session or later. */
function isAssessedSince(
  child: Student,
  queued: ClassSession,
  own: readonly Assessment[],
): boolean {
  const isSince = ({ week_number }: Assessment) => week_number >= queued.week_number;
  if (own.some(record => isRealAssessment(record) && isSince(record))) return true;
  const day = assessedElsewhereOn(child, own);
  return day !== null && weekNumberOf(day, queued.session_date) >= 1;
}

/**
 * The sessions whose queues tell who missed an assessment: those up to the last one that has ended. In
 * a session that is still running, the queued children have yet to come.
 */
function heldSessions(sessions: readonly ClassSession[]): ClassSession[] {
  const lastEnded = sessions.reduce(
    (last, { ended_at, session_date }) => (ended_at && session_date > last ? session_date : last),
    '',
  );
  return sessions.filter(({ session_date }) => session_date <= lastEnded);
}

export function isToCatchUp({ active_flags }: Pick<Student, 'active_flags'>): boolean {
  return active_flags.includes('FLAG_ABSENT_CATCHUP');
}

export function withCatchUpFlag(flags: readonly LearnerFlag[], isSet: boolean): LearnerFlag[] {
  return LEARNER_FLAGS.filter(flag =>
    flag === 'FLAG_ABSENT_CATCHUP' ? isSet : flags.includes(flag),
  );
}
