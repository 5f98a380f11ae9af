/*
 * Turns placement results and made-up word checks into the evidence text shown for a child, keyed
 * by student id. Both record lists are grouped by child first, so that one pass over the children
 * can hand each its own share. The line itself joins two sources: the move-up advice, which yields
 * a placement sentence, and the state of the word check. A child with neither gets no entry in the
 * map, so callers must expect gaps.
 */
import { shortDay } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import type { Student } from '../../model/student.ts';
import { TRACK_NAMES } from '../../model/tracks.ts';
import { type MoveUpAdvice, moveUpAdvice } from './move-up-advice.ts';
import { moveUpCheckState } from './move-up-check.ts';

/** What the session review prints under a child as evidence for a move up. */
export interface MoveUpLine {
  /**
   * Short form for display: the percentage, the verdict and the day, or a note that the check is
   * still to be done.
   */
  check: string;
  /** Null without a check. */
  passed: boolean | null;
  /**
   * Holds the placement sentence, the word check sentence, or both with the placement first.
   */
  reason: string;
}

/** A line for each child who is ready or has taken the made-up word check. */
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
    // Null means that there is nothing to show, so the child is left out and not stored with an
    // empty line.
    if (line) lines.set(child.student_id, line);
  }
  return lines;
}

function moveUpLine(
  child: Student,
  assessments: readonly Assessment[],
  checks: readonly SkillCheck[],
): MoveUpLine | null {
  const advice = moveUpAdvice(child, assessments);
  const check = moveUpCheckState(checks, child.student_id, '');
  const placement = placementSentence(advice, assessments);
  // This state has to be dealt with before the percentage and date are read below. Without a
  // placement sentence the child isn't ready either, so there is no line at all.
  if (check.state === 'NEEDS_CHECK') {
    if (!placement) return null;
    return { check: 'Made-up word check not done yet', passed: null, reason: placement };
  }
  // With the open state gone, whatever isn't PASSED is shown as under the mark.
  const passed = check.state === 'PASSED';
  const takenOn = shortDay(check.assessed_on);
  // A child at 60% who failed gets "Made-up words 60%", then the pass mark in brackets, then the
  // day; one who passed gets the tick in place of the brackets.
  const verdict = passed ? '✓' : `(under ${MOVE_UP_PASS_PCT}%)`;
  const sentence = `Made-up words ${check.pct}% on ${takenOn} (pass is ${MOVE_UP_PASS_PCT}%).`;
  return {
    check: `Made-up words ${check.pct}% ${verdict} · ${takenOn}`,
    passed,
    reason: placement ? `${placement} ${sentence}` : sentence,
  };
}

/** Null for a child who isn't ready. */
function placementSentence(
  advice: MoveUpAdvice,
  assessments: readonly Assessment[],
): string | null {
  // The advice names its result only by id, so the record is looked up again for its level and
  // date.
  const basis = assessments.find(({ assessment_id }) => assessment_id === advice.assessment_id);
  // The sentence needs both tracks and a computed level. If one of them is lacking, the child
  // counts as not ready here, and only a word check already taken can still give it a line.
  if (!advice.track || !advice.to_track || !basis?.computed_result) return null;
  const tracks = `${TRACK_NAMES[advice.track]} → ${TRACK_NAMES[advice.to_track]}`;
  const level = basis.computed_result.assigned_level;
  return `Placement ${level} on ${shortDay(basis.assessed_on)} met the ${tracks} mark.`;
}
