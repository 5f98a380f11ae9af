import type { Signal } from '@preact/signals';
import {
  moveClassBlock,
  removeClassBlock,
} from '../../../rules/course/plan/classes/class-part-edits.ts';
import { planClassName } from '../../../rules/course/plan/classes/plan-classes.ts';
import type { ClassTimelineRow } from '../../../rules/course/plan/classes/timeline-rows.ts';
import {
  duplicateBlock,
  moveBlock,
  removeBlock,
  setBlockEnabled,
} from '../../../rules/course/plan/plan-edits.ts';
import { doneKeyOfRow } from '../../../rules/course/run/finished-blocks.ts';
import { blockViewNumber } from '../../../rules/course/run/stop-navigation.ts';
import { lessonTrackOfTier } from '../../../rules/model/tiers.ts';
import { blockOfRow, isRowDone } from '../../../rules/planning/builder/class-row.ts';
import { openClubScreen } from '../../../shell/windows/big-screen-window.ts';
import { Button, type ButtonProps } from '../../../ui/buttons/Button.tsx';
import { IconButton } from '../../../ui/buttons/IconButton.tsx';
import { Icon } from '../../../ui/Icon.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import type { RowProps } from '../class-view.ts';
import styles from './PlanRow.module.css';

interface RowButtonsProps extends RowProps {
  rows: readonly ClassTimelineRow[];
  armed: Signal<string | null>;
}

/** Move, hide, copy and delete. A block of the plan changes for every class. */
export function RowButtons({ view, row, rows, armed }: RowButtonsProps) {
  const { planner, plan, cls, openRow } = view;
  const { block_index: index, class_block: part, label, enabled } = row;
  const isBlock = index !== null;
  const [at, count] = isBlock ? [index, plan.blocks.length] : [rows.indexOf(row), rows.length];
  const isArmed = armed.value === row.key;
  const reach = isBlock ? ' (every class)' : '';

  const move = (by: number) =>
    planner.commitPlan(
      isBlock ? moveBlock(plan, index, index + by) : moveClassBlock(plan, part!.id, by, cls.level),
    );
  const pressDelete = () => {
    armed.value = isArmed ? null : row.key;
    if (!isArmed) return;
    if (openRow.value === row.key) openRow.value = null;
    planner.commitPlan(isBlock ? removeBlock(plan, index) : removeClassBlock(plan, part!.id));
  };
  const deleteLabel = isBlock ? `Delete ${label} for every class` : `Delete ${label}`;
  return (
    <div class={styles.tools}>
      <IconButton
        icon="up"
        label={`Move ${label} up`}
        title={`Move up${reach}`}
        data-testid="row-up"
        disabled={at === 0}
        onClick={() => move(-1)}
      />
      <IconButton
        icon="down"
        label={`Move ${label} down`}
        title={`Move down${reach}`}
        data-testid="row-down"
        disabled={at === count - 1}
        onClick={() => move(1)}
      />
      {isBlock && (
        <HideButton
          isShown={enabled}
          onClick={() => planner.commitPlan(setBlockEnabled(plan, index, !enabled))}
        />
      )}
      {isBlock && (
        <IconButton
          icon="copy"
          label={`Copy ${label}`}
          title="Copy (every class)"
          data-testid="row-copy"
          onClick={() => planner.commitPlan(duplicateBlock(plan, index))}
        />
      )}
      <DeleteButton
        isArmed={isArmed}
        aria-label={isArmed ? `Press again to delete ${label}` : deleteLabel}
        title={isBlock ? 'Delete for every class' : 'Delete (this class only)'}
        onClick={pressDelete}
      />
    </div>
  );
}

export function HideButton({ isShown, onClick }: { isShown: boolean; onClick: () => void }) {
  return (
    <Button
      size="small"
      variant="quiet"
      aria-pressed={!isShown}
      title={isShown ? 'Hide for today (keeps its settings)' : 'Show again'}
      data-testid="row-hide"
      onClick={onClick}
    >
      {isShown ? 'Hide' : 'Show'}
    </Button>
  );
}

/** The first press arms it, the second deletes. */
export function DeleteButton({ isArmed, ...button }: ButtonProps & { isArmed: boolean }) {
  return (
    <Button
      size="small"
      variant={isArmed ? 'danger' : 'quiet'}
      data-testid="row-delete"
      {...button}
    >
      {isArmed ? 'Sure?' : <Icon name="delete" size={20} />}
    </Button>
  );
}

export function DoneButton({ view: { planner, day, plan, cls }, row }: RowProps) {
  const isDone = isRowDone(day, plan, row, cls);
  if (!day.session || !(row.enabled || isDone)) return null;
  const forWhom = row.whole || row.class_block ? '' : ` for ${planClassName(cls)}`;
  return (
    <Button
      size="small"
      class={styles.doneButton}
      aria-label={isDone ? `Undo done for ${row.label}` : `Mark ${row.label} done`}
      title={isDone ? 'Not done after all' : `This part is finished${forWhom}`}
      data-testid="row-done"
      onClick={() => planner.toggleBlockDone(doneKeyOfRow(plan.blocks, row, cls.key), !isDone)}
    >
      {isDone ? 'Undo' : 'Mark done'}
    </Button>
  );
}

export function ScreenCell({ view: { day, plan, cls }, row }: RowProps) {
  const block = blockOfRow(plan, row);
  const { session } = day;
  if (!block || !row.on_screen) return <span class={styles.place}>Away from the screen</span>;
  if (!session) return <StatusPill>Big screen</StatusPill>;
  const open = () =>
    openClubScreen(
      session.class_session_id,
      blockViewNumber(plan, block.instance_id),
      lessonTrackOfTier(cls.level),
    );
  return (
    <Button
      size="small"
      title="Open only this block on the big screen"
      data-testid="row-screen"
      disabled={!row.enabled}
      onClick={open}
    >
      Open on big screen
    </Button>
  );
}
