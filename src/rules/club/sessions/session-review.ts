/*
 * Works out the review figures of one club week and writes them into a session's huddle summary.
 * The figures are gathered from students, assessments and sessions, cut down to the part that a
 * session keeps, and then laid over the summary already stored, together with the promotion
 * decisions. Recording a decision takes the same path, so it also rewrites the stored figures from
 * the basis passed in. The session given is not changed; callers get a new one and have to store
 * it.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { latestRealByStudent } from '../../assessment/placement/latest-results.ts';
import { type LevelCounts, levelCounts } from '../../assessment/placement/level-counts.ts';
import { resultFlags } from '../../assessment/placement/placement-result.ts';
import type { ClassSession, HuddleSummary, PromotionDecision } from '../../model/class-session.ts';
import {
  ACCENT_TAGS,
  type AccentTag,
  DECODING_TAGS,
  type DecodingTag,
} from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import {
  type PromotionRow,
  promotionDecisionsOf,
  promotionRows,
  reviewOfDecisions,
} from '../move-up/promotions.ts';
import { assessmentsOfWeek, isInWeek, sessionsOfWeek } from './records-of-week.ts';
import { nextWeekFocus } from './spotlight-tags.ts';

export interface TagCount<Tag extends string = string> {
  tag: Tag;
  count: number;
}

export interface TopTags {
  error: TagCount<DecodingTag>[];
  accent: TagCount<AccentTag>[];
}

/** The figures of one club week. */
export interface HuddleWeekInputs {
  queue: PromotionRow[];
  newRoteIds: string[];
  top: TopTags;
  parity: LevelCounts;
  /**
   * Null when no session of the week has stored both its chosen tags and the time of that choice.
   */
  focus: string[] | null;
}

/** What a session keeps of them. */
export interface HuddleSummaryBasis {
  top: TopTags;
  newRoteIds: string[];
  parityPassed: boolean;
}

export function huddleWeekInputs(input: {
  week: number;
  students: readonly Student[];
  assessments: readonly Assessment[];
  sessions: readonly ClassSession[];
  layout: string;
}): HuddleWeekInputs {
  const { week, students, assessments, sessions, layout } = input;
  // Only the tag and level counts use this narrowed list. The rote check needs all assessments,
  // since it compares the week with what came before.
  const ofWeek = assessmentsOfWeek(assessments, week);
  return {
    queue: promotionRows(students, assessments, sessionsOfWeek(sessions, week), layout),
    newRoteIds: newRoteMemorizers(students, assessments, week).map(child => child.student_id),
    top: topTags(ofWeek),
    parity: levelCounts(ofWeek),
    focus: nextWeekFocus(sessions, week),
  };
}

/** Active children who read from memory this week and didn't at their last result before. */
export function newRoteMemorizers(
  children: readonly Student[],
  assessments: readonly Assessment[],
  week: number,
): Student[] {
  const now = roteReaders(assessmentsOfWeek(assessments, week));
  // An assessment that `isInWeek` accepts is left out here even if its `week_number` is lower, so
  // the week's own results can't hide a new case.
  const before = roteReaders(
    assessments.filter(assessment => !isInWeek(assessment, week) && assessment.week_number < week),
  );
  // A child without an earlier result is not in `before`, so a first flagged result counts as new.
  // Only one earlier result counts for each child: flagged in week 2, clear in week 3 and flagged
  // in week 4 is new again in week 4. The filter makes a new array, so the sort leaves the
  // caller's list in its order.
  return children
    .filter(child => child.active && now.has(child.student_id) && !before.has(child.student_id))
    .sort((a, b) => compareCodeUnits(a.learner_code, b.learner_code));
}

function roteReaders(assessments: readonly Assessment[]): Set<string> {
  const latest = [...latestRealByStudent(assessments).values()];
  // A child whose picked result has no `computed_result` counts as not flagged; no older result is
  // looked up instead.
  const flagged = latest.filter(
    ({ computed_result }) =>
      computed_result && resultFlags(computed_result).includes('FLAG_ROTE_MEMORIZER'),
  );
  return new Set(flagged.map(assessment => assessment.student_id));
}

/** The two most frequent tags of each kind over every child's latest result. */
export function topTags(assessments: readonly Assessment[]): TopTags {
  // One result for each child, so a child who was tested twice doesn't add tags twice.
  const latest = [...latestRealByStudent(assessments).values()];
  // Tags that nobody has are dropped before the cut, so the list can have fewer than two entries.
  // The sort is stable, so equal counts keep the order of the tag list: counts of 3, 5 and 3 give
  // the second tag, then the first.
  const topOf = <Tag extends AccentTag | DecodingTag>(tags: readonly Tag[]): TagCount<Tag>[] =>
    tags
      .map(tag => ({
        tag,
        count: latest.reduce((sum, { tag_counts }) => sum + (tag_counts[tag] ?? 0), 0),
      }))
      .filter(({ count }) => count > 0)
      .sort((a, b) => b.count - a.count)
      .slice(0, 2);
  return { error: topOf(DECODING_TAGS), accent: topOf(ACCENT_TAGS) };
}

export function huddleSummaryBasis(inputs: HuddleWeekInputs): HuddleSummaryBasis {
  return { top: inputs.top, newRoteIds: inputs.newRoteIds, parityPassed: inputs.parity.passed };
}

/**
 * The stored summary is spread first, so fields that nothing after it sets, keep their values. The
 * figures of the basis come last and replace older ones.
 */
export function buildHuddleSummary(
  session: ClassSession,
  basis: HuddleSummaryBasis,
  decisions: readonly PromotionDecision[] = promotionDecisionsOf(session),
): HuddleSummary {
  return {
    ...session.huddle_summary,
    ...reviewOfDecisions(decisions),
    top_accent_tags: basis.top.accent.map(({ tag }) => tag),
    top_error_tags: basis.top.error.map(({ tag }) => tag),
    new_rote_memorizer_ids: [...basis.newRoteIds],
    parity_check_passed: basis.parityPassed,
  };
}

/** A child has one decision in a session: a new one takes the place of the old. */
export function setPromotionDecision(
  session: ClassSession,
  decision: PromotionDecision,
  basis: HuddleSummaryBasis,
): ClassSession {
  // The new decision goes to the end of the list, also when it replaces an earlier one. The list
  // has to be passed on explicitly, because the default of `buildHuddleSummary` would read the old
  // decisions from the session.
  const others = promotionDecisionsOf(session).filter(
    ({ student_id }) => student_id !== decision.student_id,
  );
  return {
    ...session,
    huddle_summary: buildHuddleSummary(session, basis, [...others, decision]),
  };
}

/** The session whose review covers an assessment: its own, else the latest of its week. */
export function reviewSessionFor(
  sessions: readonly ClassSession[],
  assessment: Pick<Assessment, 'class_session_id' | 'week_number'>,
): ClassSession | null {
  const ofWeek = sessionsOfWeek(sessions, assessment.week_number);
  // Searched among the sessions of the assessment's week only. An id that points to a session of
  // another week falls through to the latest one below.
  const own = ofWeek.find(session => session.class_session_id === assessment.class_session_id);
  if (own) return own;
  // Of two sessions on the same date the first in the list stays, as only a later date replaces
  // it. The result is null when the week has no session.
  return ofWeek.reduce<ClassSession | null>(
    (latest, session) => (!latest || session.session_date > latest.session_date ? session : latest),
    null,
  );
}
