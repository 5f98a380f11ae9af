import { type SeatFocus, seatFocus } from '../../assessment/notes/seat-focus.ts';
import {
  blockAtSegment,
  OBSERVATION_BLOCK_LABELS,
  type SessionBlock,
  sessionBlocks,
} from '../../assessment/notes/session-blocks.ts';
import { planClasses } from '../../club/classes/band-rows.ts';
import { type ClubChildren, levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import { readyMadePlan } from '../../club/run/ready-made-plan.ts';
import { withoutRehearsal } from '../../club/run/rehearsal.ts';
import { sessionTimeline } from '../../club/run/session-timeline.ts';
import type { PlanBlockType } from '../../course/plan/block-types/block-catalogue.ts';
import { BLOCK_TYPE_NAMES, blockName } from '../../course/plan/block-types/block-names.ts';
import { seatClassesOfBlock } from '../../course/plan/classes/seat-classes.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { everySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { runStatus } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { SEATS, type Seat, type StaffMode } from '../../model/club-constants.ts';
import { shortLevelName } from '../../model/levels.ts';
import { lessonTrackOfTier } from '../../model/tiers.ts';
import { TRACKS } from '../../model/tracks.ts';

/** The parts of a session, and the one that its clock is in. */
export interface ClassPlace {
  readonly blocks: readonly SessionBlock[];
  readonly clockBlock: SessionBlock | null;
  readonly isRunning: boolean;
}

interface FocusDay {
  readonly session: ClassSession;
  readonly config: ClubConfig;
  readonly children: ClubChildren;
  readonly staffMode: StaffMode;
}

export function classPlace(session: ClassSession, config: ClubConfig, now: string): ClassPlace {
  const timeline = timelineOf(withoutRehearsal(session, new Date(now)), config);
  if (!timeline) return { blocks: [], clockBlock: null, isRunning: false };
  const { run, pacing, blocks: planned } = timeline;
  const status = run && runStatus(pacing, run, now);
  const blocks = sessionBlocks(pacing, (type, id) => {
    const block = planned?.find(({ instance_id }) => instance_id === id);
    return clubsOwnName(config, type, block);
  });
  return {
    blocks,
    clockBlock: blockAtSegment(blocks, status?.current?.index ?? null),
    isRunning: status?.status === 'RUNNING',
  };
}

function timelineOf(session: ClassSession, config: ClubConfig) {
  return sessionTimeline(session, config, readyMadePlan({ config, sessions: [] }, session));
}

/** Null for a built-in type that the club left as it was. A first day has two custom cards, so they are titled. */
function clubsOwnName(config: ClubConfig, type: PlanBlockType, block?: PlanBlock): string | null {
  const name = blockName(block ?? type, config);
  const ownName = name === BLOCK_TYPE_NAMES[type] ? null : name;
  const title = type === 'custom_card' && block?.content?.card_title?.trim();
  return title ? `${ownName ?? OBSERVATION_BLOCK_LABELS[type]}: ${title}` : ownName;
}

/** The adult's own children in a part of the session: those whom the plan has them lead, as the prompts say. */
export function focusToday(
  block: SessionBlock,
  seat: Seat | null,
  { session, config, children, staffMode }: FocusDay,
): SeatFocus {
  const focus = seatFocus(block, seat, staffMode);
  if (!seat || focus.kind !== 'TRACKS') return focus;
  const empty = levelsWithoutChildren(children);
  const timeline = timelineOf(session, config);
  if (!block.instance_id || !timeline?.blocks) return focus;
  const { plan, blocks, staff_mode } = timeline;
  const led = seatClassesOfBlock(
    { ...plan, blocks, staff_mode, blockTypes: config },
    block.instance_id,
    everySlot(null),
    planClasses(children.teams),
  );
  const tracksOf = (adult: Seat) => (led[adult] ?? []).map(lessonTrackOfTier);
  // What nobody leads stays with its usual adult.
  const left = focus.tracks.filter(track => !SEATS.flatMap(tracksOf).includes(track));
  const own = [...tracksOf(seat), ...left];
  const tracks = TRACKS.filter(track => own.includes(track) && !empty.includes(track));
  return tracks.length > 0 ? { kind: 'TRACKS', tracks } : { kind: 'ALL' };
}

/**
 * A group split is named after the group at the big screen. This names the groups of an adult who
 * sits with others meanwhile; null where the name already says enough.
 */
export function ownGroupsText(block: SessionBlock, focus: SeatFocus): string | null {
  if (focus.kind !== 'TRACKS' || focus.tracks.some(track => track === block.left_group))
    return null;
  return `Your group: ${focus.tracks.map(shortLevelName).join(', ')}`;
}

/** Whether adults check children one by one while the buddies read. */
export function hasBuddyCheckIn(session: ClassSession, config: ClubConfig): boolean {
  const timeline = sessionTimeline(session, config);
  return (
    timeline?.staff_mode === '3_ADULTS' &&
    timeline.pacing.segments.some(({ club_block }) => club_block === 'buddy_reading')
  );
}
