/*
 * Draws one class's way through the session as a list of rows with an add gap before each row and
 * one at the end. It holds the state the rows share: the open add menu, the book being asked for
 * and the drag in progress. During a drag a moved copy of the plan is drawn, and the stored plan
 * changes only through the planner. After an edit, keyboard focus is put back where it was.
 */
import { useSignal } from '@preact/signals';
import type { ComponentChildren, RefObject } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { blockTypePhase } from '../../../rules/course/plan/block-types/block-types.ts';
import type { ClassTimelineRow } from '../../../rules/course/plan/classes/timeline-rows.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { moveBlock } from '../../../rules/course/plan/plan-edits.ts';
import { type BookRequest, withPickedBook } from '../../../rules/planning/builder/book-choice.ts';
import { builderTimelines } from '../../../rules/planning/builder/builder-rows.ts';
import { blockOfRow } from '../../../rules/planning/builder/class-row.ts';
import { rowGaps } from '../../../rules/planning/schedule-builder.ts';
import { lazyPart } from '../../../ui/lazy-part.tsx';
import type { ClassView } from '../class-view.ts';
import { phaseLook } from '../phase-look.ts';
import { AddGap, type OpenAddMenu } from './AddGap.tsx';
import styles from './ClassPlan.module.css';
import { PlanRow } from './PlanRow.tsx';
import { useRowDrag } from './row-drag.ts';

const BookPicker = lazyPart(async () => (await import('../books/BookPicker.tsx')).BookPicker);

interface ClassPlanProps {
  view: ClassView;
  rows: readonly ClassTimelineRow[];
  /**
   * Gets the plan being drawn, so during a drag the head already reflects the new order.
   */
  head: (plan: LessonPlan) => ComponentChildren;
}

/** The session as one class goes through it, row by row. */
export function ClassPlan({ view: stored, rows: storedRows, head }: ClassPlanProps) {
  const { planner, day, cls, stories } = stored;
  const list = useRef<HTMLOListElement>(null);
  const menu = useSignal<OpenAddMenu | null>(null);
  const bookRequest = useSignal<BookRequest | null>(null);
  const drag = useRowDrag(list, stored.plan, (from, to) =>
    planner.change(plan => moveBlock(plan, from, to)),
  );
  // Given the stored view and not the dragged one, so focus is restored after real edits and not
  // on each step of a drag.
  useKeptFocus(list, stored);

  const { from, to = null } = drag.state.value ?? {};
  // No drag, or a drag without a target yet, leaves the stored plan object itself, and the
  // identity checks below rely on that.
  const moved = from === undefined || to === null ? stored.plan : moveBlock(stored.plan, from, to);
  // The game gets its words anew once the row is dropped: until then no other row may change.
  const plan = moved === stored.plan ? moved : { ...stored.plan, blocks: moved.blocks };
  // The timeline is worked out again only while a row hovers over a new place, since start times
  // shift with the order; otherwise the rows passed in still fit.
  const rows = plan === stored.plan ? storedRows : builderTimelines(plan, day).get(cls.key)!;
  const view = { ...stored, plan };
  // Looked up in the stored plan, because "from" is an index in the old order. Dragging block 3 to
  // place 1 puts another block at index 3 of the drawn plan.
  const dragged = from === undefined ? null : stored.plan.blocks[from];
  // Runs parallel to the rows: gaps[i] lies above rows[i], and "end" lies below the last one.
  const { gaps, end } = rowGaps(rows, plan.blocks.length);
  const request = bookRequest.value;

  return (
    <div data-testid="class-plan" data-track={cls.level} data-class={cls.key}>
      {head(plan)}
      <RatioBar view={view} rows={rows} />
      <ol ref={list} class={styles.rows} tabIndex={-1}>
        {rows.map((row, i) => (
          <li key={row.key}>
            <AddGap view={view} rows={rows} gap={gaps[i]!} name={`g-${row.key}`} menu={menu} />
            <PlanRow
              view={view}
              row={row}
              rows={rows}
              isDragging={blockOfRow(plan, row) === dragged}
              onGrip={event => drag.press(event, row.block_index!)}
              onBook={asked => (bookRequest.value = asked)}
            />
          </li>
        ))}
        <li key="end">
          <AddGap view={view} rows={rows} gap={end} name="end" menu={menu} />
        </li>
      </ol>
      {request && (
        <BookPicker
          day={day}
          stories={stories}
          request={request}
          onPick={book => {
            bookRequest.value = null;
            // Clearing the signal first closes the picker; the request is still at hand here
            // because this render kept it in a constant.
            planner.change(shown => withPickedBook(shown, request, book, cls.key, day));
          }}
          onClose={() => (bookRequest.value = null)}
        />
      )}
    </div>
  );
}

function RatioBar({ view, rows }: { view: ClassView; rows: readonly ClassTimelineRow[] }) {
  // Rows that are switched off or have no start time take no part in the bar.
  const timed = rows.filter(row => row.enabled && row.start_min !== null);
  return (
    <div class={styles.ratio} aria-hidden="true">
      {timed.map(row => {
        const block = blockOfRow(view.plan, row);
        // A row without a block of its own gets the look for no phase. The style is spread again
        // below so that adding flexGrow, by which a 20-minute row grows twice as much as a
        // 10-minute one, does not drop the phase's own styles.
        const look = phaseLook(block ? blockTypePhase(view.day.config, block) : null);
        return (
          <span
            key={row.key}
            {...look}
            style={{ ...look.style, flexGrow: row.minutes }}
            title={`${row.label} · ${row.minutes} min`}
            data-own={!row.whole}
          />
        );
      })}
    </div>
  );
}

/**
 * A row that moves in the document loses the focus, and a pressed button may be gone or disabled
 * after its edit: the keyboard goes on from the same button, else from the same place in the list.
 */
function useKeptFocus(list: RefObject<HTMLOListElement | null>, { plan }: ClassView): void {
  // Read while rendering, when the document still shows the state before the edit; by the time the
  // effect runs, the focus may already be lost.
  const active = document.activeElement as HTMLElement;
  // A menu gives the focus back to its button.
  const focused = active.closest('dialog')?.parentElement?.querySelector('button') ?? active;
  const items = [...(list.current?.children ?? [])];
  // Stays -1 when the focus is outside the list, and the effect then leaves it alone.
  const at = items.findIndex(item => item.contains(focused));
  // Runs once the document has been updated but before it is painted, so the focus does not
  // visibly jump.
  useLayoutEffect(() => {
    const isLost = document.activeElement === document.body || focused.matches(':disabled');
    if (at === -1 || !isLost) return;
    // The button was merely moved along with its row, so it can take the focus again itself.
    if (focused.isConnected && !focused.matches(':disabled')) return focused.focus();
    // A disabled button still knows its own row. A removed one does not, so its old position is
    // used: if the item at index 2 is gone, the one that has moved up to index 2 takes over.
    const item = focused.isConnected ? focused.closest('li') : list.current?.children[at];
    // An enabled button next to a disabled one comes first, before the first usable control in the
    // row.
    const beside = focused.isConnected && focused.parentElement?.querySelector('button:enabled');
    const next = beside || item?.querySelector('[data-row-key] :is(button:enabled, select)');
    // The list is the last resort and can take the focus because it has a tabIndex of -1.
    ((next ?? list.current) as HTMLElement).focus({ preventScroll: true });
  }, [plan]);
}
