import { nextStamp } from '../../base/stamps.ts';
import {
  type DecisionInput,
  type DecisionResult,
  decidePromotion,
  promotionDecisionsOf,
  promotionRows,
} from '../../rules/club/move-up/promotions.ts';
import { stampDetails } from '../../rules/club/sessions/session-changes.ts';
import {
  type HuddleSummaryBasis,
  setPromotionDecision,
} from '../../rules/club/sessions/session-review.ts';
import type { ClassSession, PromotionDecision } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';

export type SavedDecision =
  | { ok: true; student: Student; session: ClassSession; decision: PromotionDecision }
  | Extract<DecisionResult, { ok: false }>
  | { ok: false; error: 'CHILD_GONE' | 'CHILD_CHANGED' | 'SESSION_GONE' };

/**
 * Decides on a child's move up and stores child and session together, both as they are stored now.
 * A child that is gone was deleted because its parents took back their consent: nothing is written.
 */
export function saveMoveUpDecision(
  sessionId: string,
  input: Omit<DecisionInput, 'student' | 'week' | 'now'>,
  basis: HuddleSummaryBasis,
  store: Store = getStore(),
): Promise<SavedDecision> {
  return store.inTurn(async () => {
    const [student, session] = await Promise.all([
      store.students.get(input.row.student_id),
      store.classSessions.get(sessionId),
    ]);
    if (!student) return { ok: false, error: 'CHILD_GONE' };
    if (!session) return { ok: false, error: 'SESSION_GONE' };
    // Decided on in another window too, an approved child would move up a second time.
    const [open] = promotionRows([student], [], [], input.layout);
    if (open?.target !== input.row.target) return { ok: false, error: 'CHILD_CHANGED' };
    // Another device's clock may be ahead: the decision still comes after all that it answers.
    const before = promotionDecisionsOf(session).find(
      ({ student_id }) => student_id === student.student_id,
    );
    const now = nextStamp(nextStamp(store.nowIso(), student.updated_at), before?.decided_at);
    const decided = decidePromotion({ ...input, student, week: session.week_number, now });
    if (!decided.ok) return decided;
    const { decision } = decided;
    const reviewed = setPromotionDecision(session, decision, basis);
    const [storedStudent, storedSession] = await store.write([
      { table: 'students', put: decided.student, ...WORKED_OUT },
      { table: 'classSessions', put: stampDetails(session, reviewed, now) },
    ]);
    return { ok: true, student: storedStudent, session: storedSession, decision };
  });
}

/** The decision travels in the session, and every device works out from it where the child is. */
const WORKED_OUT = { keepStamp: true, derived: true } as const;
