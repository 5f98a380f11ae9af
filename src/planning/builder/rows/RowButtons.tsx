/*
 * Holds the three controls at the end of a row: the menu for rarer actions, the mark for a
 * finished part, and the way to the big screen. Whether a session exists for the day decides much
 * of it: without one, nothing can be marked done and the screen cell is a mere label. Each control
 * reads the row and the view anew and keeps no copy of the plan; only the menu has state of its
 * own, whether it is open.
 */
import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import { planClassName } from '../../../rules/course/plan/classes/plan-classes.ts';
import type { ClassTimelineRow } from '../../../rules/course/plan/classes/timeline-rows.ts';
import { doneKeyOfRow } from '../../../rules/course/run/finished-blocks.ts';
import { blockViewNumber } from '../../../rules/course/run/stop-navigation.ts';
import { lessonTrackOfTier } from '../../../rules/model/tiers.ts';
import { blockOfRow, isRowDone } from '../../../rules/planning/builder/class-row.ts';
import { openClubScreen } from '../../../shell/windows/big-screen-window.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { IconButton } from '../../../ui/buttons/IconButton.tsx';
import { lazyPart } from '../../../ui/lazy-part.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import type { RowProps } from '../class-view.ts';
import styles from './PlanRow.module.css';

/**
 * Loaded on demand, since the menu is drawn only after a press on its button.
 */
const RowMenu = lazyPart(async () => (await import('./RowMenu.tsx')).RowMenu);

/** What an adult seldom does to a row. */
export function MoreButton({ rows, ...props }: RowProps & { rows: readonly ClassTimelineRow[] }) {
  // Closing takes the menu out of the tree, so its own state goes with it: a Delete that was
  // pressed once must be pressed anew next time.
  const isOpen = useSignal(false);
  // Refers to the span around the button, which is handed to the menu as the element to stand
  // beside.
  const button = useRef<HTMLSpanElement>(null);
  return (
    <span ref={button}>
      <IconButton
        icon="more"
        label={`More for ${props.row.label}`}
        aria-haspopup="menu"
        aria-expanded={isOpen.value}
        onClick={() => (isOpen.value = true)}
      />
      {isOpen.value && (
        <RowMenu {...props} rows={rows} beside={button} onClose={() => (isOpen.value = false)} />
      )}
    </span>
  );
}

export function DoneButton({ view: { planner, day, plan, cls }, row }: RowProps) {
  const isDone = isRowDone(day, plan, row, cls);
  // A row that was marked done and then hidden keeps its button, or the mark could not be undone.
  // With enabled false and isDone true it reads "Undo"; with both false there is no button.
  if (!day.session || !(row.enabled || isDone)) return null;
  // Names the class only where the mark is for one class of a shared plan; for a row of everyone,
  // or a part that is the class's own, the name would add nothing.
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
  // Comes before the check for a session, so a row away from the screen says so on days with and
  // without one.
  if (!block || !row.on_screen) return <span class={styles.place}>Away from the screen</span>;
  if (!session) return <StatusPill>Big screen</StatusPill>;
  // Opens the block by its view number in the plan, on the track that belongs to this class's
  // level.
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
      disabled={!row.enabled}
      onClick={open}
    >
      Open on big screen
    </Button>
  );
}
