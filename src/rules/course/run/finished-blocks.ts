import { nextStamp } from '../../../base/stamps.ts';
import type { BlockDoneMark, ClassSession } from '../../model/class-session.ts';
import type { Seat } from '../../model/club-constants.ts';
import type { ClubTier } from '../../model/tiers.ts';
import { PLAN_CLASSES, type PlanClass } from '../plan/classes/plan-classes.ts';
import type { ClassTimelineRow } from '../plan/classes/timeline-rows.ts';
import type { LessonPlan, PlanBlock } from '../plan/lesson-plan.ts';
import { isTakenClass } from '../plan/lessons/block-lessons.ts';
import { blockIdOf } from '../plan/lessons/lesson-entries.ts';

/*
 * The blocks that the adults ticked off, for one class or for the whole session. A mark that was
 * taken back stays in the record with the time: without it two devices could never agree.
 */

type BlocksDone = Readonly<Record<string, BlockDoneMark>>;
type MarkedSession = { readonly blocks_done?: BlocksDone };

/** The very same session when the block is ticked off already. */
export function markBlockDone<Session extends Pick<ClassSession, 'blocks_done'>>(
  session: Session,
  blockId: string,
  classKey: string | null,
  at: string,
  by: Seat | null,
): Session {
  const key = doneKey(blockId, classKey);
  if (countingMark(session, key)) return session;
  const mark = { at: nextStamp(at, storedMark(session, key)?.undone_at), by };
  return { ...session, blocks_done: { ...session.blocks_done, [key]: mark } };
}

/** The very same session when there is nothing to take back. */
export function undoBlockDone<Session extends Pick<ClassSession, 'blocks_done'>>(
  session: Session,
  blockId: string,
  classKey: string | null,
  at: string,
): Session {
  return undoMarks(session, [doneKey(blockId, classKey)], at);
}

/**
 * Takes back the marks of parts that a plan no longer has. A new part may get the id of a deleted
 * one and would show as finished at once.
 */
export function undoMarksOfGoneBlocks<Session extends Pick<ClassSession, 'blocks_done'>>(
  session: Session,
  { blocks, class_blocks = [] }: Pick<LessonPlan, 'blocks' | 'class_blocks'>,
  at: string,
): Session {
  const ids = new Set([
    ...blocks.map(block => block.instance_id),
    ...class_blocks.map(({ id }) => id),
  ]);
  const gone = Object.keys(session.blocks_done ?? {}).filter(key => !ids.has(blockIdOf(key)));
  return undoMarks(session, gone, at);
}

export function isBlockDoneForClass(
  session: MarkedSession,
  blockId: string,
  classKey: string | null,
  level: string | null = classKey,
): boolean {
  return [null, classKey, level].some(name => countingMark(session, doneKey(blockId, name)));
}

/** The classes that ticked the block off for themselves. */
export function classesDoneFor(
  session: MarkedSession,
  blockId: string,
  classes: readonly PlanClass[] = PLAN_CLASSES,
): string[] {
  const hasOwnMark = (name: string | ClubTier) => countingMark(session, doneKey(blockId, name));
  return classes
    .filter(({ key, level }) => hasOwnMark(key) || hasOwnMark(level))
    .map(({ key }) => key);
}

/** Nobody ticks off for a level without a class, or for a class without children. */
export function isBlockDone(
  session: MarkedSession,
  blockId: string,
  classes: readonly PlanClass[] = PLAN_CLASSES,
): boolean {
  if (countingMark(session, doneKey(blockId, null))) return true;
  const taken = classes.filter(isTakenClass);
  const asked = taken.length > 0 ? taken : classes;
  return classesDoneFor(session, blockId, asked).length === asked.length;
}

/** Under which mark a row of a class's timeline is ticked off. */
export function doneKeyOfRow(
  blocks: readonly PlanBlock[],
  row: Pick<ClassTimelineRow, 'block_index' | 'class_block' | 'whole'>,
  classKey: string,
): { id: string; track: string | null } {
  if (row.class_block) return { id: row.class_block.id, track: null };
  const id = blocks[row.block_index ?? -1]?.instance_id ?? '';
  return { id, track: row.whole ? null : classKey };
}

/** The marks of two devices in one; it does not matter which device is which. */
export function mergeBlocksDone(
  a: BlocksDone | undefined,
  b: BlocksDone | undefined,
): BlocksDone | undefined {
  if (!a || !b) return a ?? b;
  const newer = Object.entries(b).filter(
    ([key, mark]) => !Object.hasOwn(a, key) || isNewer(mark, a[key]!),
  );
  return newer.length > 0 ? { ...a, ...Object.fromEntries(newer) } : a;
}

function isNewer(mark: BlockDoneMark, other: BlockDoneMark): boolean {
  const later = timeOf(mark) - timeOf(other);
  return later > 0 || (later === 0 && JSON.stringify(mark) > JSON.stringify(other));
}

function timeOf({ at, undone_at = at }: BlockDoneMark): number {
  return Date.parse(undone_at) || 0;
}

function undoMarks<Session extends Pick<ClassSession, 'blocks_done'>>(
  session: Session,
  keys: readonly string[],
  at: string,
): Session {
  const undone = keys.flatMap(key => {
    const mark = countingMark(session, key);
    return mark ? [[key, { ...mark, undone_at: nextStamp(at, mark.at) }] as const] : [];
  });
  if (undone.length === 0) return session;
  return { ...session, blocks_done: { ...session.blocks_done, ...Object.fromEntries(undone) } };
}

function countingMark(session: MarkedSession, key: string): BlockDoneMark | null {
  const mark = storedMark(session, key);
  return mark && !mark.undone_at ? mark : null;
}

/** Ids come from plan files: only the record's own keys are marks. */
function storedMark({ blocks_done = {} }: MarkedSession, key: string): BlockDoneMark | undefined {
  return Object.hasOwn(blocks_done, key) ? blocks_done[key] : undefined;
}

function doneKey(blockId: string, classKey: string | null): string {
  return classKey === null ? blockId : `${blockId}@${classKey}`;
}
