import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { MoveUpSendStep } from '../../rules/club/children/next-action.ts';
import { moveUpAdviceCard } from '../../rules/club/move-up/move-up-advice-card.ts';
import { moveUpState } from '../../rules/club/move-up/move-up-state.ts';
import {
  DECISION_TEXTS,
  latestPromotionDecisions,
  standsFor,
} from '../../rules/club/move-up/promotions.ts';
import { reviewSessionFor } from '../../rules/club/sessions/session-review.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { getStore } from '../../store/store.ts';

/** How far a child who was found ready to move up has come. */
interface MoveUpStep {
  /** Null once the lead teacher has decided, and for one who isn't ready any more. */
  step: MoveUpSendStep | null;
  detail: string;
  /** The assessment's own class session, else the last one of its week. */
  reviewSessionId: string | null;
}

export async function loadMoveUpStep(record: Assessment): Promise<MoveUpStep> {
  const { cohort_id, student_id, assessment_id, week_number } = record;
  const store = getStore();
  const [child, sessions, checks, results] = await Promise.all([
    store.students.get(student_id),
    store.classSessions.query({ cohort_id }),
    store.diagnostics.query({ cohort_id, student_id }),
    store.assessments.query({ cohort_id, student_id }),
  ]);
  if (!child) throw new ChildGoneError();
  // The one on the screen may not be stored yet.
  const others = results.filter(other => other.assessment_id !== assessment_id);
  const state = moveUpState(child, [record, ...others], checks);
  const ofWeek = sessions.filter(session => session.week_number === week_number);
  const reviewSessionId = reviewSessionFor(ofWeek, record)?.class_session_id ?? null;
  const decision = latestPromotionDecisions(sessions).get(student_id);
  return standsFor(decision, child, state.basis)
    ? { step: null, detail: DECISION_TEXTS[decision.decision], reviewSessionId }
    : { step: state.step, detail: moveUpAdviceCard(state).detail, reviewSessionId };
}
