import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { moveUpAdviceCard } from '../../rules/club/move-up/move-up-advice-card.ts';
import { moveUpState } from '../../rules/club/move-up/move-up-state.ts';
import { decisionOnResult } from '../../rules/club/move-up/promotions.ts';
import { reviewSessionFor } from '../../rules/club/sessions/session-review.ts';
import { DECIDED_TEXTS } from '../../rules/records/growth/growth-path.ts';
import { getStore } from '../../store/store.ts';

/** How far a child has come who is ready to move up, or reads too little for its class. */
export interface MoveUpPlace {
  /** The child waits for the lead teacher's decision. */
  isWatched: boolean;
  /** What the lead teacher decided on the result, unless the child moves up. */
  decided: string | null;
  /** What a failed made-up word check says against the move. */
  held: string | null;
  /** A made-up word check that was passed counts with the result. */
  isChecked: boolean;
  /** A skill check comes before any move. */
  needsCloserLook: boolean;
  /** That check found no gap: the child is placed again before its class is changed. */
  isPlacedAgain: boolean;
  /** The assessment's own class session, else the last one of its week. */
  reviewSessionId: string | null;
}

export async function loadMoveUpPlace(record: Assessment): Promise<MoveUpPlace> {
  const { cohort_id, student_id, assessment_id } = record;
  const store = getStore();
  const [child, sessions, checks, results] = await Promise.all([
    store.students.get(student_id),
    store.classSessions.query({ cohort_id }),
    store.diagnostics.query({ cohort_id, student_id }),
    store.assessments.query({ cohort_id, student_id }),
  ]);
  const others = results.filter(other => other.assessment_id !== assessment_id);
  const state = child && moveUpState(child, [record, ...others], checks);
  const decision = child && decisionOnResult(child, record, sessions)?.decision;
  return {
    decided: decision && decision !== 'APPROVED' ? DECIDED_TEXTS[decision] : null,
    held: state?.step === 'ALERT' ? moveUpAdviceCard(state.advice, state.check).detail : null,
    isWatched: child?.active_flags.includes('FLAG_PROMOTION_WATCH') ?? false,
    isChecked: state?.check.state === 'PASSED',
    needsCloserLook: state?.needsCloserLook ?? false,
    isPlacedAgain: state?.step === 'PLACE_AGAIN',
    reviewSessionId: reviewSessionFor(sessions, record)?.class_session_id ?? null,
  };
}
