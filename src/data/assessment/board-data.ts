import { isTouchDevice } from '../../base/touch-device.ts';
import { absentCatchUpChanges, isToCatchUp } from '../../rules/assessment/queue/absent-catch-up.ts';
import { fillSessionQueue, type QueueRecords } from '../../rules/assessment/queue/session-queue.ts';
import type { AssessTodo } from '../../rules/club/assess-board/assess-todo.ts';
import { type BoardSession, sessionOfBoard } from '../../rules/club/assess-board/board-session.ts';
import { joinsQueue } from '../../rules/club/assess-board/card-action.ts';
import { askedPlacements } from '../../rules/club/assess-board/nominations.ts';
import { addToQueue, refillSessionQueue } from '../../rules/club/assess-board/queue-changes.ts';
import type { PlanBlock } from '../../rules/course/plan/lesson-plan.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig, Cohort } from '../../rules/model/club-config.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadSessionPlan } from '../club/session-plan.ts';
import { updateSession } from '../club/update-session.ts';
import {
  type AssessmentHubData,
  clearAbsentCatchUpFlags,
  loadAssessmentHubData,
} from './queue-data.ts';
import { saveWaveFormSequence } from './wave-form-sequence.ts';

export interface BoardData extends AssessmentHubData {
  /** The session that was asked for, whether it is on this device or not. */
  sessionId: string | null;
  /** Of the board's session. */
  blocks: readonly PlanBlock[];
}

/**
 * Reads what the board shows. The first time after check-in, this fixes the session's queue; a phone that `isFollowing`
 * the laptop takes the laptop's.
 */
export async function loadBoard(
  { cohort_id, config }: Cohort,
  sessionId: string | null,
  today: string,
  store: Store = getStore(),
  isFollowing = false,
): Promise<BoardData> {
  let data = await loadWithTrueFlags(cohort_id, store);
  const session = sessionOfBoard(data.sessions, sessionId, today);
  if (!session) return { ...data, sessionId, blocks: [] };

  const { plan } = await loadSessionPlan(session, data.sessions, config, store);
  const fill = (stored: ClassSession) =>
    fillSessionQueue(stored, withHearFirst(data), config, plan.staff_mode);
  if (!isFollowing && fill(session) !== session) {
    // It follows from the check-in: that is no result which another device still needs.
    const options = { keepStamp: true, derived: true };
    const filled = await updateSession(session.class_session_id, fill, store, options);
    if (filled) data = withSession(data, filled);
  }
  return { ...data, sessionId, blocks: session.timeline_run?.pacing?.blocks ?? plan.blocks };
}

/** "Update the list": the places of those who were not started go to who is here now. */
export function withQueueUpdated(
  session: ClassSession,
  data: BoardData,
  config: ClubConfig,
): ClassSession {
  return refillSessionQueue(session, withHearFirst(data), config);
}

const withHearFirst = (data: AssessmentHubData): QueueRecords => ({
  ...data,
  hearFirst: new Set(askedPlacements(data).keys()),
});

/**
 * Clearing catch-up flags reads all assessments once more, and most clubs have a flagged child every
 * week. So it runs only when the records at hand show a flag that no longer holds. A phone lacks some of the
 * sessions that waited for a child: there the word of the children's list stands until the child's next result.
 */
async function loadWithTrueFlags(clubId: string, store: Store): Promise<AssessmentHubData> {
  const data = await loadAssessmentHubData(clubId, store);
  if (isTouchDevice()) return data;
  const flagged = data.students.filter(isToCatchUp);
  if (absentCatchUpChanges(flagged, data.sessions, data.assessments).size === 0) return data;
  await clearAbsentCatchUpFlags(clubId, store);
  return { ...data, students: await store.students.query({ cohort_id: clubId }) };
}

export function withSession<Data extends AssessmentHubData>(data: Data, saved: ClassSession): Data {
  const sessions = data.sessions.map(session =>
    session.class_session_id === saved.class_session_id ? saved : session,
  );
  return { ...data, sessions };
}

/** What has to be stored before a card's run opens; null when it can open at once. */
export function beforeLaunch(
  todo: AssessTodo,
  session: BoardSession | null,
  store: Store = getStore(),
): (() => Promise<unknown>) | null {
  const { student_id, wave_sequence } = todo;
  if (wave_sequence) return () => saveWaveFormSequence(student_id, wave_sequence, store);
  if (!session || !joinsQueue(todo, session)) return null;
  return () =>
    updateSession(session.class_session_id, stored => addToQueue(stored, student_id), store);
}
