import { localDateOf } from '../../../base/dates.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { assessedElsewhereOn } from '../../assessment/placement/newest-result.ts';
import { finishedAt } from '../../assessment/placement/removed-results.ts';
import { readsAboveClass, wasSentUp } from '../../assessment/queue/waits-for-approval.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { type MoveUpSendStep, moveUpSendState } from '../children/next-action.ts';
import { isClearedByCheck, needsCloserLook } from './closer-look.ts';
import {
  isRegroupedAfter,
  type MoveUpAdvice,
  moveUpAdvice,
  type RealResult,
  realPlacements,
  speaksForMove,
} from './move-up-advice.ts';
import { type MoveUpCheck, moveUpCheckState } from './move-up-check.ts';
import { groupSince, isDecidedOn, isSentAgain, isWordCheckedSince } from './promotions.ts';

/** Later than any check: without a result to rest on, no check counts. */
const NEVER = '9999-12-31';

/** Where a child stands on its way up. Every page that speaks of a move asks here. */
export interface MoveUpState {
  advice: MoveUpAdvice;
  /** The result that the advice rests on. */
  basis: Assessment | undefined;
  check: MoveUpCheck;
  /** The advice asks for a skill check that nobody has done yet. */
  needsCloserLook: boolean;
  /** Null for a child who isn't ready and whose class isn't in doubt. */
  step: MoveUpSendStep | null;
}

/** The records may be those of the whole club. */
export function moveUpState(
  child: Student,
  assessments: readonly Assessment[],
  checks: readonly SkillCheck[],
): MoveUpState {
  const advice = moveUpAdvice(child, assessments);
  const basis = assessments.find(({ assessment_id }) => assessment_id === advice.assessment_id);
  const check = countingWordCheck(child, assessments, checks);
  const isAsked = needsCloserLook(child, advice, assessments, checks);
  // A skill check may find that the child only had a bad day: it comes before the question for the class.
  const isTooHard = !isAsked && advice.reasons.includes('BELOW_TRACK');
  const step = isTooHard
    ? classStep(child, assessments, checks)
    : moveUpSendState(advice, check, child);
  return { advice, basis, check, needsCloserLook: isAsked, step };
}

/** A skill check has to tell whether a child who read below its class only had a bad day. */
export function isClassToCheck({
  advice,
  needsCloserLook: isAsked,
}: Pick<MoveUpState, 'advice' | 'needsCloserLook'>): boolean {
  return isAsked && advice.reasons.includes('BELOW_TRACK');
}

function classStep(...records: Parameters<typeof isClearedByCheck>): MoveUpSendStep {
  return isClearedByCheck(...records) ? 'PLACE_AGAIN' : 'CHOOSE_CLASS';
}

/**
 * Whether a decision has answered the question for a move. It is asked again after the child's next placement or made-up
 * word check; that check is asked for whatever was decided without it.
 */
export function isMoveAnswered(
  { advice, basis, step }: Pick<MoveUpState, 'advice' | 'basis' | 'step'>,
  child: Student,
  decision: PromotionDecision | undefined,
): boolean {
  // Whether a child moves up says nothing about one who reads too little for its class.
  if (!decision || !speaksForMove(advice) || step === 'RUN_CHECK') return false;
  if (isSentAgain(child, decision)) return false;
  // The children's list brings what follows from a result without the result.
  const isDecided = basis
    ? isDecidedOn(basis, decision)
    : (child.last_assessed_at ?? '') <= decision.decided_at;
  return isDecided && !isWordCheckedSince(child, decision);
}

/**
 * The made-up word check that counts with the child's newest result. A failed one is tried again after the next
 * placement; a passed one counts as long as every placement since has met the mark that it was taken for.
 */
export function countingWordCheck(
  child: Student,
  assessments: readonly Assessment[],
  checks: readonly SkillCheck[],
): MoveUpCheck {
  const results = realPlacements(child.student_id, assessments);
  const placedOn = assessedElsewhereOn(child, results) ?? results[0]?.assessed_on;
  if (!placedOn) return moveUpCheckState(checks, child, NEVER);
  const latest = moveUpCheckState(checks, child, '');
  const isPassedBefore = latest.state === 'PASSED' && latest.assessed_on < placedOn;
  const since = isPassedBefore ? markMetSince(child, results) : null;
  return moveUpCheckState(checks, child, since ?? placedOn);
}

/** The day from which on all results up to the newest speak for the next level; null when the newest doesn't. */
function markMetSince(child: Student, newestFirst: readonly RealResult[]): string | null {
  const isNewestHere = !assessedElsewhereOn(child, newestFirst);
  if (!isNewestHere && !readsAboveClass(child, child.current_level)) return null;
  const asThen = { ...child, last_assessed_at: null };
  const end = newestFirst.findIndex(
    (result, i) =>
      wasWorseBetween(child, result, newestFirst[i - 1]) ||
      !speaksForMove(moveUpAdvice(asThen, newestFirst.slice(i))),
  );
  const first = newestFirst.slice(0, end < 0 ? undefined : end).at(-1);
  const lastUnmetAt = end < 0 ? '' : finishedAt(newestFirst[end]!);
  // Of results that only another device has, the children's list tells the last level.
  const before = first ? first.child_before : child;
  const isMetElsewhere =
    before &&
    (before.last_assessed_at ?? '') > lastUnmetAt &&
    readsAboveClass(child, before.current_level) &&
    !isRegroupedAfter(child, before.last_assessed_at ?? '');
  if (!isMetElsewhere) return first?.assessed_on ?? null;
  // Nor does it say when the child first met the mark. Before it was sent up, surely; else by its last result.
  const sinceAt = wasSentUp(child)
    ? [groupSince(child), lastUnmetAt].sort().at(-1)
    : before.last_assessed_at;
  return localDateOf(sinceAt ?? '');
}

/** Whether the child wasn't ready after a result between the two that only another device has. */
function wasWorseBetween(child: Student, older: RealResult, newer?: RealResult): boolean {
  const { current_level, last_assessed_at } = newer?.child_before ?? {};
  if (!current_level || !last_assessed_at || last_assessed_at <= finishedAt(older)) return false;
  return !readsAboveClass(child, current_level);
}
