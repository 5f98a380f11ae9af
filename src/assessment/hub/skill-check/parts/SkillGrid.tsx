import { type ReadonlySignal, useComputed, useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { focusGridItem } from '../../../../rules/assessment/run-view/grid-focus.ts';
import {
  type GridTimer,
  skillCheckKeyEvents,
} from '../../../../rules/assessment/run-view/grid-keys.ts';
import { graphemeSoundHint } from '../../../../rules/assessment/run-view/sound-hints.ts';
import {
  type ItemMarkEvent,
  lastItemEvents,
} from '../../../../rules/assessment/skill/last-item-events.ts';
import type { PartWork } from '../../../../rules/assessment/skill/part-work.ts';
import type { SkillCheckPart } from '../../../../rules/assessment/skill/skill-enums.ts';
import { NEIGHBOURS_COUNT } from '../../../../ui/buttons/double-press.ts';
import rows from '../../../runs/big/TimedGrid.module.css';
import { itemIndexOf } from '../../../runs/grid/grid-places.ts';
import { KeyHelp } from '../../../runs/grid/KeyHelp.tsx';
import { rightWrongKey } from '../../../runs/grid/right-wrong-keys.ts';
import grid from '../../../runs/grid/ScoreGrid.module.css';
import { useCursor, useLastKeyed } from '../../../runs/grid/use-cursor.ts';
import { useItemsInSight } from '../../../runs/grid/use-items-in-sight.ts';
import { usePicking } from '../../../runs/grid/use-picking.ts';
import { SkillGridItem } from './SkillGridItem.tsx';

interface SkillGridProps {
  part: SkillCheckPart;
  /** The items in the rows of the child's card. */
  lines: readonly (readonly string[])[];
  work: ReadonlySignal<PartWork>;
  /** How often the timer was started from nothing: each time begins at the first item. */
  starts: number;
  /** A tap names the last item read; it marks nothing. */
  isPicking: boolean;
  /** Before the last item is named no item is marked right: it would pass for that one. */
  hasLastItem: ReadonlySignal<boolean>;
  onEvents: (events: readonly ItemMarkEvent[]) => void;
  /** A tap or Enter has named the last item read, even if that changed no mark. */
  onLastItem: () => void;
}

/** The items of a part, laid out as on the child's card. A tap marks one wrong, or takes that back. */
export function SkillGrid(props: SkillGridProps) {
  const { part, lines, work, starts, isPicking, hasLastItem, onEvents, onLastItem } = props;
  const root = useRef<HTMLDivElement>(null);
  const items = lines.flat();
  const columns = Math.max(...lines.map(line => line.length));
  const isBegun = useComputed(() => work.value.begun).value;
  const isStopped = useComputed(() => work.value.stopped).value;
  const runningSince = useComputed(() => work.value.running_since).value;
  const timer: GridTimer = isStopped ? 'STOPPED' : isBegun ? 'RUNNING' : 'NOT_STARTED';
  const cursor = useCursor(root, String(starts));
  const announced = useSignal<number | null>(null);
  const isPick = usePicking(isPicking);
  useLastKeyed(root, cursor, announced, isStopped);

  // Pressed buttons around the grid vanish when its timer starts or stops: their focus comes here.
  useLayoutEffect(() => {
    if (isBegun) focusGridItem(root.current, cursor.peek(), false);
  }, [isBegun, isStopped, runningSince, starts, cursor]);
  useItemsInSight(root, runningSince);

  const onClick = (event: MouseEvent) => {
    const index = itemIndexOf(event.target);
    if (index === null || !isBegun) return;
    cursor.value = index;
    announced.value = null;
    const namesLast = isPick(event);
    // A tap that was on its way when the time ran out means what it meant before.
    const isFixed = hasLastItem.peek() && namesLast === isPicking;
    onEvents(eventsOfTap(work.peek().responses, index, namesLast, isFixed));
    if (namesLast) onLastItem();
  };

  const onKeyDown = (event: KeyboardEvent) => {
    const step = rightWrongKey(event, cursor.peek(), items.length, timer);
    if (!step) return;
    if (step.mark) {
      const { responses } = work.peek();
      onEvents(skillCheckKeyEvents(responses, step.index, step.mark, hasLastItem.peek()));
      if (step.mark === 'LAST_ITEM') onLastItem();
      announced.value = step.index;
    }
    cursor.value = step.next;
    focusGridItem(root.current, step.next, true);
  };

  let first = 0;
  return (
    <div class={grid.whole}>
      <KeyHelp mode="RIGHT_WRONG" timer={timer} />
      <Announcement item={announced} items={items} work={work} />
      <div
        ref={root}
        {...NEIGHBOURS_COUNT}
        role="group"
        aria-label="Items"
        class={rows.grid}
        data-passage={part === '4B' || undefined}
        data-testid="skill-grid"
        data-picking={isPicking || undefined}
        tabIndex={isBegun ? -1 : 0}
        onClick={onClick}
        onContextMenu={event => event.preventDefault()}
        onKeyDown={onKeyDown}
      >
        {lines.map((line, position) => {
          const start = first;
          first += line.length;
          return (
            <div key={start} class={rows.row} data-row={position + 1}>
              <span class={rows.number}>{position + 1}</span>
              <div class={rows.items} style={{ '--columns': columns }}>
                {line.map((text, offset) => (
                  <SkillGridItem
                    key={start + offset}
                    index={start + offset}
                    text={text}
                    hint={part === 'subtest2_sounds' ? graphemeSoundHint(text) : null}
                    work={work}
                  />
                ))}
              </div>
            </div>
          );
        })}
      </div>
    </div>
  );
}

function eventsOfTap(
  responses: PartWork['responses'],
  index: number,
  isPicking: boolean,
  isFixed: boolean,
): ItemMarkEvent[] {
  if (isPicking) return lastItemEvents(responses, index);
  if (responses[index] !== false) return [{ type: 'MARK', index, correct: false }];
  return isFixed ? [{ type: 'MARK', index, correct: true }] : [{ type: 'CLEAR', index }];
}

interface AnnouncementProps extends Pick<SkillGridProps, 'work'> {
  item: ReadonlySignal<number | null>;
  items: readonly string[];
}

/** Reads out what a key has just done. */
function Announcement({ item, items, work }: AnnouncementProps) {
  const words = useComputed(() => {
    const index = item.value;
    if (index === null) return '';
    const response = work.value.responses[index] ?? null;
    const mark = response === null ? 'not marked' : response ? 'right' : 'wrong';
    return `${items[index]}: ${mark}`;
  });
  return (
    <p class="visually-hidden" aria-live="polite" data-testid="grid-announce">
      {words}
    </p>
  );
}
