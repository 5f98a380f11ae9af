/*
 * Gives the words for one part of a session: what the adult of a seat does in it, what it is
 * called and which minutes it takes. The task comes from the labels that a segment has for each
 * seat, filled with the counts of the session; the name comes from the block behind the segment.
 * Nothing is kept between calls, and planLinesOfParts puts minutes and name together as the head
 * of a printed line.
 */
import { assessmentDayText } from '../../assessment/big/assessment-windows.ts';
import { queueCapacity } from '../../assessment/big/queue-capacity.ts';
import { segmentName } from '../../course/plan/block-types/block-names.ts';
import { stationCounts } from '../../course/plan/classes/class-timeline.ts';
import { fillLabel } from '../../course/plan/staff-notes.ts';
import type { PacingSegment } from '../../course/run/pacing.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Seat } from '../../model/club-constants.ts';
import { groupFullName } from '../classes/band-rows.ts';
import type { ClubChildren } from '../classes/taught-levels.ts';
import { type Adult, taskOf } from '../sessions/session-adults.ts';
import type { SessionTimeline } from './session-timeline.ts';

export interface TaskDay {
  readonly config: ClubConfig;
  readonly session: ClassSession;
  /** One adult has the tasks of all seats. */
  readonly isAlone?: boolean;
}

/** The day of the adults with the parts of its session. */
export interface PartsDay extends TaskDay {
  readonly records: ClubChildren & { readonly teachers: readonly Adult[] };
  readonly timeline: Pick<SessionTimeline, 'plan' | 'staff_mode' | 'pacing' | 'blocks'>;
}

/** What the adult of a seat does in one part of the session. */
export function taskInPart(
  { config, session, isAlone = false }: TaskDay,
  { label_by_seat }: Pick<PacingSegment, 'label_by_seat'>,
  seat: Seat,
): string {
  const filled = (of: Seat) =>
    fillLabel(label_by_seat[of], stationCounts(session, of, queueCapacity(config), groupFullName));
  // All three are filled, whichever seat is asked for: taskOf needs the others when one adult is
  // alone and reads “A1: … · A2: …”.
  const tasks = { T1: filled('T1'), T2: filled('T2'), T3: filled('T3') };
  // The text of an assessment day is applied last, to the finished task, so it also covers the
  // joined tasks of an adult who is alone.
  return assessmentDayText(taskOf(seat, tasks, isAlone), session);
}

/** A custom card goes by its title. */
export function nameOfPart(
  { config, timeline }: Pick<PartsDay, 'config' | 'timeline'>,
  index: number,
): string {
  const { pacing, blocks } = timeline;
  // Segment and block are matched by instance id. For an index without a segment the id is
  // undefined, no block is found, and segmentName decides.
  const id = pacing.segments[index]?.club_instance;
  const block = blocks?.find(({ instance_id }) => instance_id === id);
  const title = block?.block_type === 'custom_card' && block.content?.card_title;
  // With `||`, an empty card title falls back to the usual name just as the `false` of another
  // block type does.
  return title || segmentName(pacing, index, config, blocks ?? []);
}

export function minutesOfPart({ from_min, to_min }: PacingSegment): string {
  return `${from_min}–${to_min}`;
}
