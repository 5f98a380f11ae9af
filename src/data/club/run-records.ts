import { localDate } from '../../base/dates.ts';
import type { NextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
import { classesOnItsDay } from '../../rules/club/classes/default-teams.ts';
import { withoutRehearsal } from '../../rules/club/run/rehearsal.ts';
import { currentSession } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { StaffMode } from '../../rules/model/club-constants.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadNextStepPlans } from '../assessment/skill-records.ts';
import { type DeviceFacts, loadDeviceFacts } from '../this-device.ts';
import { loadSessionsAndStudents } from './club-records.ts';
import { loadStaffMode } from './staff-mode.ts';

/** What the adults' page reads to run one session. */
export interface RunRecords extends DeviceFacts {
  /** Null when it is not on this device, or no longer. */
  readonly session: ClassSession | null;
  readonly sessions: readonly ClassSession[];
  /** In the classes that they have on the day of the session. */
  readonly students: readonly Student[];
  readonly plans: readonly NextStepPlan[];
  readonly teams: readonly Team[];
  /** For how many adults a session without a plan is. */
  readonly staffMode?: StaffMode;
}

/** Without an id, the current session. A class can run without its next-step plans and class names. */
export async function loadRunRecords(
  clubId: string,
  sessionId: string | null,
  store: Store = getStore(),
): Promise<RunRecords> {
  const ofClub = { cohort_id: clubId };
  const [{ sessions: stored, students }, device, plans, teams] = await Promise.all([
    loadSessionsAndStudents(clubId, store),
    loadDeviceFacts(store),
    loadNextStepPlans(clubId, store),
    store.queryRecords('teams', ofClub).catch(() => []),
  ]);
  const sessions = stored.map(each => withoutRehearsal(each, new Date()));
  const session = sessionId
    ? (sessions.find(({ class_session_id }) => class_session_id === sessionId) ?? null)
    : currentSession(sessions, localDate());
  const staffMode = await loadStaffMode(sessions, store);
  const club = classesOnItsDay({ students, teams }, session, localDate());
  return { sessions, ...club, plans, ...device, session, staffMode };
}

/** The records with a newer copy of their session; null when it was deleted. */
export function withRunSession(records: RunRecords, stored: ClassSession | null): RunRecords {
  const session = stored && withoutRehearsal(stored, new Date());
  const id = records.session?.class_session_id;
  const sessions = records.sessions.flatMap(other =>
    other.class_session_id === id ? (session ?? []) : other,
  );
  return { ...records, session, sessions };
}

/** One record is read in a moment, however large the club. */
export async function withRunSessionReadAgain(
  records: RunRecords,
  store: Store = getStore(),
): Promise<RunRecords> {
  if (!records.session) return records;
  const stored = await store.classSessions.get(records.session.class_session_id);
  return withRunSession(records, stored ?? null);
}
