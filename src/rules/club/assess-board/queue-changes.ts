import { queueCapacity } from '../../assessment/big/queue-capacity.ts';
import {
  baselineListOf,
  baselineQueueIds,
  moveToBaselineList,
} from '../../assessment/queue/baseline-waves.ts';
import {
  pickSessionQueue,
  type QueueRecords,
  statusOfChild,
  topUpQueue,
} from '../../assessment/queue/session-queue.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';

// Each gives back the very same session when nothing changes: a new queue would count as the newer
// one when two devices merge.

/** Keeps the children who were started, and fills the other places from those who are here now. */
export function refillSessionQueue(
  session: ClassSession,
  records: QueueRecords,
  config: ClubConfig,
): ClassSession {
  const { scheduled_assessment_queue: stored } = session;
  const here = {
    week: session.week_number,
    date: session.session_date,
    sessionId: session.class_session_id,
  };
  const isStarted = (id: string) => {
    const child = records.students.find(({ student_id }) => student_id === id);
    const own = records.assessments.filter(({ student_id }) => student_id === id);
    return child !== undefined && statusOfChild(child, here, own).status !== 'TODO';
  };
  const fresh = pickSessionQueue(session, records, config);
  const queue = topUpQueue(stored, isStarted, fresh, queueCapacity(config));
  const isSame = queue.length === stored.length && queue.every((id, i) => id === stored[i]);
  return isSame ? session : { ...session, scheduled_assessment_queue: queue };
}

/** Also for a child who is on no list yet. Throws when there is no such list. */
export function moveToList(
  session: ClassSession,
  studentId: string,
  listIndex: number,
): ClassSession {
  const lists = session.baseline_waves ?? [];
  const baseline_waves = moveToBaselineList(lists, studentId, listIndex);
  if (baselineListOf(lists, studentId) === listIndex) return session;
  return {
    ...session,
    baseline_waves,
    scheduled_assessment_queue: baselineQueueIds(baseline_waves),
  };
}

export function addToQueue(session: ClassSession, studentId: string): ClassSession {
  const queue = session.scheduled_assessment_queue;
  if (queue.includes(studentId)) return session;
  return { ...session, scheduled_assessment_queue: [...queue, studentId] };
}
