/*
 * Turns a child's records into a model that can be drawn on one time axis: placements, bands of
 * tiers, skill checks, sessions and home practice. The builder finds the earliest activity, fixes
 * the axis from it and then measures the lanes against that axis, so the axis has to come first.
 * Positions are in weeks, with a day as one seventh. Dates are compared as plain strings, which
 * works because they are written year first. Tier bands are cut to fit the axis, while the other
 * lanes drop what lies outside it.
 */
import { clamp } from '../../../base/clamp.ts';
import { dateOfDay, dayNumberOf, shortDay, weekdayIndex } from '../../../base/dates.ts';
import type { SkillCheckFormId } from '../../assessment/skill/skill-enums.ts';
import { realPlacements } from '../../club/move-up/move-up-advice.ts';
import { clubDays } from '../../club/sessions/club-days.ts';
import { homePractisedSessions } from '../../club/sessions/home-ticks.ts';
import { returneeStatus } from '../../course/buddies/returnees.ts';
import type { AttendanceStatus } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { PlacementLevel } from '../../model/club-constants.ts';
import { fullLevelName } from '../../model/levels.ts';
import { bySessionOrder } from '../../model/session-order.ts';
import type { ClubTier } from '../../model/tiers.ts';
import { type GrowthStep, growthPath } from './growth-path.ts';
import {
  completedSkillChecks,
  type GrowthSource,
  type SkillResult,
  skillParts,
} from './growth-source.ts';

/**
 * The current week is one of these: the earliest possible start is the Monday 47 weeks before this
 * week's Monday.
 */
export const CHART_WEEKS = 48;

/** `x` counts weeks from the first day of the chart. */
interface OnDay {
  date: string;
  x: number;
}

export interface GrowthAxis {
  /** A Monday. */
  start: string;
  /** The end of today. */
  today_x: number;
  months: { x: number; label: string }[];
  /** The child's first activity lies before `start`. */
  trimmed: boolean;
}

export interface TierBand extends GrowthStep {
  label: string;
  x: number;
  x_end: number;
}

export interface ChartCheck extends OnDay {
  diagnostic_id: string;
  form: SkillCheckFormId;
  /**
   * True for a move-up check, which is told by its purpose and not by its form.
   */
  alien_only: boolean;
  skills: SkillResult[];
}

export interface ChartSession extends OnDay {
  session_id: string;
  /** Null when the child wasn't marked. */
  status: AttendanceStatus | null;
  returnee: boolean;
}

/** Every lane is oldest first. */
export interface GrowthChartModel {
  axis: GrowthAxis;
  placements: (OnDay & { assessment_id: string; level: PlacementLevel; big: boolean })[];
  placement_before: PlacementLevel | null;
  moves: TierBand[];
  checks: ChartCheck[];
  sessions: ChartSession[];
  home: (OnDay & { session_id: string })[];
  /**
   * A lane can be empty here although its list is not: sessions without a single mark count as
   * empty. Placements don't count as empty when there is one from before the axis.
   */
  empty: Record<'placements' | 'moves' | 'checks' | 'sessions' | 'home', boolean>;
}

export function buildGrowthChart(source: GrowthSource): GrowthChartModel {
  const { today, student } = source;
  const id = student.student_id;
  const results = levelSteps(source);
  const completed = completedSkillChecks(id, source.diagnostics);
  // Null also stands for a session that has no record of this child. The function serves as a
  // filter below, where null drops the session.
  const statusAt = (session: ClassSession) =>
    session.attendance_records.find(mark => mark.student_id === id)?.status ?? null;

  const days = clubDays(source.sessions);
  // The earliest date wins, whichever kind of record it comes from. Unmarked sessions don't count,
  // or the chart would begin with club days from before the child came. With no date up to today
  // this is undefined, and the axis then starts in the current week.
  const [firstActivity] = [
    ...days.filter(statusAt).map(session => session.session_date),
    ...[...results, ...completed].map(record => record.assessed_on),
  ]
    .filter(date => date <= today)
    .sort();
  const axis = axisOf(firstActivity ?? today, today);
  const isShown = (date: string) => axis.start <= date && date <= today;
  const on = (date: string): OnDay => ({ date, x: weeksFrom(axis.start, date) });

  const placements = results
    .filter(result => isShown(result.assessed_on))
    .map(({ assessed_on, ...result }) => ({ ...result, ...on(assessed_on) }));
  // Found only on a trimmed axis: otherwise the axis starts on or before the oldest result. It is
  // the level that the child brought into the chart.
  const before = results.findLast(result => result.assessed_on < axis.start);
  const moves = tierBands(growthPath(source).path, axis);
  const checks = completed
    .filter(check => isShown(check.assessed_on))
    .map(check => ({
      diagnostic_id: check.id,
      ...on(check.assessed_on),
      form: check.form_id,
      alien_only: check.purpose === 'MOVE_UP_CHECK',
      skills: skillParts(check),
    }));
  // Club days before the first activity stay out even when they fall in the same week; unmarked
  // days after it stay in with a null status. The filter makes a new array, so the sort doesn't
  // reorder `days`, which is passed on whole to returneeStatus, with the days before the axis too.
  const sessions = days
    .filter(({ session_date: date }) => firstActivity && date >= firstActivity && isShown(date))
    .sort(bySessionOrder)
    .map(session => ({
      session_id: session.class_session_id,
      ...on(session.session_date),
      status: statusAt(session),
      returnee: returneeStatus(id, session, days).returnee,
    }));
  const home = homePractisedSessions(source.sessions, id, today)
    .filter(session => isShown(session.session_date))
    .map(session => ({ session_id: session.class_session_id, ...on(session.session_date) }));

  return {
    axis,
    placements,
    placement_before: before?.level ?? null,
    moves,
    checks,
    sessions,
    home,
    empty: {
      placements: placements.length === 0 && !before,
      moves: moves.length === 0,
      checks: checks.length === 0,
      sessions: sessions.every(session => session.status === null),
      home: home.length === 0,
    },
  };
}

/** Oldest first. */
function levelSteps({ student, assessments }: GrowthSource) {
  // The newest come first here, hence the reverse, which acts on the mapped copy and not on the
  // list it was given.
  return realPlacements(student.student_id, assessments)
    .map(({ assessment_id, assessed_on, computed_result, wave }) => ({
      assessment_id,
      assessed_on,
      level: computed_result.assigned_level,
      big: Boolean(wave),
    }))
    .reverse();
}

/**
 * Both ends are whole days, so today itself adds one. With a first activity on a Friday and today
 * the Wednesday after, the axis starts on the Monday before that Friday and holds 10 days, so
 * `today_x` is 10/7.
 */
function axisOf(firstActivity: string, today: string): GrowthAxis {
  const earliest = mondayOf(today) - 7 * (CHART_WEEKS - 1);
  const first = Math.max(mondayOf(firstActivity), earliest);
  const start = dateOfDay(first);
  const days = Array.from({ length: dayNumberOf(today) - first + 1 }, (_, i) =>
    dateOfDay(first + i),
  );
  return {
    start,
    today_x: days.length / 7,
    months: days
      .filter(date => date.endsWith('-01'))
      .map(date => ({ x: weeksFrom(start, date), label: shortDay(date).split(' ')[1]! })),
    trimmed: mondayOf(firstActivity) < earliest,
  };
}

/**
 * A step without a date starts where the step before it does, which leaves that earlier band no
 * width. Starts of 0, 10 and 4 with today at 20 give ends of 4, 4 and 20: the first band runs from
 * 0 to 4, the second is dropped because it would end before it starts, and the third runs from 4
 * to 20. The last band is kept even without width, so a path with steps always gives a band.
 */
function tierBands(path: readonly GrowthStep[], { start, today_x }: GrowthAxis): TierBand[] {
  const starts: number[] = [];
  for (const { since } of path) {
    starts.push(since ? clamp(weeksFrom(start, since), 0, today_x) : (starts.at(-1) ?? 0));
  }
  return path
    .map((step, i) => ({
      ...step,
      label: tierLabel(step.tier),
      x: starts[i]!,
      // The path is not always in date order: a later step covers whatever it reaches back over.
      x_end: Math.min(today_x, ...starts.slice(i + 1)),
    }))
    .filter((band, i) => band.x_end > band.x || i === path.length - 1);
}

function tierLabel(tier: ClubTier): string {
  return tier === 'MENTOR' ? 'Book Circle' : fullLevelName(tier);
}

function mondayOf(date: string): number {
  const day = dayNumberOf(date);
  return day - weekdayIndex(day);
}

/**
 * Not rounded: the Wednesday of the first week is at 2/7. A date before the start gives a negative
 * number, which is why tierBands clamps it.
 */
function weeksFrom(start: string, date: string): number {
  return (dayNumberOf(date) - dayNumberOf(start)) / 7;
}
