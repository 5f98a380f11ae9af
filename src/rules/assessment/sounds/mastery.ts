/*
 * Works out from quiz attempts how well skills are remembered, for one child and for a whole club.
 * For one child it replays the attempts on a skill in time order, moving a status up on passes and
 * down on misses. For the club it groups a week's spaced reviews by skill and keeps those that too
 * many children missed. Ratings go through effectiveRating throughout, so a stored rating should
 * not be compared directly.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { RETENTION_STAGES, type RetentionStage } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { effectiveRating, isSpacedReview, type QuizAttempt } from './quiz-attempt.ts';

/** How far one skill has settled in a child's memory. */
export interface SkillMastery {
  status: RetentionStage;
  last_tested_at: string | null;
  same_day_passes: number;
  /** Days with a passed review since the last one that was not passed. */
  review_7d_streak: number;
  /**
   * Counts the whole history; a miss does not set it back.
   */
  review_14d_passes: number;
  /**
   * Null unless the skill is durable now.
   */
  durable_mastery_at: string | null;
  attempt_count: number;
}

export interface WeakSkill {
  skill_id: string;
  attempts: number;
  needs_support: number;
  /** Share of the attempts that needed support. */
  ratio: number;
}

const MIN_WEAK_ATTEMPTS = 4;
/**
 * The share must be above this: of four attempts, one miss (0.25) is not enough and two (0.5) are.
 */
const WEAK_RATIO = 0.35;

/** Replays a child's attempts on one skill from the first to the last. */
export function masteryLadder(attempts: readonly QuizAttempt[]): SkillMastery {
  // Sorts a copy, since the input is read-only. The attempt id settles equal times, so the same
  // attempts give the same result in whatever order they arrive.
  const inOrder = [...attempts].sort(
    (a, b) =>
      compareCodeUnits(a.created_at, b.created_at) || compareCodeUnits(a.attempt_id, b.attempt_id),
  );
  let status: RetentionStage = 'EXPOSED';
  let same_day_passes = 0;
  let review_14d_passes = 0;
  let durable_mastery_at: string | null = null;
  // Holds days, not attempts, so two passes on one day count as one.
  let reviewDays = new Set<string>();
  let hasReadNewWord = false;
  const endStreak = () => {
    reviewDays = new Set();
    hasReadNewWord = false;
  };

  for (const attempt of inOrder) {
    const isSpaced = isSpacedReview(attempt);
    const rating = effectiveRating(attempt);
    if (rating === 'NEEDS_SUPPORT') {
      // A mastered skill falls only to RETAINING, so it takes a second miss in a row to reach
      // EXPOSED.
      status = status === 'DURABLE_MASTERY' ? 'RETAINING' : 'EXPOSED';
      endStreak();
    } else if (rating === 'WITH_PROMPT') {
      // Help in a review ends the streak but leaves the status alone. Help on the day of teaching
      // changes neither.
      if (isSpaced) endStreak();
    } else if (!isSpaced) {
      same_day_passes += 1;
      // Raises the status to SHORT_TERM at least, so a same-day pass does not pull a higher stage
      // down.
      status = atLeast(status, 'SHORT_TERM');
    } else {
      reviewDays.add(attempt.answered_on);
      hasReadNewWord ||= attempt.is_transfer_item;
      const isLongAfter = attempt.quiz_context === 'REVIEW_14D_PLUS';
      if (isLongAfter) review_14d_passes += 1;
      // A pass after 14 days or more is enough alone. Otherwise it takes passes on two days, at
      // least one of them with a new word: a new word on day 1 and a plain pass on day 2 make the
      // skill durable on day 2.
      const isDurable = isLongAfter || (reviewDays.size >= 2 && hasReadNewWord);
      status = atLeast(status, isDurable ? 'DURABLE_MASTERY' : 'RETAINING');
    }
    // Runs after each attempt. It keeps the date on which mastery was reached while the skill
    // stays durable, and clears it on a relapse so that the next mastery gets a new date.
    durable_mastery_at =
      status === 'DURABLE_MASTERY' ? (durable_mastery_at ?? attempt.created_at) : null;
  }
  return {
    status,
    last_tested_at: inOrder.at(-1)?.created_at ?? null,
    same_day_passes,
    review_7d_streak: reviewDays.size,
    review_14d_passes,
    durable_mastery_at,
    attempt_count: inOrder.length,
  };
}

/**
 * Depends on RETENTION_STAGES running from the weakest stage to the strongest.
 */
function atLeast(stage: RetentionStage, lowest: RetentionStage): RetentionStage {
  return RETENTION_STAGES.indexOf(stage) < RETENTION_STAGES.indexOf(lowest) ? lowest : stage;
}

/** What to teach again: the skills that many children had lost by a week's reviews, worst first. */
export function weakSkillsOfWeek(attempts: readonly QuizAttempt[], week: number): WeakSkill[] {
  // Only spaced reviews count, so misses on the day of teaching do not mark a skill as weak.
  const bySkill = groupedBy(
    attempts.filter(attempt => attempt.week_number === week && isSpacedReview(attempt)),
    attempt => attempt.skill_id,
  );
  return [...bySkill]
    .map(([skill_id, ofSkill]) => {
      const needs_support = ofSkill.filter(a => effectiveRating(a) === 'NEEDS_SUPPORT').length;
      const ratio = needs_support / ofSkill.length;
      return { skill_id, attempts: ofSkill.length, needs_support, ratio };
    })
    .filter(skill => skill.attempts >= MIN_WEAK_ATTEMPTS && skill.ratio > WEAK_RATIO)
    .sort((a, b) => b.ratio - a.ratio || compareCodeUnits(a.skill_id, b.skill_id));
}

export function spacedReviewSummary(attempts: readonly QuizAttempt[]): {
  spaced: number;
  independent: number;
  /** Null without spaced reviews. */
  ratio: number | null;
} {
  const reviews = attempts.filter(isSpacedReview);
  const spaced = reviews.length;
  // Answers given with a prompt stay in the total but not in this count, so they lower the ratio.
  const independent = reviews.filter(a => effectiveRating(a) === 'INDEPENDENT').length;
  return { spaced, independent, ratio: spaced > 0 ? independent / spaced : null };
}

/** The children on the mastery watch: a lead who decides on their move-up takes the flag off. */
export function masteryWatchIds(children: readonly Student[]): Set<string> {
  // Needs both the record and the flag. The record can stay after the flag is taken off, so alone
  // it does not mean that the child is still watched.
  const watched = children.filter(
    child => child.mastery_watch && child.active_flags.includes('FLAG_PROMOTION_WATCH'),
  );
  return new Set(watched.map(child => child.student_id));
}
