import { localDateOf } from '../../base/dates.ts';
import { nextStamp } from '../../base/stamps.ts';
import { latestRealByStudent } from '../../rules/assessment/placement/latest-results.ts';
import { moveUpState } from '../../rules/club/move-up/move-up-state.ts';
import {
  type DecisionInput,
  type DecisionResult,
  decidedResults,
  decidePromotion,
  isYetToMove,
  promotionDecisionsOf,
  promotionRows,
  reviewOfDecisions,
  takeBackMove,
} from '../../rules/club/move-up/promotions.ts';
import { stampDetails } from '../../rules/club/sessions/session-changes.ts';
import {
  type HuddleSummaryBasis,
  setPromotionDecision,
} from '../../rules/club/sessions/session-review.ts';
import type { ClassSession, PromotionDecision } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { isDayBehind } from '../../store/confirmed-date.ts';
import { getStore, type Store } from '../../store/store.ts';
import { assessmentsOfChild } from '../assessment/assessments-of-child.ts';
import { decidingTime } from '../assessment/reading-time.ts';
import { followNewLevel } from './teams.ts';

export type SavedDecision =
  | { ok: true; student: Student; session: ClassSession; decision: PromotionDecision }
  | Extract<DecisionResult, { ok: false }>
  | { ok: false; error: 'CHILD_GONE' | 'CHILD_CHANGED' | 'SESSION_GONE' };

/**
 * Decides on a child's move up and stores child and session together, both as they are stored now.
 * A child that is gone was deleted because its parents took back their consent: nothing is written.
 */
export async function saveMoveUpDecision(
  sessionId: string,
  input: Omit<DecisionInput, 'student' | 'latest' | 'week' | 'now'>,
  basis: HuddleSummaryBasis,
  store: Store = getStore(),
): Promise<SavedDecision> {
  const saved = await store.inTurn(async (): Promise<SavedDecision> => {
    const [student, session] = await Promise.all([
      store.students.get(input.row.student_id),
      store.classSessions.get(sessionId),
    ]);
    if (!student) return { ok: false, error: 'CHILD_GONE' };
    if (!session) return { ok: false, error: 'SESSION_GONE' };
    // Decided on in another window too, an approved child would move up a second time.
    const [open] = promotionRows([student], [], [], input.layout);
    if (open?.target !== input.row.target) return { ok: false, error: 'CHILD_CHANGED' };
    const { student_id } = student;
    const latest = latestRealByStudent(await assessmentsOfChild(student, store)).get(student_id);
    const clock = await decidingTime(session.cohort_id, store);
    const now = timeOfDecision(student, session, clock);
    const week = session.week_number;
    const decided = decidePromotion({ ...input, student, latest, week, now });
    if (!decided.ok) return decided;
    const decision = await withCheckAsked(decided.decision, decided.student, store);
    const reviewed = setPromotionDecision(session, decision, basis);
    const [storedStudent, storedSession] = await store.write([
      { table: 'students', put: decided.student, ...WORKED_OUT },
      { table: 'classSessions', put: stampDetails(session, reviewed, now) },
    ]);
    return { ok: true, student: storedStudent, session: storedSession, decision };
  });
  if (saved.ok && saved.decision.to_group) await followNewLevel(saved.student.cohort_id, store);
  return saved;
}

/** “Re-assess” asks for another placement, or where it is all that is missing for the made-up word check. */
async function withCheckAsked(
  decision: PromotionDecision,
  child: Student,
  store: Store,
): Promise<PromotionDecision> {
  if (decision.decision !== 'REASSESS') return decision;
  const { cohort_id, student_id } = child;
  const assessments = await assessmentsOfChild(child, store);
  const checks = await store.diagnostics.query({ cohort_id, student_id });
  const { step } = moveUpState(child, assessments, checks);
  return step === 'RUN_CHECK' ? { ...decision, asks_word_check: true } : decision;
}

/** A child is stored this soon after the decision on it. */
const STORED_WITHIN_MS = 1000;

/**
 * What was done later holds on the other devices, too. The laptop's time zone may be a foreign one, and what
 * is decided on then comes from hours ahead. What a clock more than a day ahead did to the child is left out:
 * next week's decisions would count as older.
 */
function timeOfDecision(student: Student, session: ClassSession, clock: string): string {
  const held = promotionDecisionsOf(session).find(
    ({ student_id }) => student_id === student.student_id,
  );
  const now = held ? timeAfter(held, clock) : clock;
  // The check may come from a phone whose clock is ahead: a refusal holds until the next one.
  return [student.updated_at, student.word_check?.checked_at ?? ''].reduce(
    (at, known) => (isDayBehind(now, known) ? at : nextStamp(at, known)),
    now,
  );
}

/** Also after the copy of the child on the device that decided, which results don't bring along. */
function timeAfter({ decided_at }: PromotionDecision, clock: string): string {
  const storedMs = Date.parse(decided_at) + STORED_WITHIN_MS;
  return storedMs > Date.parse(clock) ? new Date(storedMs).toISOString() : clock;
}

/** The decision travels in the session, and every device works out from it where the child is. */
const WORKED_OUT = { keepStamp: true, derived: true } as const;

/**
 * Takes an approval back before the child has been to its new class: another decision takes its place in the
 * session that holds it. Left out there, it would come back from the next device that has heard of it.
 */
export async function takeBackApproval(
  sessionId: string,
  approved: PromotionDecision,
  instead: 'REJECTED' | 'REASSESS',
  clubStart: string,
  store: Store = getStore(),
): Promise<SavedDecision> {
  const { student_id, kind, assessment_id, decided_at } = approved;
  const saved = await store.inTurn(async (): Promise<SavedDecision> => {
    const [student, session] = await Promise.all([
      store.students.get(student_id),
      store.classSessions.get(sessionId),
    ]);
    if (!student) return { ok: false, error: 'CHILD_GONE' };
    if (!session) return { ok: false, error: 'SESSION_GONE' };
    const clock = await decidingTime(session.cohort_id, store);
    const decisions = promotionDecisionsOf(session);
    const held = decisions.find(decision => decision.student_id === student_id);
    const sessions = await store.classSessions.query({ cohort_id: session.cohort_id });
    const place = { week: session.week_number, clubStart, day: localDateOf(clock)! };
    if (held?.decided_at !== decided_at || !isYetToMove(student, held, sessions, place)) {
      return { ok: false, error: 'CHILD_CHANGED' };
    }
    const latest = latestRealByStudent(await assessmentsOfChild(student, store)).get(student_id);
    const now = timeAfter(held, clock);
    const refusal: PromotionDecision = {
      student_id,
      decision: instead,
      kind,
      // The child may have been read with since the approval.
      ...decidedResults(student, latest, assessment_id),
      decided_at: now,
      ...(held.to_group && { takes_back: held.to_group }),
    };
    const back = takeBackMove(student, held, refusal);
    const decision = await withCheckAsked(refusal, back, store);
    const others = decisions.filter(other => other !== held);
    const huddle_summary = {
      ...session.huddle_summary!,
      ...reviewOfDecisions([...others, decision]),
    };
    const [storedStudent, storedSession] = await store.write([
      { table: 'students', put: back, ...WORKED_OUT },
      {
        table: 'classSessions',
        put: stampDetails(session, { ...session, huddle_summary }, now),
      },
    ]);
    return { ok: true, student: storedStudent, session: storedSession, decision };
  });
  // An adult may have put the child into its new class already.
  if (saved.ok) await followNewLevel(saved.student.cohort_id, store);
  return saved;
}
