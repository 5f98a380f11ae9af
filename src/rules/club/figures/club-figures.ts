import { groupedBy } from '../../../base/grouped-by.ts';
import { waveSpan } from '../../assessment/big/assessment-windows.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import {
  compareAssessments,
  isRealAssessment,
  lastOfEachDay,
} from '../../assessment/placement/latest-results.ts';
import { assessedElsewhereOn } from '../../assessment/placement/newest-result.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { cycleForWeek, inWeekRange, type WeekRange } from '../../course/calendar/club-cycles.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { PLACEMENT_LEVELS, type PlacementLevel } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import { type BookLoan, loanOverview } from '../../stories/bank/book-loans.ts';
import { moveUpState } from '../move-up/move-up-state.ts';
import { latestPromotionDecisions, standsFor } from '../move-up/promotions.ts';

interface Result {
  readonly assessed_on: string;
  readonly week_number: number;
  readonly level: PlacementLevel;
}

/** What the levels of a club are counted from. */
interface PlacedChildren {
  readonly students: readonly Student[];
  readonly placements: readonly Assessment[];
  /** The club's first day. */
  readonly start_date: string;
}

/** Names a cycle by one of its weeks. */
interface StartOfCycle {
  readonly config: ClubConfig;
  readonly week: number;
}

/**
 * Each active child's real results, newest first; a child without one has an empty list. Of a newer result on another
 * device the child itself tells the day and the level.
 */
function resultsByChild({ students, placements, start_date }: PlacedChildren): Result[][] {
  const byId = groupedBy(placements.filter(isRealAssessment), ({ student_id }) => student_id);
  return students
    .filter(child => child.active)
    .map(child => {
      const own = (byId.get(child.student_id) ?? []).sort(compareAssessments);
      const results = own.flatMap(({ week_number, assessed_on, computed_result }) => {
        const level = computed_result?.assigned_level;
        return level ? { assessed_on, week_number, level } : [];
      });
      const assessed_on = assessedElsewhereOn(child, own);
      const { current_level: level } = child;
      if (assessed_on && level !== 'UNASSESSED') {
        results.unshift({ assessed_on, week_number: weekNumberOf(assessed_on, start_date), level });
      }
      return lastOfEachDay(results);
    });
}

export interface PlacementSummary {
  placed: number;
  total: number;
  moved_up: number;
  to_check: number;
  /** Children without a result in any week. */
  not_placed: number;
}

export function placementSummary(
  input: PlacedChildren & {
    readonly diagnostics: readonly SkillCheck[];
    readonly sessions: readonly ClassSession[];
    readonly range: WeekRange | null;
    /**
     * Then a child has moved up from the start that `levelsStartNow` shows. One that has none there counts from its first
     * result in the range, as all do without this.
     */
    readonly cycle?: StartOfCycle;
  },
): PlacementSummary {
  const { students, placements, diagnostics, sessions, range, cycle } = input;
  const all = resultsByChild(input);
  const inRange = all.map(results =>
    results.filter(result => inWeekRange(result.week_number, range)),
  );
  const starts = cycle ? startResults(all, cycle) : [];
  return {
    placed: inRange.filter(results => results.length > 0).length,
    total: all.length,
    moved_up: inRange.filter((results, i) => hasRisen(results, starts[i])).length,
    to_check: moveUpToCheck(students, placements, diagnostics, latestPromotionDecisions(sessions))
      .length,
    not_placed: all.filter(results => results.length === 0).length,
  };
}

function hasRisen(newestFirst: readonly Result[], start = newestFirst.at(-1)): boolean {
  const [newest] = newestFirst;
  if (!newest || !start) return false;
  return PLACEMENT_LEVELS.indexOf(newest.level) > PLACEMENT_LEVELS.indexOf(start.level);
}

export type LevelTotals = Record<PlacementLevel | 'total', number>;

export interface LevelsStartNow {
  start: LevelTotals;
  now: LevelTotals;
  /** Some children were tested after the club’s first week. */
  has_late_starts?: true;
}

/** The children's levels at the start of the cycle and now. */
export function levelsStartNow(input: PlacedChildren & StartOfCycle): LevelsStartNow {
  const all = resultsByChild(input);
  const start = startResults(all, input);
  return {
    start: countLevels(start),
    now: countLevels(all.map(results => results[0])),
    ...(start.some(result => result && result.week_number > 1) && { has_late_starts: true }),
  };
}

/** The result with which each child began the cycle, if any. */
function startResults(all: readonly Result[][], { config, week }: StartOfCycle) {
  const { from, to } = startWindow(config, week);
  return all.map(
    results =>
      results.findLast(({ week_number }) => week_number >= from && week_number <= to) ??
      // Whoever did the End round just before isn't tested anew, and yet has a level.
      results.find(({ week_number }) => week_number < from),
  );
}

/**
 * The weeks of the Start round, as the tests take more than one Saturday. The first cycle also starts with what was
 * found out before it.
 */
function startWindow(config: ClubConfig, week: number): { from: number; to: number } {
  const cycle = cycleForWeek(config, week)?.cycle;
  return {
    from: cycle && cycle.cycle_no > 1 ? cycle.start_week : Number.NEGATIVE_INFINITY,
    to: waveSpan(config, 'BASELINE', week).to_week,
  };
}

function countLevels(results: readonly (Result | undefined)[]): LevelTotals {
  const totals: LevelTotals = { L0: 0, L1: 0, L2: 0, L3: 0, L4: 0, total: 0 };
  for (const result of results) {
    if (!result) continue;
    totals[result.level]++;
    totals.total++;
  }
  return totals;
}

/** Ready children who still need the made-up word check, or to be sent to the lead teacher. */
export function moveUpToCheck(
  children: readonly Student[],
  assessments: readonly Assessment[],
  checks: readonly SkillCheck[],
  decisions: ReadonlyMap<string, PromotionDecision>,
): { student: Student; step: 'RUN_CHECK' | 'SEND' }[] {
  const byChild = groupedBy(assessments, ({ student_id }) => student_id);
  return children.flatMap(student => {
    if (!student.active) return [];
    const own = byChild.get(student.student_id) ?? [];
    const { step, basis } = moveUpState(student, own, checks);
    if (step !== 'RUN_CHECK' && step !== 'SEND') return [];
    return standsFor(decisions.get(student.student_id), student, basis) ? [] : [{ student, step }];
  });
}

/** `library` is passed through, for the panel that shows the three figures together. */
export function bookLoanFigures<Library>(
  loans: readonly BookLoan[],
  today: string,
  library: Library,
): { out: number; overdue: number; library: Library } {
  const { out, overdue_count } = loanOverview(loans, today);
  return { out: out.length, overdue: overdue_count, library };
}
