import { type ReadonlySignal, useComputed, useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { TimedPartKind } from '../../../rules/assessment/big/timed-parts.ts';
import type { TimedWork } from '../../../rules/assessment/big/timed-results.ts';
import { TIMED_PART_LABELS } from '../../../rules/assessment/big/wave-texts.ts';
import type { LineRange } from '../../../rules/assessment/marks/marks.ts';
import { focusGridItem } from '../../../rules/assessment/run-view/grid-focus.ts';
import {
  type GridTimer,
  type WaveKeyEvent,
  waveKeyEvents,
} from '../../../rules/assessment/run-view/grid-keys.ts';
import { graphemeSoundHint } from '../../../rules/assessment/run-view/sound-hints.ts';
import { NEIGHBOURS_COUNT } from '../../../ui/buttons/double-press.ts';
import { itemIndexOf } from '../grid/grid-places.ts';
import { KeyHelp } from '../grid/KeyHelp.tsx';
import { rightWrongKey } from '../grid/right-wrong-keys.ts';
import grid from '../grid/ScoreGrid.module.css';
import { useCursor, useLastKeyed } from '../grid/use-cursor.ts';
import { useItemsInSight } from '../grid/use-items-in-sight.ts';
import { usePicking } from '../grid/use-picking.ts';
import styles from './TimedGrid.module.css';
import { TimedItem } from './TimedItem.tsx';

export type TimerState = Exclude<GridTimer, 'NONE'>;

interface TimedGridProps {
  part: TimedPartKind;
  items: readonly string[];
  /** The rows of the child's card. */
  rows: readonly LineRange[];
  /** A signal, so that a tap draws one item again and not the grid. */
  work: ReadonlySignal<TimedWork>;
  timer: TimerState;
  /** A tap names the last item read; it marks nothing. */
  isPicking: boolean;
  /** Lies over the grid's edge. */
  paceBar?: ComponentChildren;
  /** Names the grid of a paper sheet: rows and items go by their positions, without sound hints. */
  sheetLabel?: string;
  onEvents: (events: readonly WaveKeyEvent[]) => void;
}

/** The items of a timed part, laid out as on the child's card. A tap marks one wrong, or right again. */
export function TimedGrid(props: TimedGridProps) {
  const { part, items, rows, work, timer, isPicking, paceBar, sheetLabel, onEvents } = props;
  const root = useRef<HTMLDivElement>(null);
  const startedAt = useComputed(() => work.value.started_at).value;
  // Whoever starts the timer again begins at the first item.
  const cursor = useCursor(root, startedAt ?? '');
  const announced = useSignal<number | null>(null);
  const isWaiting = timer === 'NOT_STARTED';
  const isPick = usePicking(isPicking);
  useLastKeyed(root, cursor, announced, timer === 'STOPPED');

  // Pressed buttons around the grid vanish when its timer starts or stops: their focus comes here.
  useLayoutEffect(
    () => focusGridItem(root.current, cursor.peek(), false),
    [startedAt, timer, cursor],
  );
  useItemsInSight(root, timer === 'RUNNING' ? startedAt : null);

  const onClick = (event: MouseEvent) => {
    const index = itemIndexOf(event.target);
    if (index === null || isWaiting) return;
    cursor.value = index;
    announced.value = null;
    onEvents([{ type: isPick(event) ? 'LAST_ITEM' : 'TOGGLE', index }]);
  };

  const onKeyDown = (event: KeyboardEvent) => {
    const step = rightWrongKey(event, cursor.peek(), items.length, timer);
    if (!step) return;
    if (step.mark) {
      onEvents(waveKeyEvents(work.peek().incorrect, step.index, step.mark));
      announced.value = step.index;
    }
    cursor.value = step.next;
    focusGridItem(root.current, step.next, true);
  };

  return (
    <div class={grid.whole}>
      <KeyHelp mode="RIGHT_WRONG" timer={timer} />
      <Announcement item={announced} items={items} work={work} />
      <div class={styles.frame}>
        {paceBar}
        <div
          ref={root}
          role="group"
          aria-label={sheetLabel ?? TIMED_PART_LABELS[part]}
          {...NEIGHBOURS_COUNT}
          class={styles.grid}
          data-testid="timed-grid"
          data-passage={part === 'ORF' || undefined}
          data-picking={isPicking || undefined}
          tabIndex={isWaiting ? 0 : -1}
          onClick={onClick}
          onContextMenu={event => event.preventDefault()}
          onKeyDown={onKeyDown}
        >
          {rows.map(({ start, end }, position) => (
            <div key={start} class={styles.row} data-row={position + 1}>
              <span class={styles.number}>{sheetLabel ? start + 1 : position + 1}</span>
              <div class={styles.items} style={{ '--columns': end - start + 1 }}>
                {items.slice(start, end + 1).map((text, offset) => (
                  <TimedItem
                    key={start + offset}
                    index={start + offset}
                    text={text}
                    name={sheetLabel ? `${start + offset + 1} ${text}` : text}
                    hint={part === 'LETTER' && !sheetLabel ? graphemeSoundHint(text) : null}
                    work={work}
                    disabled={isWaiting}
                  />
                ))}
              </div>
            </div>
          ))}
        </div>
      </div>
    </div>
  );
}

interface AnnouncementProps extends Pick<TimedGridProps, 'items' | 'work'> {
  item: ReadonlySignal<number | null>;
}

/** Reads out what a key has just done. */
function Announcement({ item, items, work }: AnnouncementProps) {
  const words = useComputed(() => {
    const index = item.value;
    if (index === null) return '';
    const { incorrect, last_index } = work.value;
    const mark = incorrect.includes(index) ? 'wrong' : 'right';
    return `${items[index]}: ${mark}${index === last_index ? ', last read' : ''}`;
  });
  return (
    <p class="visually-hidden" aria-live="polite" data-testid="grid-announce">
      {words}
    </p>
  );
}
