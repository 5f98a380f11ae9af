import { clamp } from '../../../base/clamp.ts';
import type { ItemOutcome, MarkAction } from '../marks/marks.ts';
import { type ItemMarkEvent, lastItemEvents } from '../skill/last-item-events.ts';

/** `CYCLE` grids also take self-corrections; the others only right and wrong. */
export type GridKeyMode = 'CYCLE' | 'RIGHT_WRONG';

/** `NONE` for grids without a timer. */
export type GridTimer = 'NONE' | 'NOT_STARTED' | 'RUNNING' | 'STOPPED';

export type KeyMark = 'RIGHT' | 'WRONG' | 'SELF_CORRECTED' | 'CLEAR' | 'LAST_ITEM';

export interface GridKey {
  mode: GridKeyMode;
  key: string;
  current: number;
  count: number;
  timer: GridTimer;
}

export interface GridKeyResult {
  /** The item that the key acts on. */
  index: number;
  mark: KeyMark | null;
  /** The item to focus afterwards. */
  next: number;
}

/** Null when the grid leaves the key alone. */
export function keyToGridMark({ mode, key, current, count, timer }: GridKey): GridKeyResult | null {
  if (count <= 0) return null;
  const index = clamp(current, 0, count - 1);
  const move = (step: number) => ({ index, mark: null, next: clamp(index + step, 0, count - 1) });
  const mark = (kind: KeyMark, step: number) =>
    timer === 'NOT_STARTED' ? move(0) : { ...move(step), mark: kind };
  switch (key) {
    case 'ArrowLeft':
      return move(-1);
    case 'ArrowRight':
      return move(1);
    case 'ArrowDown':
      return mark('WRONG', 1);
    case 'ArrowUp':
      return mark('RIGHT', 1);
    case 's':
    case 'S':
      return mode === 'CYCLE' ? mark('SELF_CORRECTED', 1) : null;
    case 'Backspace':
      return mark('CLEAR', 0);
    case 'Enter':
      return timer === 'STOPPED' ? mark('LAST_ITEM', 0) : null;
    default:
      return null;
  }
}

export function gridKeyHelp(mode: GridKeyMode, timer: GridTimer): string {
  const parts = ['↑ right', '↓ wrong', '← → move'];
  if (mode === 'CYCLE') parts.push('S self-corrected');
  if (timer === 'STOPPED') parts.push('Enter last item');
  return `Keys: ${parts.join(' · ')}`;
}

const TAP: MarkAction = { kind: 'tap' };
const CLEAR: MarkAction = { kind: 'clear' };

/** The taps that take an item from its outcome to the key's mark. */
export function cycleKeyActions(outcome: ItemOutcome, mark: KeyMark): MarkAction[] {
  if (outcome === 'SKIPPED_LINE') return [];
  switch (mark) {
    case 'RIGHT':
      return outcome === 'CORRECT' ? [] : [CLEAR];
    case 'WRONG':
      if (outcome === 'ERROR') return [];
      return outcome === 'CORRECT' ? [TAP] : [CLEAR, TAP];
    case 'SELF_CORRECTED':
      if (outcome === 'SELF_CORRECTED') return [];
      return outcome === 'CORRECT' ? [TAP, TAP] : [TAP];
    case 'CLEAR':
      return [CLEAR];
    case 'LAST_ITEM':
      return [];
  }
}

export function rightWrongKeyActions(outcome: ItemOutcome, mark: KeyMark): MarkAction[] {
  if (mark === 'SELF_CORRECTED') return [];
  return cycleKeyActions(outcome, mark === 'CLEAR' ? 'RIGHT' : mark);
}

/** `marks` holds right, wrong or null for each item; `hasLastItem` tells that the last one read is named. */
export function skillCheckKeyEvents(
  marks: readonly (boolean | null)[],
  index: number,
  mark: KeyMark,
  hasLastItem: boolean,
): ItemMarkEvent[] {
  const current = marks[index] ?? null;
  switch (mark) {
    case 'WRONG':
      return current === false ? [] : [{ type: 'MARK', index, correct: false }];
    case 'RIGHT':
      if (current !== false) return [];
      return hasLastItem ? [{ type: 'MARK', index, correct: true }] : [{ type: 'CLEAR', index }];
    case 'CLEAR':
      return current === null ? [] : [{ type: 'CLEAR', index }];
    case 'LAST_ITEM':
      return lastItemEvents(marks, index);
    case 'SELF_CORRECTED':
      return [];
  }
}

export type WaveKeyEvent = { type: 'TOGGLE'; index: number } | { type: 'LAST_ITEM'; index: number };

/** The timed grids of a big assessment keep only which items are wrong. */
export function waveKeyEvents(
  wrongIndexes: readonly number[],
  index: number,
  mark: KeyMark,
): WaveKeyEvent[] {
  const isWrong = wrongIndexes.includes(index);
  switch (mark) {
    case 'WRONG':
      return isWrong ? [] : [{ type: 'TOGGLE', index }];
    case 'RIGHT':
    case 'CLEAR':
      return isWrong ? [{ type: 'TOGGLE', index }] : [];
    case 'LAST_ITEM':
      return [{ type: 'LAST_ITEM', index }];
    case 'SELF_CORRECTED':
      return [];
  }
}
