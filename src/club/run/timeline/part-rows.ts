import { isAssessmentBlock } from '../../../rules/assessment/hub/assessment-blocks.ts';
import { planClasses } from '../../../rules/club/classes/band-rows.ts';
import { nameOfPart, taskInPart } from '../../../rules/club/run/part-tasks.ts';
import type { PlanClass } from '../../../rules/course/plan/classes/plan-classes.ts';
import { classesDoneFor, isBlockDone } from '../../../rules/course/run/finished-blocks.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import type { ClubTier } from '../../../rules/model/tiers.ts';
import { trackShortLabel } from '../../../rules/planning/track-short-label.ts';
import type { RunDay } from '../run-day.ts';

/** One part of today's session, as one adult reads it. */
export interface PartRow {
  readonly index: number;
  /** Null in a fixed template, whose parts are no blocks. */
  readonly name: string | null;
  /** What the adult does in it. */
  readonly label: string;
  readonly isBlockDone: boolean;
  readonly doneTag: string | null;
  /** The block's instance id, where children are assessed in it. */
  readonly assessmentBlock: string | null;
}

export function timelineRows(day: RunDay, seat: Seat): PartRow[] {
  const { records, session, timeline } = day;
  const { pacing } = timeline;
  const classes = planClasses(records.teams);
  const hasBlocks = pacing.segments.some(({ club_block }) => club_block);
  return pacing.segments.map((segment, index) => {
    const { club_block, club_instance } = segment;
    const isDone = club_instance !== undefined && isBlockDone(session, club_instance, classes);
    const isAssessing = club_block && isAssessmentBlock({ block_type: club_block });
    return {
      index,
      name: hasBlocks ? nameOfPart(day, index) : null,
      label: taskInPart(day, segment, seat),
      isBlockDone: isDone,
      doneTag: isDone ? '✓ Done' : classesDoneTag(session, club_instance, classes),
      assessmentBlock: (isAssessing && club_instance) || null,
    };
  });
}

/** Marks are stored under the keys of the club's own classes, of which a level may have several. */
function classesDoneTag(
  session: ClassSession,
  blockId: string | undefined,
  classes: readonly PlanClass[],
): string | null {
  const keys = blockId === undefined ? [] : classesDoneFor(session, blockId, classes);
  const isShared = (level: ClubTier) => classes.filter(each => each.level === level).length > 1;
  const names = classes
    .filter(({ key }) => keys.includes(key))
    .map(({ name, level }) => (isShared(level) && name) || trackShortLabel(level));
  return names.length > 0 ? `✓ Done: ${names.join(', ')}` : null;
}
