/*
 * Works out which tiers a child has been in and what stands between the child and the next track.
 * The path is pieced together from the intake placement, the approved moves, the current group and
 * the mentor role, in that order, and a tier that repeats the one before it is dropped. The
 * milestone is worked out separately, from the move-up state, the latest decision and the child's
 * flags.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { lastOfEachDay } from '../../assessment/placement/latest-results.ts';
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import { realPlacements } from '../../club/move-up/move-up-advice.ts';
import { moveUpState } from '../../club/move-up/move-up-state.ts';
import {
  latestPromotionDecisions,
  promotionDecisionsOf,
  standsFor,
} from '../../club/move-up/promotions.ts';
import { bandOfLevel } from '../../model/levels.ts';
import { type ClubTier, isMentor } from '../../model/tiers.ts';
import { TRACK_NAMES, trackOfGroupCode } from '../../model/tracks.ts';
import type { GrowthSource } from './growth-source.ts';

export interface GrowthStep {
  tier: ClubTier;
  /**
   * A day without its time, or null when the record doesn't say when the step began.
   */
  since: string | null;
}

/** The next thing to do on the way to the next track. */
export interface Milestone {
  kind: 'SKILL_CHECK' | 'ALIEN_CHECK' | 'ALIEN_RETRY' | 'LEAD_APPROVAL' | 'CONFIRM_MOVE';
  text: string;
}

/**
 * Nothing here is cut off at today; the chart clamps the steps to its own axis.
 */
type PathSource = Omit<GrowthSource, 'today'>;

/** The tiers that a child has been in. Not always by date: a class may come before a placement. */
export function growthPath(source: PathSource): {
  path: GrowthStep[];
  milestone: Milestone | null;
} {
  const { student } = source;
  const intake = lastOfEachDay(realPlacements(student.student_id, source.assessments)).at(-1);
  const path: GrowthStep[] = [];
  // Compares with the last step alone, so a child who returns to an earlier tier gets a second
  // step for it. When a source repeats the current tier, the first date holds: a placement on 17
  // Jan and a group of the same tier from 24 Jan make one step since 17 Jan.
  const add = (tier: ClubTier | null, time: string | null | undefined) => {
    if (tier && tier !== path.at(-1)?.tier) path.push({ tier, since: time?.slice(0, 10) || null });
  };
  if (intake) add(bandOfLevel(intake.computed_result.assigned_level), intake.assessed_on);
  for (const move of approvedMoves(source)) add(trackOfGroupCode(move.to_group), move.decided_at);
  add(trackOfGroupCode(student.current_group), student.group_assigned_at);
  if (isMentor(student)) add('MENTOR', student.mentor_since);
  return { path, milestone: nextMilestone(source) };
}

/** The oldest first. */
function approvedMoves({ student, sessions }: Pick<PathSource, 'student' | 'sessions'>) {
  // The order matters to `add`, which sees repeats only when they are neighbours. flatMap builds a
  // new array, so sorting it leaves the sessions untouched.
  return sessions
    .flatMap(promotionDecisionsOf)
    .filter(move => move.student_id === student.student_id && move.decision === 'APPROVED')
    .sort((a, b) => compareCodeUnits(a.decided_at, b.decided_at));
}

/**
 * The first case that fits wins, so the order of the tests is the order of the steps. Null means
 * that there is nothing to ask for: a mentor, no track or the top one, no track to move to, or a
 * decision that still stands.
 */
function nextMilestone(source: PathSource): Milestone | null {
  const { student, assessments, diagnostics, sessions } = source;
  const { advice, basis, check, needsCloserLook } = moveUpState(student, assessments, diagnostics);
  if (isMentor(student) || advice.track === null || advice.track === 'ADV') return null;
  // Comes before the decision and the word check, so a child who needs a closer look is not sent
  // on to either.
  if (needsCloserLook) {
    return { kind: 'SKILL_CHECK', text: 'A skill check to find what is holding them back' };
  }
  const decision = latestPromotionDecisions(sessions).get(student.student_id);
  if (!advice.to_track || standsFor(decision, student, basis)) return null;
  const track = TRACK_NAMES[advice.to_track];
  const mark = `(${MOVE_UP_PASS_PCT}% or more)`;
  if (check.state === 'NEEDS_CHECK') {
    const text = `Pass the 30-second made-up word check ${mark} to confirm ${track}`;
    return { kind: 'ALIEN_CHECK', text };
  }
  if (check.state === 'MEMORISATION_ALERT') {
    const text = `Made-up words ${check.pct}%: practise, then pass the 30-second check ${mark} for ${track}`;
    return { kind: 'ALIEN_RETRY', text };
  }
  // Reached once the word check is neither missing nor failed. The flag tells a move that waits
  // for the lead teacher from one that can be confirmed now.
  if (student.active_flags.includes('FLAG_PROMOTION_WATCH')) {
    const text = `Move to ${track}: waiting for the lead teacher’s approval`;
    return { kind: 'LEAD_APPROVAL', text };
  }
  const text = `Made-up word check passed: confirm the move to ${track} on the Students page`;
  return { kind: 'CONFIRM_MOVE', text };
}
