import type { StaffMode } from '../../model/club-constants.ts';
import { changedPlace } from '../plan/block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from '../plan/block-types/block-types.ts';
import { withTypeTasks } from '../plan/block-types/type-tasks.ts';
import type { PlanBlock } from '../plan/lesson-plan.ts';
import { awayFromScreen } from '../plan/staff-note-texts.ts';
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
  const tasks = staffNotesFor(told, splitRound, mode);
  if (changedPlace(blockTypeOf(config, block)) !== 'AWAY') return tasks;
  const { staff_notes = {} } = block;
  // What somebody has written for the block stays as it is.
  return {
    T1: staff_notes.T1 ? tasks.T1 : awayFromScreen(tasks.T1),
    T2: staff_notes.T2 ? tasks.T2 : awayFromScreen(tasks.T2),
    T3: staff_notes.T3 ? tasks.T3 : awayFromScreen(tasks.T3),
  };
}
