import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import type { NextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
import { withoutLearntSounds } from '../../rules/assessment/skill/review-sounds.ts';
import { plansInForce } from '../../rules/club/children/plans-in-force.ts';
import { classesOnItsDay } from '../../rules/club/classes/default-teams.ts';
import { notesInSessions } from '../../rules/club/sessions/notes-in-sessions.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { StaffMode } from '../../rules/model/club-constants.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { previousSessionIds } from '../../rules/planning/adapt/adapt-inputs.ts';
import type { LoginEntry } from '../../store/profiles.ts';
import { getStore } from '../../store/store.ts';
import { loadWeekObservations } from '../assessment/skill-records.ts';
import { loadSessionsAndStudents } from '../club/club-records.ts';
import { loadStaffMode } from '../club/staff-mode.ts';
import { loadClub, loadClubFromWeek } from '../load-club.ts';
import { type DeviceFacts, loadDeviceFacts } from '../this-device.ts';

/** Suggestions go by plans of the last four, made from checks that may have been some weeks older. */
const WEEKS_OF_CHECKS = 8;

export interface PlannerRecords {
  readonly sessions: readonly ClassSession[];
  /** In the classes that they have on the day of the session. */
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  /** Null when it could not be read. */
  readonly device: DeviceFacts | null;
  /** Null when they could not be read: that is not a day without adults. */
  readonly teachers: readonly LoginEntry[] | null;
  readonly staffMode: StaffMode;
  /** What the suggestions are made from: the plans by which children still practise. */
  readonly nextStepPlans: readonly NextStepPlan[];
  readonly observations: readonly LiveObservation[];
  /** A sentence for each thing that could not be read, and is left out above. */
  readonly unread: readonly string[];
}

const NOTHING_READ = { teams: [], device: null, nextStepPlans: [], observations: [] };

/**
 * Only sessions and children are a must: a plan can be made without the rest, or with what was read of it
 * `before`.
 */
export async function loadPlannerRecords(
  clubId: string,
  sessionId: string | null,
  before: Pick<PlannerRecords, keyof typeof NOTHING_READ> = NOTHING_READ,
): Promise<PlannerRecords> {
  const unread: string[] = [];
  const without =
    <T>(what: string, standIn: T) =>
    (error: unknown) => {
      unread.push(`Could not read ${what}: ${messageOf(error)}`);
      return standIn;
    };
  const [{ sessions, students }, { teams }, device] = await Promise.all([
    loadSessionsAndStudents(clubId),
    loadClub(clubId, ['teams']).catch(without('the classes', { teams: before.teams })),
    loadDeviceFacts().catch(without('the adults', before.device)),
  ]);
  const session = sessions.find(({ class_session_id }) => class_session_id === sessionId);
  const staffMode = await loadStaffMode(sessions);
  const notesBefore = { nextStepPlans: before.nextStepPlans, observations: before.observations };
  const adapt = session
    ? await loadAdaptRecords(session, sessions, students).catch(
        without('the notes for suggestions', notesBefore),
      )
    : notesBefore;
  const club = classesOnItsDay({ students, teams }, session, localDate());
  const known = {
    sessions,
    ...club,
    device,
    teachers: device?.teachers ?? null,
    staffMode,
  };
  return { ...known, ...adapt, unread };
}

async function loadAdaptRecords(
  session: ClassSession,
  sessions: readonly ClassSession[],
  students: readonly Student[],
) {
  const { cohort_id, week_number } = session;
  const previous = previousSessionIds(sessions, session);
  const lastDay = sessions.find(({ class_session_id }) => previous.has(class_session_id));
  const tables = ['diagnostics', 'assessments'] as const;
  const [{ nextStepPlans }, { diagnostics, assessments }, notes] = await Promise.all([
    loadClub(cohort_id, ['nextStepPlans']),
    loadClubFromWeek(cohort_id, tables, week_number - WEEKS_OF_CHECKS),
    lastDay ? loadWeekObservations(getStore(), cohort_id, lastDay.week_number) : [],
  ]);
  const plans = plansInForce(students, nextStepPlans, diagnostics, assessments);
  return {
    nextStepPlans: plans.map(plan => withoutLearntSounds(plan, diagnostics)),
    observations: notesInSessions(notes, sessions),
  };
}
