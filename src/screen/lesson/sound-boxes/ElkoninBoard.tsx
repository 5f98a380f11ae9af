/*
 * Draws the sound boxes, the tray and the blend effects from the state it is given, and reports
 * every wish to change them through `onAction`; it keeps no copy of the state. Keys, clicks on a
 * box and drags of a counter all end in the same kind of action. The hooks find their way by
 * attributes in the markup: `data-place` and `data-counter` serve the drag, `data-part` the
 * measuring of the snap. Renaming one of these breaks its hook without a type error.
 */
import { useRef } from 'preact/hooks';
import { LetterCaps } from '../../../media/widgets/LetterCaps.tsx';
import {
  BOX_GAP,
  blendDurationMs,
  blendTimes,
  boxWidth,
} from '../../../rules/course/board/blend-layout.ts';
import type { SoundBoxState } from '../../../rules/lessons/sound-box-state.ts';
import {
  emptyBoxCount,
  type SoundBoxAction,
  soundBoxKey,
} from '../../../rules/lessons/sound-boxes.ts';
import { classNames } from '../../../ui/class-names.ts';
import look from '../../frame/look.module.css';
import { isTyping, useScreenKeys } from '../../frame/screen-keys.ts';
import styles from './ElkoninBoard.module.css';
import { useBlendCues, useSnapShifts } from './use-blend.ts';
import { useCounterDrag } from './use-counter-drag.ts';

interface ElkoninBoardProps {
  state: SoundBoxState;
  onAction: (action: SoundBoxAction) => void;
  /** The arrow keys ask for another word. */
  onWord?: (delta: 1 | -1) => void;
  /** The slow blend has reached a box. */
  onBlendCue?: (box: number) => void;
  /** The board reads the keys itself. */
  keyboard?: boolean;
  big?: boolean;
}

/** One box for each sound of a word, and a tray of counters to push into them. */
export function ElkoninBoard(props: ElkoninBoardProps) {
  const { state, onAction, onWord, onBlendCue, keyboard = true, big = false } = props;
  const { word, boxes, filled, selected, revealed, blend } = state;
  const row = useRef<HTMLOListElement>(null);
  // Empty until the snap, so each box then falls back to a shift of 0px.
  const shifts = useSnapShifts(state, row);
  // `moving` stays null until the pointer has gone far enough to be a drag, so a plain click never
  // shows the ghost counter.
  const { moving, handlers } = useCounterDrag(onAction);
  useBlendCues(state, onBlendCue);
  useScreenKeys(event => {
    // The default is prevented only once a key has given an action, so other keys, and those typed
    // into a field, keep their usual effect. A change of word goes to `onWord` and not to
    // `onAction`, since it is not a step within this word.
    const action = keyboard && !isTyping(event) ? soundBoxKey(event.key) : null;
    if (!action) return;
    event.preventDefault();
    if (action.type === 'word') onWord?.(action.delta);
    else onAction(action);
  });

  // One counter lies in the tray for each empty box: with one of three boxes filled, two are left.
  // During a drag from the tray the last one is drawn as lifted, whichever was picked up.
  const left = emptyBoxCount(state);
  // These are the same times that `useBlendCues` sets its timers by, so the look of each box and
  // its sound keep step.
  const cueTimes = blendTimes(boxes);
  // The sum for `--row` starts at minus one gap because each box adds a gap after itself: three
  // boxes come to their three widths and two gaps. `--lift` is one box's equal share of the whole
  // blend.
  const sizes = {
    '--gap': BOX_GAP,
    '--row': boxes.reduce((sum, box) => sum + boxWidth(box) + BOX_GAP, -BOX_GAP),
    '--blend': `${blendDurationMs(boxes)}ms`,
    '--lift': `${blendDurationMs(boxes) / boxes.length}ms`,
  };
  return (
    <div
      class={classNames(styles.board, big && styles.big)}
      style={sizes}
      data-testid="elkonin-board"
      data-blend={blend}
      data-dragging={moving ? '' : undefined}
      {...handlers}
    >
      <ol ref={row} class={classNames(look.list, styles.row)} aria-label="Sound boxes">
        {boxes.map((letters, box) => (
          <li key={box} style={{ '--width': boxWidth(letters), '--letters': [...letters].length }}>
            <button
              type="button"
              class={styles.box}
              style={{ '--cue': `${cueTimes[box]}ms`, translate: `${shifts[box] ?? 0}px` }}
              aria-label={`Box ${box + 1}, ${filled[box] ? 'counter in' : 'empty'}${revealed ? `, letters ${letters}` : ''}`}
              aria-current={box === selected || undefined}
              data-testid="elkonin-box"
              data-place={box}
              data-filled={filled[box] ? 'yes' : 'no'}
              onClick={() => onAction({ type: 'select', box })}
            >
              <span class={styles.number}>{box + 1}</span>
              <span class={styles.letters} data-part="letters">
                {revealed && <LetterCaps parts={[letters]} />}
              </span>
              <span class={styles.slot} data-part="slot">
                {filled[box] && <Counter isLifted={moving?.from === box} />}
              </span>
            </button>
          </li>
        ))}
      </ol>
      <div class={styles.under}>
        {blend === 'SLOW' && <span class={styles.glide} data-testid="elkonin-glide" />}
        {blend === 'SNAP' && (
          <p class={styles.wholeWord} data-testid="elkonin-whole-word">
            {word}
          </p>
        )}
      </div>
      <div
        class={styles.tray}
        role="img"
        aria-label={`Counters left: ${left}`}
        data-testid="elkonin-tray"
        data-place="tray"
        data-left={left}
      >
        {Array.from({ length: left }, (_, place) => (
          <Counter key={place} isLifted={moving?.from === 'tray' && place === left - 1} />
        ))}
      </div>
      {moving && (
        <span
          class={classNames(styles.counter, styles.ghost)}
          style={{ left: `${moving.x}px`, top: `${moving.y}px` }}
        />
      )}
    </div>
  );
}

/**
 * `data-counter` is what a pointer press looks for, so it makes the counter draggable. The lifted
 * one stays in its place while the ghost follows the pointer.
 */
function Counter({ isLifted }: { isLifted: boolean }) {
  return (
    <span
      class={classNames(styles.counter, isLifted && styles.lifted)}
      data-testid="elkonin-counter"
      data-counter
    />
  );
}
