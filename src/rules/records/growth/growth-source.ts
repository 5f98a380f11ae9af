/*
 * Holds the records that growth is read from, and the shared ways of reading skill checks and
 * naming levels. Completed checks are picked and ordered for one child, and a check can then be
 * broken down into a status and a percentage for each subtest. The percentages come from counts of
 * right and asked items, and understanding is counted in its own way.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { percentOf } from '../../../base/figure-text.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import {
  countedResponses,
  type PartStatus,
  partResult,
  subtestStatus,
} from '../../assessment/skill/part-results.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import {
  SKILL_CHECK_PARTS,
  SUBTESTS,
  type Subtest,
  subtestOfPart,
} from '../../assessment/skill/skill-enums.ts';
import { type Answers, answersByKind } from '../../assessment/skill/skill-scoring.ts';
import type { SoundCellState } from '../../assessment/sounds/sound-matrix.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { PlacementLevel } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';

/** What a child's growth is read from. */
export interface GrowthSource {
  student: Student;
  sessions: readonly ClassSession[];
  assessments: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
  today: string;
}

export interface ChildSound {
  sound: string;
  state: SoundCellState;
}

export interface GrowthSourceWithSounds extends GrowthSource {
  /** In teaching order; null while they are unknown. */
  sounds: readonly ChildSound[] | null;
}

export const LEVEL_WORDS: Readonly<Record<PlacementLevel, string>> = {
  L0: 'Pre-letters',
  L1: 'Letters',
  L2: 'Words',
  L3: 'Paragraph',
  L4: 'Story',
};

/** `L2 (Words)` */
export function levelWithWord(level: PlacementLevel): string {
  return `${level} (${LEVEL_WORDS[level]})`;
}

/** Oldest first. */
export function completedSkillChecks(
  studentId: string,
  checks: readonly SkillCheck[],
): SkillCheck[] {
  // A completed check without computed results is left out too. Checks from one day are ordered by
  // their last update and then by id, so the order never depends on how the list came in. The
  // filters make a new array, so the sort doesn't touch the caller's list.
  return checks
    .filter(check => check.student_id === studentId)
    .filter(check => check.status === 'COMPLETED' && check.computed)
    .sort(
      (a, b) =>
        compareCodeUnits(a.assessed_on, b.assessed_on) ||
        compareCodeUnits(a.updated_at, b.updated_at) ||
        compareCodeUnits(a.id, b.id),
    );
}

export interface SkillResult {
  id: Subtest;
  /** Null for a part that wasn't done. */
  status: PartStatus | null;
  /** Of all the part's items that count, also those that the child didn't reach; of questions, those asked. */
  pct: number | null;
}

/**
 * Gives an entry for every subtest, in the order of SUBTESTS, also for those that weren't done. A
 * subtest may have several parts; their responses are pooled before the percentage is taken, so a
 * longer part weighs more.
 */
export function skillParts({ subtests }: SkillCheck): SkillResult[] {
  return SUBTESTS.map(id => {
    const responses = SKILL_CHECK_PARTS.filter(part => subtestOfPart(part) === id).flatMap(part =>
      countedResponses(partResult(subtests, part)),
    );
    // Questions are scored by kind, so they can't go through the plain item count.
    const { right, asked } =
      id === 'subtest5_understand' ? answersOf(responses) : itemsOf(responses);
    return { id, status: subtestStatus(subtests, id), pct: percentOf(right, asked) };
  });
}

/**
 * A null response is not right but still counts as asked: one right, one wrong and two null make 1
 * of 4, or 25%.
 */
function itemsOf(responses: readonly (boolean | null)[]): Answers {
  return { right: responses.filter(Boolean).length, asked: responses.length };
}

/** Without the retelling, which is not scored. */
function answersOf(responses: readonly (boolean | null)[]): Answers {
  // Adds the counts and doesn't average two percentages: 2 of 3 literal and 1 of 2 inferential
  // make 3 of 5, or 60%.
  const { literal, inferential } = answersByKind(responses);
  return {
    right: literal.right + inferential.right,
    asked: literal.asked + inferential.asked,
  };
}
