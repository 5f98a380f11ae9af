/*
 * Lists the children who may move up and the decisions already taken on them. The latest decision
 * for each child is looked up once and used twice: it closes the open item if it stands for the
 * placement at hand, and it becomes a done item if its session lies in the current cycle. The two
 * are judged apart, so neither list rules out the other.
 */
import type { ClassSession, PromotionDecision } from '../../../model/class-session.ts';
import type { Student } from '../../../model/student.ts';
import { TRACK_FULL_NAMES } from '../../../model/team.ts';
import { trackOfGroupCode } from '../../../model/tracks.ts';
import { moveUpAdviceLabel } from '../../move-up/move-up-advice.ts';
import { moveUpState } from '../../move-up/move-up-state.ts';
import {
  DECISION_TEXTS,
  latestPromotionDecisions,
  promotionDecisionsOf,
  standsFor,
} from '../../move-up/promotions.ts';
import { currentSession } from '../../sessions/session-days.ts';
import type { FollowUp, FollowUpAction, FollowUps } from './follow-up.ts';
import type { FollowUpSetting } from './follow-up-setting.ts';

/** A child can be in both lists: decided on once, and ready again by a newer placement. */
export function moveUpFollowUps(setting: FollowUpSetting): FollowUps {
  const { roster, sessions } = setting;
  const decisions = latestPromotionDecisions(sessions);
  // Either helper gives null for a child without an item; the empty array then lets flatMap drop
  // it.
  return {
    open: roster.flatMap(child => readyItem(child, decisions.get(child.student_id), setting) ?? []),
    done: roster.flatMap(child => {
      const decision = decisions.get(child.student_id);
      return (decision && decidedItem(child, decision, setting)) ?? [];
    }),
  };
}

/**
 * The item rests on the placement that moveUpState bases its advice on, and the key holds the
 * assessment's id, so a newer placement makes a new item.
 */
function readyItem(
  child: Student,
  decision: PromotionDecision | undefined,
  { assessments, diagnostics, sessions, today, aboutChild, fromText }: FollowUpSetting,
): FollowUp | null {
  const { advice, basis, step } = moveUpState(child, assessments, diagnostics);
  // The level in the detail needs a computed result. A step of 'ALERT' makes no item here.
  if (!basis?.computed_result || !step || step === 'ALERT') return null;
  // A decision about an older placement does not stand for this one, so the child stays open.
  if (standsFor(decision, child, basis)) return null;

  // Null, not undefined, is what followUpsOfDay tests for.
  const session_id = basis.class_session_id ?? null;
  return {
    ...aboutChild('MOVE_UP', child, `${child.student_id}:${advice.assessment_id}`),
    detail: `Placement ${basis.computed_result.assigned_level} · ${moveUpAdviceLabel(advice)}`,
    from: fromText('Placement', session_id),
    // The review lists a child only once it has been sent to the lead teacher.
    action: child.active_flags.includes('FLAG_PROMOTION_WATCH')
      ? openReview(currentSession(sessions, today))
      : { label: 'Open Students', path: '/students', query: { moveup: child.student_id } },
    session_id,
  };
}

function decidedItem(
  child: Student,
  decision: PromotionDecision,
  { sessions, isInCycle, aboutChild, fromText }: FollowUpSetting,
): FollowUp | null {
  // Found by object, not by id: the decision must come from these same sessions, as it does
  // through latestPromotionDecisions.
  const session = sessions.find(held => promotionDecisionsOf(held).includes(decision))!;
  const isApproved = decision.decision === 'APPROVED';
  // The week of the session that decided counts, not the week of the placement.
  if (!isInCycle(session.week_number)) return null;
  // Only an approval names a track. Without a group to move to, or with another decision, the
  // general text is used: a rejection with to_group 'UGO_A2' still reads 'Stay for now'.
  const track = isApproved ? trackOfGroupCode(decision.to_group) : null;
  const outcome = track ? `moved to ${TRACK_FULL_NAMES[track]}` : DECISION_TEXTS[decision.decision];
  return {
    ...aboutChild('MOVE_UP', child, `${child.student_id}:decided`),
    detail: `Move up? decided: ${outcome}`,
    from: fromText('Session review', session.class_session_id),
    action: openReview(session),
    session_id: session.class_session_id,
  };
}

/**
 * Without a session the link has no query and opens the bare page.
 */
function openReview(session: ClassSession | null): FollowUpAction {
  return {
    label: 'Open session review',
    path: '/huddle',
    ...(session && { query: { session: session.class_session_id } }),
  };
}
