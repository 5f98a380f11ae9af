import { isTouchDevice } from '../../base/touch-device.ts';
import {
  absentCatchUpChanges,
  isToCatchUp,
  withCatchUpFlag,
} from '../../rules/assessment/queue/absent-catch-up.ts';
import type { QueueRecords } from '../../rules/assessment/queue/session-queue.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { LearnerFlag } from '../../rules/model/club-constants.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import type { DeviceRecord } from '../../store/device-record.ts';
import type { Teacher } from '../../store/profiles.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { Records } from '../../store/tables.ts';
import { loadClub } from '../load-club.ts';

export interface QueueData extends QueueRecords {
  sessions: ClassSession[];
  device: DeviceRecord;
  teams: Team[];
}

export interface AssessmentHubData extends QueueData {
  diagnostics: Records['diagnostics'][];
  plans: Records['nextStepPlans'][];
  /** Only class notes that ask for a check, those of other devices included. */
  observations: Records['liveObservations'][];
  teachers: Teacher[];
}

export async function loadQueueData(clubId: string, store: Store = getStore()): Promise<QueueData> {
  const [{ classSessions: sessions, ...club }, device] = await Promise.all([
    loadClub(clubId, ['classSessions', 'students', 'assessments', 'teams'], store),
    store.getDevice(),
  ]);
  return { ...club, sessions, device };
}

export async function loadAssessmentHubData(
  clubId: string,
  store: Store = getStore(),
): Promise<AssessmentHubData> {
  const [queueData, club, teachers] = await Promise.all([
    loadQueueData(clubId, store),
    loadClub(clubId, ['diagnostics', 'nextStepPlans', 'liveObservations'], store),
    store.listTeachers(),
  ]);
  const { diagnostics, nextStepPlans: plans, liveObservations: notes } = club;
  const observations = notes.filter(note => note.trigger.type !== 'NONE');
  return { ...queueData, diagnostics, plans, observations, teachers };
}

/**
 * Brings the catch-up flags in step with the queues when a session ends. One that is ended late says
 * nothing about the children who wait for their turn in today's.
 */
export async function refreshAbsentCatchUp(
  clubId: string,
  endingId: string,
  store: Store = getStore(),
): Promise<{ added: number; cleared: number }> {
  // A phone lacks some of the sessions that waited for a flagged child.
  const isKnown = (child: Student) => !isTouchDevice() || !isToCatchUp(child);
  const students = await store.students.query({ cohort_id: clubId }, isKnown);
  const asEnded = (session: ClassSession) =>
    session.class_session_id === endingId ? { ...session, ended_at: store.nowIso() } : session;
  return updateCatchUpFlags(clubId, students, store, asEnded);
}

/** Takes the flag off children assessed since; gives their number. */
export async function clearAbsentCatchUpFlags(
  clubId: string,
  store: Store = getStore(),
  isFlagged: (child: Student) => boolean = isToCatchUp,
): Promise<number> {
  const flagged = await store.students.query({ cohort_id: clubId }, isFlagged);
  // This runs whenever the assessments open, and as a rule there is nobody to look up.
  if (flagged.length === 0) return 0;
  return (await updateCatchUpFlags(clubId, flagged, store)).cleared;
}

async function updateCatchUpFlags(
  clubId: string,
  students: readonly Student[],
  store: Store,
  asCounted = (session: ClassSession) => session,
): Promise<{ added: number; cleared: number }> {
  const club = await loadClub(clubId, ['classSessions', 'assessments'], store);
  const sessions = club.classSessions.map(asCounted);
  const changes = absentCatchUpChanges(students, sessions, club.assessments);
  return writeCatchUpFlags(changes, store);
}

/**
 * Reads the children again and changes only this flag: while the assessments were loading, another
 * window may have moved a child to another class or deleted it.
 */
function writeCatchUpFlags(
  changes: ReadonlyMap<string, LearnerFlag[]>,
  store: Store,
): Promise<{ added: number; cleared: number }> {
  return store.inTurn(async () => {
    const stored = await Promise.all([...changes.keys()].map(id => store.students.get(id)));
    const changed = stored.flatMap(child => {
      if (!child) return [];
      const isMissed = changes.get(child.student_id)!.includes('FLAG_ABSENT_CATCHUP');
      if (isMissed === isToCatchUp(child)) return [];
      return [{ ...child, active_flags: withCatchUpFlag(child.active_flags, isMissed) }];
    });
    // With new stamps, ending a session or a look at the board would undo what another device has
    // changed in the child.
    await store.students.putMany(changed, { keepStamp: true, derived: true });
    const added = changed.filter(isToCatchUp).length;
    return { added, cleared: changed.length - added };
  });
}
