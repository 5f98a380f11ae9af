import { localDateOf, shortDay } from '../../../base/dates.ts';
import { countText } from '../../../base/figure-text.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { GROUP_CODE_OF_TRACK, nextTrack, TRACK_NAMES } from '../../model/tracks.ts';
import { lessonTracksOf } from './level-history.ts';
import { type MoveUpAdvice, moveUpAdvice, speaksForMove } from './move-up-advice.ts';
import { moveUpCheckState } from './move-up-check.ts';
import { countingWordCheck } from './move-up-state.ts';

/** What the session review prints under a child as evidence for a move up. */
export interface MoveUpLine {
  check: string;
  /** Null without a check. */
  passed: boolean | null;
  /** Passed, and no newer result asks for another check or speaks against the move. */
  is_ready: boolean;
  reason: string;
}

/** A line for each child with a result or a made-up word check. */
export function moveUpLines(
  children: readonly Student[],
  assessments: readonly Assessment[],
  checks: readonly SkillCheck[],
): Map<string, MoveUpLine> {
  const assessmentsOf = groupedBy(assessments, record => record.student_id);
  const checksOf = groupedBy(checks, check => check.student_id);
  const lines = new Map<string, MoveUpLine>();
  for (const child of children) {
    const { student_id } = child;
    const line = moveUpLine(
      child,
      assessmentsOf.get(student_id) ?? [],
      checksOf.get(student_id) ?? [],
    );
    if (line) lines.set(child.student_id, line);
  }
  return lines;
}

/** What was known when the lead teacher decided: what came later speaks for another move. */
export function lineOfDecision(
  child: Student,
  { decided_at, from_group_at }: PromotionDecision,
  records: {
    assessments: readonly Assessment[];
    diagnostics: readonly SkillCheck[];
    sessions: readonly ClassSession[];
  },
): MoveUpLine | undefined {
  const day = localDateOf(decided_at) ?? '';
  const isKnown = (time: string | null | undefined) => (localDateOf(time ?? '') ?? '') <= day;
  const { word_check, ...rest } = child;
  const track = lessonTracksOf({ ...records, student: child })(decided_at);
  const then = {
    ...rest,
    current_group: track && GROUP_CODE_OF_TRACK[track],
    group_assigned_at:
      from_group_at ?? (isKnown(child.group_assigned_at) ? child.group_assigned_at : null),
    last_assessed_at: isKnown(child.last_assessed_at) ? child.last_assessed_at : null,
    ...(word_check && isKnown(word_check.checked_at) && { word_check }),
  };
  const isOfThen = ({ assessed_on }: { assessed_on: string }) => assessed_on <= day;
  const { assessments, diagnostics } = records;
  return moveUpLines([then], assessments.filter(isOfThen), diagnostics.filter(isOfThen)).get(
    child.student_id,
  );
}

function moveUpLine(
  child: Student,
  assessments: readonly Assessment[],
  checks: readonly SkillCheck[],
): MoveUpLine | null {
  const advice = moveUpAdvice(child, assessments);
  const basis = assessments.find(({ assessment_id }) => assessment_id === advice.assessment_id);
  const check = moveUpCheckState(checks, child, '');
  const placement = placementSentence(advice, basis);
  if (check.state === 'NEEDS_CHECK') {
    if (!placement) return null;
    const notDone = 'Made-up word check not done yet';
    return { check: notDone, passed: null, is_ready: false, reason: placement };
  }
  const passed = check.state === 'PASSED';
  const takenOn = shortDay(check.assessed_on);
  const verdict = passed ? '✓' : `(under ${MOVE_UP_PASS_PCT}%)`;
  const sentence = `Made-up words ${check.pct}% on ${takenOn} (pass is ${MOVE_UP_PASS_PCT}%).`;
  const { subtest3_blend: read } =
    checks.find(({ id }) => id === check.diagnostic_id)?.subtests ?? {};
  const untaught = read?.left_out?.length ?? 0;
  const notCounted = untaught > 0 ? ` · ${countText(untaught, 'untaught one')} not counted` : '';
  const counts = countingWordCheck(child, assessments, checks).state === 'PASSED';
  return {
    check: `Made-up words ${check.pct}% ${verdict} · ${takenOn}${notCounted}`,
    passed,
    is_ready: passed && (!basis || (speaksForMove(advice) && counts)),
    reason: placement ? `${placement} ${sentence}` : sentence,
  };
}

/** A child sent to the lead teacher may have read worse since. Null without a result to go by. */
function placementSentence(advice: MoveUpAdvice, basis: Assessment | undefined): string | null {
  const to = advice.track && nextTrack(advice.track);
  if (!advice.track || !to || !basis?.computed_result) return null;
  if (advice.reasons.includes('REGROUPED')) return null;
  const verdict = speaksForMove(advice) ? 'met' : 'did not meet';
  const tracks = `${TRACK_NAMES[advice.track]} → ${TRACK_NAMES[to]}`;
  const level = basis.computed_result.assigned_level;
  return `Placement ${level} on ${shortDay(basis.assessed_on)} ${verdict} the ${tracks} mark.`;
}
