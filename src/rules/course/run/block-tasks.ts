import type { StaffMode } from '../../model/club-constants.ts';
import { changedPlace } from '../plan/block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from '../plan/block-types/block-types.ts';
import { withTypeTasks } from '../plan/block-types/type-tasks.ts';
import { isGroupRound, leftGroupOf, type PlanBlock } from '../plan/lesson-plan.ts';
import { awayFromScreen, CHILDREN_STAY } from '../plan/staff-note-texts.ts';
import { type StaffNotes, staffNotesFor } from '../plan/staff-notes.ts';
import { withLibraryNote } from '../story/library-lines.ts';

/** What each adult does in a block of the plan. The split round counts the group splits before this one. */
export function blockTasks(
  blocks: readonly PlanBlock[],
  block: PlanBlock,
  splitRound: number,
  mode: StaffMode,
  config: TypesConfig,
): StaffNotes {
  const told = withTypeTasks(config, withLibraryNote(blocks, block, config));
  const notes = staffNotesFor(told, splitRound, mode);
  const tasks = isSameRoundAgain(blocks, block)
    ? { ...notes, T1: notes.T1.replace(CHILDREN_STAY, ''), T2: notes.T2.replace(CHILDREN_STAY, '') }
    : notes;
  if (changedPlace(blockTypeOf(config, block)) !== 'AWAY') return tasks;
  const { staff_notes = {} } = block;
  // What somebody has written for the block stays as it is.
  return {
    T1: staff_notes.T1 ? tasks.T1 : awayFromScreen(tasks.T1),
    T2: staff_notes.T2 ? tasks.T2 : awayFromScreen(tasks.T2),
    T3: staff_notes.T3 ? tasks.T3 : awayFromScreen(tasks.T3),
  };
}

/** A round that was copied goes on with the class at the big screen: no adult changes groups. */
export function isSameRoundAgain(blocks: readonly PlanBlock[], block: PlanBlock): boolean {
  const rounds = blocks.filter(each => each.enabled && isGroupRound(each));
  const at = rounds.findIndex(({ instance_id }) => instance_id === block.instance_id);
  const before = rounds[at - 1];
  return before !== undefined && leftGroupOf(before) === leftGroupOf(block);
}
