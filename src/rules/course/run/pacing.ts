import type { Phase, StaffMode } from '../../model/club-constants.ts';
import type { ScreenId } from '../lesson/lesson-script.ts';
import { type BlockBell, blockBells } from '../plan/block-bells.ts';
import {
  BLOCK_CATALOGUE,
  type BlockLimits,
  type BlockView,
  catalogueLimits,
  LEFT_GROUP_SCREENS,
  type MinuteLimits,
  type PlanBlockType,
} from '../plan/block-types/block-catalogue.ts';
import type { TypesConfig } from '../plan/block-types/block-types.ts';
import { withLead } from '../plan/block-types/type-lead.ts';
import type { LessonCue, LessonEntry, LessonModule } from '../plan/fixed-pacings.ts';
import { isGroupRound, type PlanBlock } from '../plan/lesson-plan.ts';
import { type PresetId, presetBlocks } from '../plan/session-presets.ts';
import { type StaffNotes, staffNotesFor } from '../plan/staff-notes.ts';

/** The timed outline of a session: what everybody does from minute to minute. */
export interface Pacing {
  readonly minutes_total: number;
  /** Back to back, from minute 0. */
  readonly segments: readonly PacingSegment[];
  readonly events: readonly PacingEvent[];
}

export interface PacingSegment {
  readonly from_min: number;
  readonly to_min: number;
  readonly label_by_seat: StaffNotes;
  readonly phase?: Phase;
  /** The plan block that the segment runs; fixed templates have none. */
  readonly club_block?: PlanBlockType;
  readonly club_instance?: string;
  /** The clock never changes its minutes. */
  readonly club_locked?: true;
  readonly club_screen?: ScreenId;
  readonly club_bells?: readonly BlockBell[];
  readonly lesson_scene?: LessonModule;
  readonly lesson_entry?: LessonEntry;
  readonly lesson_cue?: LessonCue;
}

/** A prompt for the adults at a planned minute. */
export interface PacingEvent {
  readonly at_min: number;
  readonly kind: PacingEventKind;
}

export type PacingEventKind =
  'BASELINE_GAP_CHECK' | 'MERGE_PROMPT' | 'HUDDLE_PROMPT' | 'ZONE_SWAP_BELL';

/** The part of a plan that a running session keeps, so that later edits don't move it. */
export interface PacingSnapshot {
  readonly preset_id: PresetId | null;
  readonly staff_mode: StaffMode;
  readonly blocks: readonly PlanBlock[];
}

export type BlockListProblem =
  | { readonly code: 'NONE_ENABLED' }
  | { readonly code: 'OUT_OF_RANGE' | 'NO_LEFT_GROUP'; readonly index: number };

/** A running session may have stretched or cut a block beyond what a plan allows. */
const RUN_LIMITS: MinuteLimits = { min: 1, max: 90 };

export function checkBlocks(
  blocks: readonly PlanBlock[],
  limits: BlockLimits = catalogueLimits,
): BlockListProblem[] {
  const ofBlocks = blocks.flatMap((block, index): BlockListProblem[] => {
    const { min, max } = limits(block.block_type, block.type_id);
    const minutes = block.duration_min;
    const isInRange = Number.isInteger(minutes) && minutes >= min && minutes <= max;
    const hasGroup = block.block_type !== 'station_split' || block.content?.left_group;
    return [
      ...(isInRange ? [] : [{ code: 'OUT_OF_RANGE', index } as const]),
      ...(hasGroup ? [] : [{ code: 'NO_LEFT_GROUP', index } as const]),
    ];
  });
  const isRunnable = blocks.some(block => block.enabled);
  return isRunnable ? ofBlocks : [{ code: 'NONE_ENABLED' }, ...ofBlocks];
}

/** Null when the blocks fail their check. The club's block types say who leads their blocks. */
export function buildPacing(
  blocks: readonly PlanBlock[],
  mode: StaffMode = '3_ADULTS',
  limits: BlockLimits = catalogueLimits,
  config?: TypesConfig,
): Pacing | null {
  if (checkBlocks(blocks, limits).length > 0) return null;
  const segments: PacingSegment[] = [];
  let minute = 0;
  let splits = 0;
  for (const block of blocks) {
    if (!block.enabled) continue;
    const round = isGroupRound(block) ? splits++ : 0;
    const label_by_seat = staffNotesFor(withLead(config, block), round, mode);
    const bells = blockBells(block, round, mode);
    segments.push(segmentOf(block, minute, label_by_seat, bells));
    minute += block.duration_min;
  }
  return { minutes_total: minute, segments, events: pacingEvents(segments) };
}

export function pacingEvents(segments: readonly PacingSegment[]): PacingEvent[] {
  const tests = segments.filter(({ club_block }) => club_block === 'one_to_one_tests');
  const lastTests = tests.at(-1);
  const afterTests = lastTests && segments[segments.indexOf(lastTests) + 1];
  const closing =
    segments.find(({ club_block }) => club_block === 'fold_and_bookbank') ??
    segments.findLast(({ club_block }) => club_block === 'learning_game');

  const events: PacingEvent[] = [];
  if (lastTests && tests.length > 1) {
    events.push({ at_min: lastTests.from_min, kind: 'BASELINE_GAP_CHECK' });
  }
  if (afterTests) events.push({ at_min: afterTests.from_min, kind: 'MERGE_PROMPT' });
  if (closing) events.push({ at_min: closing.from_min, kind: 'HUDDLE_PROMPT' });
  return events.sort((a, b) => a.at_min - b.at_min);
}

export function presetPacing(preset: PresetId): Pacing {
  return buildPacing(presetBlocks(preset))!;
}

export function snapshotPacing(
  snapshot: Pick<PacingSnapshot, 'blocks' | 'staff_mode'>,
  config?: TypesConfig,
): Pacing | null {
  return buildPacing(snapshot.blocks, snapshot.staff_mode, () => RUN_LIMITS, config);
}

/** The pacing that a run follows: its own blocks, else its template's. */
export function runPacing(
  templates: ReadonlyMap<string, Pacing>,
  run: { readonly template: string; readonly pacing?: PacingSnapshot },
  config?: TypesConfig,
): Pacing | null {
  return (run.pacing && snapshotPacing(run.pacing, config)) ?? templates.get(run.template) ?? null;
}

/** What the big screen shows during a segment. */
export function segmentView(segment: PacingSegment): BlockView | null {
  if (segment.club_screen) return segment.club_screen;
  return segment.club_block ? BLOCK_CATALOGUE[segment.club_block].view : null;
}

export function pacingViews(pacing: Pick<Pacing, 'segments'>): BlockView[] {
  return [...new Set(pacing.segments.flatMap(segment => segmentView(segment) ?? []))];
}

/** A plan may show one view twice: the running segment is then meant, else the first. */
export function segmentForView(
  { segments }: Pacing,
  view: BlockView,
  running: number | null = null,
): PacingSegment | null {
  const showsView = (segment: PacingSegment) => segmentView(segment) === view;
  const followed = segments[running ?? -1];
  return followed && showsView(followed) ? followed : (segments.find(showsView) ?? null);
}

/** The last segment once the session is over. */
export function segmentIndexAt(pacing: Pick<Pacing, 'segments'>, minute: number): number {
  const index = pacing.segments.findIndex(({ to_min }) => to_min > minute);
  return index === -1 ? pacing.segments.length - 1 : index;
}

/** Null for a segment whose minutes the clock must not change. */
export function segmentLimits(segment: PacingSegment): MinuteLimits | null {
  if (!segment.club_block || segment.club_locked) return null;
  const { min, max } = BLOCK_CATALOGUE[segment.club_block];
  return { min, max };
}

function segmentOf(
  block: PlanBlock,
  from_min: number,
  label_by_seat: StaffNotes,
  club_bells: readonly BlockBell[],
): PacingSegment {
  const { phase, screen } = BLOCK_CATALOGUE[block.block_type];
  const leftGroup = block.block_type === 'station_split' && block.content?.left_group;
  const club_screen = leftGroup ? LEFT_GROUP_SCREENS[leftGroup] : screen;
  return {
    from_min,
    to_min: from_min + block.duration_min,
    label_by_seat,
    ...(phase && { phase }),
    club_block: block.block_type,
    club_instance: block.instance_id,
    ...(block.locked && { club_locked: true }),
    ...(club_screen && { club_screen }),
    ...(club_bells.length > 0 && { club_bells }),
  };
}
