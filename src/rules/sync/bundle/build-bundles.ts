import { compareCodeUnits } from '../../../base/compare.ts';
import { dateOfDay, dayNumberOf, localDate } from '../../../base/dates.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { RunSubtasks } from '../../assessment/placement/placement-state.ts';
import { isDecidedPlan } from '../../assessment/skill/next-step-plans.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { type CohortState, makeLists, type SyncedRecord } from '../cohort-state.ts';
import type { BundleHeader, BundleKind, SyncBundle } from './sync-bundle.ts';

export type BundleMeta = Pick<BundleHeader, 'from_device' | 'created_at'>;
export type StateOfClub = CohortState & { readonly cohort: Cohort };

/** So many club days tell which lessons the classes had, who was away and who read together. */
const SESSIONS_BEFORE_TODAY = 8;
/** So long the warm-up has the sounds of a decided plan. */
const PLAN_DAYS = 28;

/**
 * The children's list. It brings the last sessions and all that are still to come, whole: a phone runs the day by them.
 * The plans that an adult has decided on lately give its warm-up the same sounds.
 */
export function buildRosterBundle(state: StateOfClub, meta: BundleMeta): SyncBundle {
  const today = localDate(new Date(meta.created_at));
  const plansFrom = dateOfDay(dayNumberOf(today) - PLAN_DAYS);
  return {
    ...frameOf('ROSTER', state, meta),
    cohort: state.cohort,
    students: [...state.students],
    teams: [...state.teams],
    class_sessions: listedSessions(state.class_sessions, today),
    next_step_plans: state.next_step_plans.filter(
      plan => isDecidedPlan(plan) && (plan.decided_at ?? plan.created_at) >= plansFrom,
    ),
  };
}

function listedSessions(sessions: readonly ClassSession[], today: string): ClassSession[] {
  const before = sessions
    .filter(({ session_date }) => session_date < today)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date))
    .slice(0, SESSIONS_BEFORE_TODAY);
  return sessions.filter(session => session.session_date >= today || before.includes(session));
}

/** Results without their marks, of one week or of all. Books and loans belong to no week. */
export function buildResultsBundle(
  state: StateOfClub,
  meta: BundleMeta,
  week: number | null = null,
): SyncBundle {
  const carried = <T extends SyncedRecord>(records: readonly T[]) =>
    records.filter(record => isFinished(record) && isOfWeek(record, week));
  return {
    ...frameOf('RESULTS_SUMMARY', state, meta),
    assessments: carried(state.assessments).map(withoutMarks),
    class_sessions: carried(state.class_sessions),
    quiz_attempts: carried(state.quiz_attempts),
    bank_books: [...state.bank_books],
    book_loans: [...state.book_loans],
    diagnostics: carried(state.diagnostics),
    next_step_plans: carried(state.next_step_plans),
    live_observations: carried(state.live_observations),
    home_links: carried(state.home_links),
    home_sync_reports: carried(state.home_sync_reports),
  };
}

export function buildFullBundle(state: StateOfClub, meta: BundleMeta): SyncBundle {
  return {
    ...frameOf('FULL', state, meta),
    cohort: state.cohort,
    ...makeLists(list => state[list].filter(isFinished)),
  };
}

export function stripMarks(subtasks: RunSubtasks): RunSubtasks {
  return Object.fromEntries(
    Object.entries(subtasks).map(([name, subtask]) => [
      name,
      subtask?.marks === undefined ? subtask : { ...subtask, marks: [] },
    ]),
  );
}

function frameOf(kind: BundleKind, state: StateOfClub, meta: BundleMeta): SyncBundle {
  return {
    v: 1,
    kind,
    cohort_id: state.cohort.cohort_id,
    from_device: meta.from_device,
    created_at: meta.created_at,
    tombstones: [...state.tombstones],
    session_tombstones: [...state.session_tombstones],
  };
}

/** An assessment or a skill check under way stays on the device that runs it; nothing else does. */
function isFinished(record: SyncedRecord): boolean {
  const isRun = 'assessment_id' in record || 'purpose' in record;
  return !(isRun && 'status' in record && record.status === 'IN_PROGRESS');
}

function isOfWeek(record: SyncedRecord, week: number | null): boolean {
  return week === null || !('week_number' in record) || record.week_number === week;
}

function withoutMarks(assessment: Assessment): Assessment {
  return { ...assessment, has_marks: false, subtasks: stripMarks(assessment.subtasks) };
}
