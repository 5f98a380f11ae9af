import { dayNumberOf, weekdayIndex } from '../../../base/dates.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { PHASES, type Phase } from '../../model/club-constants.ts';
import type { Pacing, PacingSnapshot } from '../run/pacing.ts';
import { type BlockBell, blockBells } from './block-bells.ts';
import { blockTypePhase, type TypesConfig } from './block-types/block-types.ts';
import { clockAt } from './clock-text.ts';
import {
  copyBlock,
  DEFAULT_START_CLOCK,
  isGroupRound,
  type LessonPlan,
  type PlanBlock,
} from './lesson-plan.ts';
import { isBaselinePlan, nearestPreset } from './session-presets.ts';
import { CLUB_TEMPLATE_PRESETS, CLUB_TEMPLATES, type ClubTemplate } from './session-templates.ts';

/** The plan's minutes as times of the day. */
export interface PlanTiming {
  readonly total_min: number;
  readonly end_clock: string;
  /** Beyond the planned length; negative when the plan is shorter. */
  readonly over_min: number;
  /** Every block of the plan, in its order. */
  readonly blocks: readonly BlockTiming[];
  readonly phase_min: Readonly<Record<Phase, number>>;
  /** Minutes that belong to no phase. */
  readonly grey_min: number;
  readonly spans: readonly PhaseSpan[];
}

/** The times are null for a block that is off. */
export interface BlockTiming {
  readonly index: number;
  readonly block: PlanBlock;
  readonly phase: Phase | null;
  readonly start_min: number | null;
  readonly end_min: number | null;
  readonly start_clock: string | null;
  readonly end_clock: string | null;
  readonly bells: readonly BellTime[];
}

export interface BellTime extends Pick<BlockBell, 'bell' | 'at'> {
  readonly at_min: number;
  readonly clock: string;
}

/** Blocks of one phase in a row; a block that is off doesn't part them. */
export interface PhaseSpan {
  readonly phase: Phase | null;
  readonly from_min: number;
  readonly to_min: number;
  readonly indices: readonly number[];
}

export function planTiming(plan: LessonPlan, config?: TypesConfig): PlanTiming {
  let minute = 0;
  let splits = 0;
  const blocks = plan.blocks.map((block, index): BlockTiming => {
    const phase = blockTypePhase(config, block);
    if (!block.enabled) {
      const none = { start_min: null, end_min: null, start_clock: null, end_clock: null };
      return { index, block, phase, ...none, bells: [] };
    }
    const start = minute;
    minute += block.duration_min;
    const round = isGroupRound(block) ? splits++ : 0;
    return {
      index,
      block,
      phase,
      start_min: start,
      end_min: minute,
      start_clock: clockAt(plan.start_clock, start),
      end_clock: clockAt(plan.start_clock, minute),
      bells: blockBells(block, round, plan.staff_mode).map(({ bell, at }) => {
        const at_min = at === 'HALF' ? start + block.duration_min / 2 : start;
        return { bell, at, at_min, clock: clockAt(plan.start_clock, at_min) };
      }),
    };
  });
  const spans = joinSpans(
    blocks.flatMap(({ phase, start_min, end_min, index }) =>
      start_min === null || end_min === null
        ? []
        : [{ phase, from_min: start_min, to_min: end_min, indices: [index] }],
    ),
  );
  const minutesOf = (phase: Phase | null) =>
    spans.reduce(
      (sum, span) => (span.phase === phase ? sum + span.to_min - span.from_min : sum),
      0,
    );
  return {
    total_min: minute,
    end_clock: clockAt(plan.start_clock, minute),
    over_min: minute - plan.target_total_min,
    blocks,
    phase_min: Object.fromEntries(PHASES.map(phase => [phase, minutesOf(phase)])) as Record<
      Phase,
      number
    >,
    grey_min: minutesOf(null),
    spans,
  };
}

/** What a running session keeps of the plan. */
export function pacingSnapshot({ preset_id, staff_mode, blocks }: LessonPlan): PacingSnapshot {
  return { preset_id, staff_mode, blocks: blocks.map(copyBlock) };
}

/** The plan as it is being run. */
export function withPacingSnapshot(plan: LessonPlan, snapshot: PacingSnapshot): LessonPlan {
  const { preset_id, staff_mode, blocks } = snapshot;
  return { ...plan, preset_id, staff_mode, blocks: blocks.map(copyBlock) };
}

export function templateForPlan(plan: Pick<LessonPlan, 'preset_id' | 'blocks'>): ClubTemplate {
  if (isBaselinePlan(plan)) return 'CLUB_BASELINE';
  const minutes = plan.blocks.reduce(
    (sum, block) => (block.enabled ? sum + block.duration_min : sum),
    0,
  );
  const preset = nearestPreset(minutes);
  return CLUB_TEMPLATES.find(template => CLUB_TEMPLATE_PRESETS[template] === preset)!;
}

/**
 * When the club last started: a new plan starts then too. A club may meet at another time on each weekday, and what is
 * planned ahead for a later day says nothing about this one.
 */
export function lastStartClock(
  sessions: readonly Pick<ClassSession, 'session_date' | 'club_plan'>[],
  date?: string,
): string {
  const weekdayOf = (day: string) => weekdayIndex(dayNumberOf(day));
  const everyPlanned = sessions.filter(({ club_plan }) => club_plan);
  const onWeekday = date
    ? everyPlanned.filter(({ session_date }) => weekdayOf(session_date) === weekdayOf(date))
    : [];
  const planned = onWeekday.length > 0 ? onWeekday : everyPlanned;
  const upToDate = planned.filter(({ session_date }) => !date || session_date <= date);
  const last = (upToDate.length > 0 ? upToDate : planned).reduce<
    (typeof planned)[number] | undefined
  >(
    (latest, session) => (latest && latest.session_date >= session.session_date ? latest : session),
    undefined,
  );
  return last?.club_plan?.start_clock ?? DEFAULT_START_CLOCK;
}

/** The phases of a session as it really runs, with its parts stretched or cut. */
export function runPhaseSpans(
  pacing: Pick<Pacing, 'segments'>,
  segments: readonly { readonly from_sec: number; readonly to_sec: number }[],
): PhaseSpan[] {
  return joinSpans(
    segments.map(({ from_sec, to_sec }, index) => ({
      phase: pacing.segments[index]?.phase ?? null,
      from_min: from_sec / 60,
      to_min: to_sec / 60,
      indices: [index],
    })),
  );
}

function joinSpans(parts: readonly PhaseSpan[]): PhaseSpan[] {
  const spans: PhaseSpan[] = [];
  for (const part of parts) {
    const last = spans.at(-1);
    if (last?.phase === part.phase) {
      const indices = [...last.indices, ...part.indices];
      spans[spans.length - 1] = { ...last, to_min: part.to_min, indices };
    } else {
      spans.push(part);
    }
  }
  return spans;
}
