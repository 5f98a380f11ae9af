/*
 * Draws the minutes of one row as a number field between a minus and a plus button. The block
 * behind the row, if there is one, gives the allowed range and decides how a typed number reaches
 * the plan; a row without a block takes the fixed range for class parts. Typing and pressing both
 * hand the planner a function of the plan it passes in, so the edit does not build on the plan
 * drawn here.
 */
import { durationRange } from '../../../rules/course/plan/block-types/block-names.ts';
import { CLASS_BLOCK_MINUTES } from '../../../rules/course/plan/classes/class-only-parts.ts';
import { blockOfRow } from '../../../rules/planning/builder/class-row.ts';
import {
  changeRowMinutes,
  rowMinutes,
  setRowMinutes,
} from '../../../rules/planning/schedule-builder.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { IconButton } from '../../../ui/buttons/IconButton.tsx';
import fieldStyles from '../../../ui/fields/Field.module.css';
import { leaveOnWheel } from '../../../ui/fields/leave-on-wheel.ts';
import { putKeyboardAway } from '../../../ui/fields/put-keyboard-away.ts';
import type { RowProps } from '../class-view.ts';
import { useTypedText } from '../use-typed-text.ts';
import styles from './PlanRow.module.css';

export function MinutesControl({ view: { planner, day, plan }, row }: RowProps) {
  const block = blockOfRow(plan, row);
  const { min, max } = block ? durationRange(block, day.config) : CLASS_BLOCK_MINUTES;
  const minutes = rowMinutes(row);
  // An emptied field is passed over: Number('') is 0, and clearing the field to type a new number
  // would otherwise put 0 minutes in the plan.
  const { onValue, ...field } = useTypedText(String(minutes), text => {
    if (!text.trim()) return;
    if (!block) planner.change(shown => setRowMinutes(shown, row, Number(text)));
    else {
      // The place comes from the callback and replaces the row's own block_index, which dates from
      // the last drawing and could point at another block after a move.
      planner.changeBlock(block.instance_id, (shown, block_index) =>
        setRowMinutes(shown, { ...row, block_index }, Number(text), day.config),
      );
    }
  });
  // Moves by one minute; the buttons stop at the limits, so with minutes equal to max only the
  // minus still works.
  const step = (by: 1 | -1) =>
    planner.change(shown => changeRowMinutes(shown, row, by, day.config));
  const reach = row.whole
    ? 'Changes the time for every class'
    : 'Group time: every class moves on together';
  return (
    <div class={styles.cell} title={block ? reach : 'Only this class'}>
      <span class={styles.caption}>Minutes</span>
      <div class={styles.minutes} {...EVERY_PRESS_COUNTS}>
        <IconButton
          framed
          icon="minus"
          label={`One minute less for ${row.label}`}
          title={undefined}
          data-testid="row-less"
          disabled={minutes <= min}
          onClick={() => step(-1)}
        />
        <input
          {...field}
          type="number"
          inputMode="numeric"
          min={min}
          max={max}
          class={fieldStyles.control}
          aria-label={`Minutes for ${row.label}`}
          onWheel={leaveOnWheel}
          onKeyDown={putKeyboardAway}
          onInput={event => onValue(event.currentTarget.value)}
        />
        <IconButton
          framed
          icon="plus"
          label={`One minute more for ${row.label}`}
          title={undefined}
          data-testid="row-more"
          disabled={minutes >= max}
          onClick={() => step(1)}
        />
      </div>
    </div>
  );
}
