import { compareCodeUnits } from '../../../base/compare.ts';
import { dateOfDay, dayNumberOf, localDate } from '../../../base/dates.ts';
import { requestOnly } from '../../assessment/notes/asked-elsewhere.ts';
import { withoutRemovedNotes } from '../../assessment/notes/observations.ts';
import { isCalledOff, waitingTriggers } from '../../assessment/notes/triggers.ts';
import { isDecidedPlan } from '../../assessment/skill/next-step-plans.ts';
import { learntSounds } from '../../assessment/skill/review-sounds.ts';
import { isRemovedScore } from '../../assessment/sounds/quiz-attempt.ts';
import { isPresent, ofDaysCheckedIn, weeksAwayNow } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { type CohortState, makeLists, type SyncedRecord } from '../cohort-state.ts';
import { marksOfChild } from '../merge/child-marks.ts';
import { listedResults, withoutMarks } from './bundled-results.ts';
import type { BundleHeader, BundleKind, EarlierAttendance, SyncBundle } from './sync-bundle.ts';

export type BundleMeta = Pick<BundleHeader, 'from_device' | 'created_at'>;
export type StateOfClub = CohortState & { readonly cohort: Cohort };

/** So many club days tell which lessons the classes had, who was away and who read together. */
const SESSIONS_BEFORE_TODAY = 8;
/**
 * That a score or a note is about another child may come out only when the check that it asks for is due. The warm-up
 * has the sounds of a decided plan for as long.
 */
const REMOVED_DAYS = 28;
/** A phone that missed a term may still hold a plan that waits. */
const REPLACED_DAYS = 84;

/**
 * The children's list. It brings the last sessions and all that are still to come, whole: a phone without the laptop's
 * session of the day would make a second one. Of the last weeks' scores and notes only those travel that were taken
 * out, or a phone would go on counting them, and notes whose check was cancelled, or it would go on asking for that.
 * Of the plans those travel that an adult has decided on: a phone that made one would ask for the decision again, and
 * its warm-up would have other sound cards.
 */
export function buildRosterBundle(state: StateOfClub, meta: BundleMeta): SyncBundle {
  const removedFrom = firstDayOfRemoved(meta.created_at);
  const class_sessions = listedSessions(state.class_sessions, localDate(new Date(meta.created_at)));
  const { assessments, diagnostics } = listedResults(state);
  const removed = state.quiz_attempts.filter(
    score => isRemovedScore(score) && score.answered_on >= removedFrom,
  );
  const calledOff = state.live_observations.filter(
    note => isCalledOff(note) && note.updated_at >= removedFrom,
  );
  const active = new Set(
    state.students.filter(child => child.active).map(({ student_id }) => student_id),
  );
  // Whichever adult tests the child has to know which check was asked for.
  const asked = waitingTriggers(
    withoutRemovedNotes(state.live_observations),
    state.assessments,
    state.diagnostics,
    state.students,
  ).filter(({ student_id }) => active.has(student_id));
  const decided = state.next_step_plans.filter(
    plan => isDecidedPlan(plan) && (plan.decided_at ?? plan.created_at) >= removedFrom,
  );
  const learnt = learntSounds(decided, state.diagnostics);
  const replacedFrom = daysBefore(meta.created_at, REPLACED_DAYS);
  const replaced = state.next_step_plans.filter(
    ({ decision, decided_at, created_at }) =>
      decision === 'SUPERSEDED' && !decided_at && created_at >= replacedFrom,
  );
  return {
    ...frameOf('ROSTER', state, meta),
    cohort: state.cohort,
    students: [...state.students],
    ...(assessments.length > 0 && { assessments: assessments.map(withoutMarks) }),
    ...(diagnostics.length > 0 && { diagnostics }),
    ...(removed.length > 0 && { quiz_attempts: removed }),
    ...(decided.length > 0 && { next_step_plans: decided }),
    ...(learnt.length > 0 && { learnt_sounds: learnt }),
    ...(calledOff.length > 0 && { live_observations: calledOff }),
    ...(asked.length > 0 && { asked_checks: asked.map(requestOnly) }),
    ...(replaced.length > 0 && { replaced_plans: replaced.map(({ id }) => id) }),
    teams: [...state.teams],
    class_sessions,
    earlier_attendance: earlierAttendance(state, class_sessions),
  };
}

function listedSessions(sessions: readonly ClassSession[], today: string): ClassSession[] {
  const before = sessions
    .filter(({ session_date }) => session_date < today)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date))
    .slice(0, SESSIONS_BEFORE_TODAY);
  return sessions.filter(session => session.session_date >= today || before.includes(session));
}

/**
 * Left out are children whose absences were counted on another device: this one doesn't know all of them. Weeks in
 * which the club didn't meet count in the number, but the phone may not have the sessions that say so.
 */
function earlierAttendance(
  { students, class_sessions }: StateOfClub,
  listed: readonly ClassSession[],
): EarlierAttendance[] {
  const held = ofDaysCheckedIn(class_sessions);
  const newestFirst = [...held].sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const weeksCounted = weeksAwayNow(class_sessions);
  const weeksMissed = weeksAwayNow(held);
  const dayOf = new Map(held.map(day => [day.week_number, day.session_date]));
  return students.flatMap(child => {
    const { student_id, consecutive_absences } = child;
    const weeksAway = weeksMissed(child);
    // Of two sessions for one day, one may have "All present" where the other has an absence by name.
    const came_on = newestFirst.find(
      day => !weeksAway.includes(day.week_number) && isPresent(student_id, day),
    )?.session_date;
    const counted = weeksCounted(child).length;
    const isListed = came_on
      ? listed.some(({ session_date }) => session_date === came_on)
      : counted === 0;
    if (isListed || counted !== consecutive_absences) return [];
    const away_on = weeksAway.map(week => dayOf.get(week)!);
    return { student_id, ...(came_on && { came_on }), away_on };
  });
}

/** From then on the list tells which scores and notes were taken out. */
export function firstDayOfRemoved(created_at: string): string {
  return daysBefore(created_at, REMOVED_DAYS);
}

function daysBefore(time: string, days: number): string {
  return dateOfDay(dayNumberOf(localDate(new Date(time))) - days);
}

/** Results without their marks, of one week or of all. Books and loans belong to no week. */
export function buildResultsBundle(
  state: StateOfClub,
  meta: BundleMeta,
  week: number | null = null,
): SyncBundle {
  const carried = <T extends SyncedRecord>(records: readonly T[]) =>
    records.filter(record => isFinished(record) && isOfWeek(record, week));
  const child_marks = state.students.flatMap(marksOfChild);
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
    ...(child_marks.length > 0 && { child_marks }),
  };
}

export function buildFullBundle(state: StateOfClub, meta: BundleMeta): SyncBundle {
  return {
    ...frameOf('FULL', state, meta),
    cohort: state.cohort,
    ...makeLists(list => state[list].filter(isFinished)),
  };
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
