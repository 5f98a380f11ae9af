/*
 * Turns taps, long presses, right clicks and keys into actions on items and lines, and hands them
 * to its callbacks. The caller changes the marks, which come back through a signal that is split
 * up for the single items. The cursor is shared by pointer and keyboard: both set it, and the keys
 * start from it. Two more signals hold the item whose tags are open and the one to read out. A
 * grid is in one of three states, not started, marking or stopped, and these decide which inputs
 * count.
 */
import { type ReadonlySignal, useComputed, useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import {
  isLineSkipped,
  type MarkAction,
  outcomeAt,
} from '../../../rules/assessment/marks/marks.ts';
import type { WatchIndex } from '../../../rules/assessment/placement/placement-bundle.ts';
import {
  focusGridItem,
  shouldIgnoreGridKey,
} from '../../../rules/assessment/run-view/grid-focus.ts';
import {
  cycleKeyActions,
  type GridTimer,
  keyToGridMark,
  rightWrongKeyActions,
} from '../../../rules/assessment/run-view/grid-keys.ts';
import type { LetterHint } from '../../../rules/assessment/run-view/sound-hints.ts';
import { EVERY_PRESS_COUNTS, NEIGHBOURS_COUNT } from '../../../ui/buttons/double-press.ts';
import { useLater } from '../use-later.ts';
import { GridItem } from './GridItem.tsx';
import { GridLine } from './GridLine.tsx';
import { itemIndexOf, skipLineOf } from './grid-places.ts';
import type { ScoreGridProps } from './grid-props.ts';
import { KeyedMark } from './KeyedMark.tsx';
import { KeyHelp } from './KeyHelp.tsx';
import { OpenTagMenu } from './OpenTagMenu.tsx';
import { PaceBar } from './PaceBar.tsx';
import styles from './ScoreGrid.module.css';
import { useCursor, useLastKeyed } from './use-cursor.ts';
import { useItemMarks } from './use-item-marks.ts';
import { useItemsInSight } from './use-items-in-sight.ts';
import { useLongPress } from './use-long-press.ts';
import { usePicking } from './use-picking.ts';

const NOTHING_WATCHED: ReadonlyMap<number, WatchIndex> = new Map();

/** Where an adult marks a child's reading, item by item. It keeps no marks: every action is handed on. */
export function ScoreGrid(props: ScoreGridProps) {
  const { label, tokens, lines, marks, dict, layout, columns = 5, size = 'text' } = props;
  const { watch = NOTHING_WATCHED, beat = true, beatSeconds = 3, disabled = false } = props;
  const { startedAt = null, bracket = null, rightWrongOnly = false, expected } = props;
  const { onItem, onSkipLine, onPick, onLastItem } = props;

  const grid = useRef<HTMLDivElement>(null);
  const itemMarks = useItemMarks(marks, tokens.length);
  const text = tokens.join('\n');
  const current = useCursor(grid, `${startedAt} ${text}`);
  // The lines and the note below follow this copy, while the handlers use the cursor itself and so
  // act on its newest place.
  const shownCurrent = useLater(current);
  const announced = useSignal<number | null>(null);
  const openItem = useSignal<number | null>(null);
  // A mere counter: the pace bar starts afresh because the number changes, whatever it is.
  const restarts = useSignal(0);

  const mode = rightWrongOnly ? 'RIGHT_WRONG' : 'CYCLE';
  const timer = timerOf(onLastItem !== undefined, disabled);
  // Two quick taps on a word mean “put right by the child”, where there is such a mark.
  const quickTaps = rightWrongOnly || onPick ? NEIGHBOURS_COUNT : EVERY_PRESS_COUNTS;
  // Tags need a grid that is enabled, that does not pick items, and that knows more than right and
  // wrong.
  const hasTags = !disabled && !onPick && !rightWrongOnly;
  const isPick = usePicking(onPick !== undefined);
  useLastKeyed(grid, current, announced, timer === 'STOPPED');

  useLayoutEffect(() => {
    // The index belongs to the old text. Kept, it would read out the word that now stands in that
    // place.
    announced.value = null;
  }, [text]);
  // Pressed buttons around the grid vanish when its timer starts or stops: their focus comes here.
  useLayoutEffect(
    () => focusGridItem(grid.current, current.peek(), false),
    [text, timer, startedAt],
  );
  useItemsInSight(grid, timer === 'STOPPED' ? null : startedAt);

  // One key press may need several actions, such as taking back a self-correction before marking
  // the word wrong. They go out in order, and the bar restarts once for all of them. With no
  // action it runs on.
  const mark = (index: number, ...actions: MarkAction[]) => {
    for (const action of actions) onItem(index, action);
    if (actions.length > 0) restarts.value += 1;
  };
  const openMenu = (index: number) => {
    // The cursor comes along, so that the keys go on from this word after the menu closes.
    current.value = index;
    openItem.value = index;
  };

  // Null means there is nothing to hold, so without tags even a slow tap stays a tap.
  const press = useLongPress(target => (hasTags ? itemIndexOf(target) : null), openMenu);

  const onClick = (event: MouseEvent) => {
    // The click that ends a long press must stop here, or it would mark the word whose tags have
    // just opened.
    if (press.swallowClick(event) || disabled) return;
    const lineNumber = skipLineOf(event.target);
    const line = lineNumber === null ? undefined : lines[lineNumber - 1];
    if (line) {
      // The skip is turned round from what the marks say now. Peek reads them without tying the
      // grid's drawing to them.
      onSkipLine(line, !isLineSkipped(marks.peek(), line));
      restarts.value += 1;
      return;
    }
    const index = itemIndexOf(event.target);
    if (index === null) return;
    current.value = index;
    // Only keys are read out. Left in place, the last keyed item would be read out again when a
    // tap changes its mark.
    announced.value = null;
    // While items are picked a click never marks: it ends here or, if isPick refuses it, should
    // not reach the user as a pick.
    if (onPick && isPick(event)) return onPick(index);
    // With only right and wrong, a tap on an error clears it. Otherwise each tap is handed on as a
    // tap, and the mark rules choose the next outcome.
    const isUndo = rightWrongOnly && outcomeAt(marks.peek(), index) === 'ERROR';
    mark(index, { kind: isUndo ? 'clear' : 'tap' });
  };

  const onContextMenu = (event: MouseEvent) => {
    const index = itemIndexOf(event.target);
    if (index === null) return;
    event.preventDefault();
    // A finger that is held can bring up this event as well. Without the cancel, the long press
    // could open the menu a second time.
    press.cancel();
    if (hasTags) openMenu(index);
  };

  const onKeyDown = (event: KeyboardEvent) => {
    const root = event.currentTarget as HTMLElement;
    // A line's own button keeps the focus once it is pressed. Enter presses it again.
    const isOnLine = skipLineOf(event.target) !== null && event.key !== 'Enter';
    // On a skip button an arrow key still counts as meant for the grid. Enter does not, so the
    // browser clicks the button and onClick does the rest.
    const isHere = event.target === root || itemIndexOf(event.target) !== null || isOnLine;
    if (!isHere || shouldIgnoreGridKey(event, root)) return;
    // Left alone, Enter would click the focused word. It only names the last one.
    if (event.key === 'Enter' && timer !== 'STOPPED') return event.preventDefault();
    const count = tokens.length;
    // The step tells which item to mark, if any, and where the cursor goes. Down on item 0 marks 0
    // and moves to 1.
    const step = keyToGridMark({ mode, key: event.key, current: current.peek(), count, timer });
    if (!step) return;
    event.preventDefault();
    // Held down, a key would mark the words that follow, too.
    if (step.mark && event.repeat) return;
    // Mark the item the step names, not the next one: the cursor moves only after the action has
    // gone out.
    const { index, next } = step;
    if (step.mark === 'LAST_ITEM') onLastItem?.(index);
    else if (step.mark) {
      const actionsOf = rightWrongOnly ? rightWrongKeyActions : cycleKeyActions;
      // The present outcome decides the actions, so it is read before any of them is handed on.
      mark(index, ...actionsOf(outcomeAt(marks.peek(), index), step.mark));
      announced.value = index;
    }
    // This also runs for steps without a mark, which is how a held arrow key moves over many
    // items.
    current.value = next;
    focusGridItem(root, next, true);
  };

  return (
    <div class={styles.whole}>
      <KeyHelp mode={mode} timer={timer} />
      <KeyedMark item={announced} tokens={tokens} marks={marks} />
      <div class={styles.frame}>
        {beat && !disabled && !onPick && <PaceBar restarts={restarts} seconds={beatSeconds} />}
        <div
          ref={grid}
          {...quickTaps}
          role="group"
          aria-label={label}
          class={styles.grid}
          style={{ '--columns': columns }}
          data-testid="score-grid"
          data-layout={layout}
          data-size={size}
          data-picking={onPick ? '' : undefined}
          tabIndex={disabled ? 0 : -1}
          onClick={onClick}
          onContextMenu={onContextMenu}
          onKeyDown={onKeyDown}
          onPointerDown={press.down}
          onPointerMove={press.move}
          onPointerUp={press.cancel}
          onPointerCancel={press.cancel}
          onPointerLeave={press.cancel}
        >
          {lines.map((line, position) => (
            <GridLine
              key={line.start}
              line={line}
              number={position + 1}
              marks={itemMarks}
              current={shownCurrent}
              disabled={disabled}
            >
              {tokens.slice(line.start, line.end + 1).map((token, offset) => {
                // The place among all items, not within the line: the second word of a line that
                // starts at 3 has index 4. Marks, hints and callbacks all count this way.
                const index = line.start + offset;
                return (
                  <GridItem
                    key={index}
                    index={index}
                    token={token}
                    mark={itemMarks[index]!}
                    watch={watch.get(index)}
                    hint={expected?.[index] ?? null}
                    disabled={disabled}
                    isLastRead={index === bracket}
                    isUnread={bracket !== null && index > bracket}
                  />
                );
              })}
            </GridLine>
          ))}
        </div>
      </div>
      {expected && <CurrentNote expected={expected} tokens={tokens} current={shownCurrent} />}
      <OpenTagMenu
        item={openItem}
        tokens={tokens}
        marks={marks}
        dict={dict}
        watch={watch}
        onAction={mark}
      />
    </div>
  );
}

interface CurrentNoteProps extends Pick<ScoreGridProps, 'tokens'> {
  expected: readonly (LetterHint | null)[];
  current: ReadonlySignal<number>;
}

/** Phones have no room for a note under each letter. */
function CurrentNote({ expected, tokens, current }: CurrentNoteProps) {
  // An item without a hint, or whose hint has no note, gives an empty text. The signal itself is
  // drawn, so a move of the cursor changes just these words.
  const words = useComputed(() => {
    const note = expected[current.value]?.note;
    return note ? `${tokens[current.value]}: ${note}` : '';
  });
  return <p class={styles.note}>{words}</p>;
}

/**
 * A stopped timer comes before disabled: a grid that asks for the last item counts as stopped even
 * if it is disabled as well.
 */
function timerOf(hasStopped: boolean, disabled: boolean): GridTimer {
  if (hasStopped) return 'STOPPED';
  return disabled ? 'NOT_STARTED' : 'NONE';
}
