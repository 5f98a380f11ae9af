/*
 * Lists the blocks and class parts whose class is not among the day's classes, each with a way to
 * delete it. Blocks can also be hidden or shown. Every press goes through the planner, whose new
 * plan draws the list again, and the list vanishes with its last entry.
 */
import { useSignal } from '@preact/signals';
import { blockTypeOf } from '../../../rules/course/plan/block-types/block-types.ts';
import { removeClassBlock } from '../../../rules/course/plan/classes/class-part-edits.ts';
import { isStrayBlock } from '../../../rules/course/plan/classes/stray-blocks.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { removeBlock, setBlockEnabled } from '../../../rules/course/plan/plan-edits.ts';
import { planTiming } from '../../../rules/course/plan/plan-timing.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import type { Planner } from '../planner.ts';
import styles from './StrayBlocks.module.css';

/** Blocks and parts that no class has a row for: without this list nobody could see or delete them. */
export function StrayBlocks({ planner, plan }: { planner: Planner; plan: LessonPlan }) {
  const { classes, config } = planner.day;
  // The id of the one entry whose delete button waits for its second press. Arming another entry
  // disarms this one.
  const armed = useSignal<string | null>(null);
  // Blocks are taken from the timing and not straight from the plan, because the list shows each
  // one's start clock.
  const strays = planTiming(plan, config).blocks.filter(({ block }) =>
    isStrayBlock(block, classes),
  );
  // A plan may have no class_blocks. A part names its class in `track`, so it is handed over as
  // `only`, the field the check reads on blocks.
  const parts = (plan.class_blocks ?? []).filter(({ track }) =>
    isStrayBlock({ only: track }, classes),
  );
  if (strays.length + parts.length === 0) return null;
  // Shared by blocks and parts, which differ only in how they are removed. The first press on
  // entry a sets armed from null to a; the second sets it back to null and then removes the entry.
  const deleteButton = (id: string, label: string, remove: () => void) => {
    const isArmed = armed.value === id;
    return (
      <Button
        size="small"
        variant={isArmed ? 'danger' : 'quiet'}
        aria-label={isArmed ? `Press again to delete ${label}` : `Delete ${label}`}
        onClick={() => {
          armed.value = isArmed ? null : id;
          if (isArmed) remove();
        }}
      >
        {isArmed ? 'Sure?' : 'Delete'}
      </Button>
    );
  };
  return (
    <Alert title="For a class that is not on this device:" data-testid="plan-strays">
      <ul class={styles.list}>
        {strays.map(({ block, start_clock }) => {
          const { instance_id: id, content, duration_min, enabled } = block;
          // An empty card title counts as none, too, and the name of the block's type takes its
          // place.
          const label = content?.card_title || blockTypeOf(config, block).name;
          // Presses pass the block's id, and changeBlock looks up its place in the current plan,
          // so an index from an older drawing can't hit a neighbour.
          return (
            <li key={id} data-testid="plan-stray" data-enabled={enabled}>
              <span>
                {start_clock ? `≈${start_clock}` : 'Hidden'} · <b>{label}</b> · {duration_min} min
              </span>
              <Button
                size="small"
                variant="quiet"
                onClick={() =>
                  planner.changeBlock(id, (shown, at) => setBlockEnabled(shown, at, !enabled))
                }
              >
                {enabled ? 'Hide' : 'Show'}
              </Button>
              {deleteButton(id, label, () => planner.changeBlock(id, removeBlock))}
            </li>
          );
        })}
        {parts.map(({ id, title, minutes }) => (
          <li key={id} data-testid="plan-stray-part">
            <span>
              <b>{title}</b> · {minutes} min
            </span>
            {deleteButton(id, title, () => planner.change(shown => removeClassBlock(shown, id)))}
          </li>
        ))}
      </ul>
    </Alert>
  );
}
