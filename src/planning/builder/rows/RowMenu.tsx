/*
 * Offers the menu of a row and turns a choice into a new plan. A row is either a block of the plan
 * or a part of one class, and that decides which list it moves in, which edit functions are used
 * and whether it can be hidden or copied. Each action works out a whole plan from the one in view
 * and commits it.
 */
import { useSignal } from '@preact/signals';
import type { RefObject } from 'preact';
import {
  moveClassBlock,
  removeClassBlock,
} from '../../../rules/course/plan/classes/class-part-edits.ts';
import type { ClassTimelineRow } from '../../../rules/course/plan/classes/timeline-rows.ts';
import {
  duplicateBlock,
  moveBlock,
  removeBlock,
  setBlockEnabled,
} from '../../../rules/course/plan/plan-edits.ts';
import { type MenuItem, MenuList } from '../../../ui/dialogs/MenuList.tsx';
import type { RowProps } from '../class-view.ts';

interface RowMenuProps extends RowProps {
  rows: readonly ClassTimelineRow[];
  beside: RefObject<HTMLElement | null>;
  onClose: () => void;
}

/** Move, hide, copy and delete. A block of the plan changes for every class. */
export function RowMenu({ view, row, rows, beside, onClose }: RowMenuProps) {
  const { planner, plan, cls, openRow } = view;
  const { block_index: index, class_block: part, label, enabled } = row;
  // Set by the first press on Delete, which then gives way to "Sure?"; only the second press
  // removes.
  const isArmed = useSignal(false);
  // Compared with null because 0 is the index of the first block.
  const isBlock = index !== null;
  // The position is counted in the list that the row moves in. Block 4 of 5 blocks is the last, so
  // "Move down" is off; a class part is counted among the rows of the class instead.
  const [at, count] = isBlock ? [index, plan.blocks.length] : [rows.indexOf(row), rows.length];

  // Blocks move to an absolute place, class parts by a distance: one step up from block 2 asks for
  // place 1, while a part is given -1 and the level of the class.
  const move = (by: number) =>
    planner.commitPlan(
      isBlock ? moveBlock(plan, index, index + by) : moveClassBlock(plan, part!.id, by, cls.level),
    );
  const remove = () => {
    // Lets go of the open key first, so that it does not go on naming a row that no longer exists.
    if (openRow.value === row.key) openRow.value = null;
    planner.commitPlan(isBlock ? removeBlock(plan, index) : removeClassBlock(plan, part!.id));
  };
  const ofBlock: MenuItem[] = isBlock
    ? [
        {
          // Hidden for the day, a block keeps its settings.
          label: enabled ? 'Hide' : 'Show',
          onClick: () => planner.commitPlan(setBlockEnabled(plan, index, !enabled)),
        },
        {
          label: 'Copy',
          onClick: () => planner.commitPlan(duplicateBlock(plan, index)),
        },
      ]
    : [];
  return (
    <MenuList
      label={`More for ${label}`}
      title={isBlock ? `${label} · every class` : label}
      items={[
        { label: 'Move up', disabled: at === 0, onClick: () => move(-1) },
        { label: 'Move down', disabled: at === count - 1, onClick: () => move(1) },
        ...ofBlock,
        isArmed.value
          ? { label: 'Sure?', danger: true, onClick: remove }
          : {
              label: 'Delete',
              staysOpen: true,
              // Works together with staysOpen: if the menu closed here, the armed state would be
              // lost and "Sure?" would never be seen.
              onClick: () => (isArmed.value = true),
            },
      ]}
      beside={beside}
      onClose={onClose}
    />
  );
}
