/*
 * Turns the club's records into a report of texts for a range of days. The range is settled and
 * the records are filtered first, weekCounts then gives true numbers for each week, and the hiding
 * of small counts comes last. That order matters: totals and the ranking of tags need true
 * numbers, which the hidden texts no longer give. The teams describe the children as they are now,
 * whatever the range, while the weekly rows and the tags follow the range.
 */
import { sum } from '../../../base/sum.ts';
import { type RoundWeeks, roundWeeksOf } from '../../assessment/big/assessment-windows.ts';
import { DEFAULT_BENCHMARK, type WaveBenchmark } from '../../assessment/big/wave-summary.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { spacedReviewSummary } from '../../assessment/sounds/mastery.ts';
import { type QuizAttempt, withoutRemoved } from '../../assessment/sounds/quiz-attempt.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { ERROR_TAGS, type ErrorTag, PLACEMENT_LEVELS } from '../../model/club-constants.ts';
import { mondayOfWeek, weekNumberOf } from '../../model/club-weeks.ts';
import type { GroupCode } from '../../model/levels.ts';
import type { ChildLevel, Student } from '../../model/student.ts';
import { type DateRange, inDateRange } from '../date-range.ts';
import {
  bigAssessmentTables,
  type SummaryPair,
  type SummaryRound,
} from './big-assessment-tables.ts';
import { suppressCount, suppressCounts, suppressShare } from './small-counts.ts';
import { type ReportRecords, type WeekCounts, weekCounts } from './week-counts.ts';

/**
 * A child with no result by the end of a week has the level UNASSESSED. Without that key the child
 * would count in on_list but in none of the levels.
 */
export const REPORT_LEVEL_KEYS: readonly ChildLevel[] = [...PLACEMENT_LEVELS, 'UNASSESSED'];

/**
 * Sets the order of the teams in the report; null collects the active children who have no group.
 * A group missing from this list would drop out of teams_now without an error.
 */
const REPORT_GROUPS = ['UGO_A', 'UGO_A1', 'UGO_A2', 'ODUM_B', 'MIXED_BC', 'ENYI_C', null] as const;

/** Every count is a text with the small ones hidden, so that no screen or file can give one away. */
export interface SummaryReport {
  from: string;
  to: string;
  weeks: SummaryWeekRow[];
  teams_now: { group: GroupCode | null; children: string }[];
  common_tags: { tag: ErrorTag; children: string }[];
  /**
   * moved_up adds up the weeks, and a child counts once within a week. One who is promoted in week
   * 3 and again in week 9 therefore adds 2.
   */
  totals: { assessments: string; moved_up: string; spaced_review: string };
  wave_benchmark: WaveBenchmark;
  /** As the club has planned them now. */
  wave_weeks: RoundWeeks;
  waves: SummaryRound[];
  wave_pairs: SummaryPair[];
}

export interface SummaryWeekRow {
  week: number;
  /** The week's Monday. */
  starts: string;
  on_list: string;
  marked: string;
  /**
   * The share of the marked children who were present, not of those on the list: 8 present of 10
   * marked is 8 of 10 even with 14 on the list.
   */
  attendance: string;
  levels: Record<ChildLevel, string>;
  assessments: string;
  moved_up: string;
  spaced_review: string;
}

export interface SummaryReportInput {
  start_date: string;
  /** Says where the 24-week cycles begin. */
  config: ClubConfig;
  students: readonly Student[];
  assessments: readonly Assessment[];
  class_sessions: readonly ClassSession[];
  quiz_attempts?: readonly QuizAttempt[];
  range: DateRange;
  today: string;
  wave_benchmark?: WaveBenchmark;
}

export function buildSummaryReport(input: SummaryReportInput): SummaryReport {
  const { config, wave_benchmark = DEFAULT_BENCHMARK } = input;
  const records = reportRecords(input);
  const { from, to, students, assessments } = records;
  // Throws a RangeError for a range of more than 20 × 53 = 1060 weeks, and then there is no report
  // at all.
  const weeks = weekCounts(records);
  const review = spacedReviewSummary(records.answers);
  return {
    from,
    to,
    weeks: weeks.map(weekRow),
    teams_now: teamsNow(students),
    common_tags: commonTags(assessments),
    totals: {
      assessments: suppressCount(sum(weeks.map(week => week.assessments))),
      moved_up: suppressCount(sum(weeks.map(week => week.moved_up))),
      spaced_review: suppressShare(review.independent, review.spaced),
    },
    wave_benchmark,
    wave_weeks: roundWeeksOf(config),
    ...bigAssessmentTables({
      students,
      assessments,
      config,
      benchmark: wave_benchmark,
    }),
  };
}

/** An open range runs from the Monday of week 1 to today. */
export function reportRange({ from, to }: DateRange, startDate: string, today: string) {
  return { from: from ?? mondayOfWeek(1, startDate), to: to ?? today };
}

function reportRecords(input: SummaryReportInput): ReportRecords {
  const { start_date, students, quiz_attempts = [] } = input;
  const range = reportRange(input.range, start_date, input.today);
  // Many clubs test at enrolment, before their first week: those results belong to it.
  const beginsInWeek1 = weekNumberOf(range.from, start_date) <= 1;
  // Only results lose the lower limit; sessions and answers keep it. With a range from 2026-01-05
  // in week 1, a result of 2025-12-20 still counts, and weekCounts puts it in week 1.
  const ofResults = beginsInWeek1 ? { ...range, from: null } : range;
  const known = new Set(students.map(child => child.student_id));
  // Has no limit of dates, because a child's level in the first week may rest on a result from
  // long before the range.
  const history = input.assessments.filter(
    record => isRealAssessment(record) && known.has(record.student_id),
  );
  return {
    ...range,
    start_date,
    students,
    history,
    assessments: history.filter(record => inDateRange(record.assessed_on, ofResults)),
    sessions: input.class_sessions.filter(session => inDateRange(session.session_date, range)),
    answers: withoutRemoved(quiz_attempts).filter(
      answer => known.has(answer.student_id) && inDateRange(answer.answered_on, range),
    ),
  };
}

function weekRow({ week, starts, levels, review, ...counts }: WeekCounts): SummaryWeekRow {
  return {
    week,
    starts,
    on_list: suppressCount(levels.length),
    marked: suppressCount(counts.marked),
    attendance: suppressShare(counts.present, counts.marked),
    levels: suppressCounts(REPORT_LEVEL_KEYS, key => levels.filter(level => level === key).length),
    assessments: suppressCount(counts.assessments),
    moved_up: suppressCount(counts.moved_up),
    spaced_review: suppressShare(review.independent, review.spaced),
  };
}

function teamsNow(students: readonly Student[]): SummaryReport['teams_now'] {
  return REPORT_GROUPS.flatMap(group => {
    const count = students.filter(child => child.active && child.current_group === group).length;
    // A team without active children gets no row, whereas a small team keeps its row with its
    // count hidden.
    return count > 0 ? [{ group, children: suppressCount(count) }] : [];
  });
}

function commonTags(assessments: readonly Assessment[]): SummaryReport['common_tags'] {
  return ERROR_TAGS.map(tag => {
    const marked = assessments.filter(record => record.tag_counts[tag] > 0);
    // Counts children, not results: one child with the tag in three assessments adds 1. Sorting
    // has to come before suppressCount, while the counts are still numbers; equal counts stay in
    // the order of ERROR_TAGS.
    return { tag, count: new Set(marked.map(record => record.student_id)).size };
  })
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count)
    .map(({ tag, count }) => ({ tag, children: suppressCount(count) }));
}
