/*
 * Holds the rules for building a word sound by sound and blending it, as pure functions over
 * `SoundBoxState`. A key press becomes an action through `soundBoxKey`, and `stepSoundBoxes` turns
 * state and action into the next state. A request for another word is not an action and goes to
 * the screen. Blending fills all boxes, and any change to a box returns to SEGMENT, so a blend
 * never runs with a gap.
 */
import { withChanges } from '../../base/fields.ts';
import type { BlendStage, SoundBoxState } from './sound-box-state.ts';

/** What the blend button offers in each stage. */
export const BLEND_STAGE_LABELS: Record<BlendStage, string> = {
  SEGMENT: 'Slow blend',
  SLOW: 'Snap together',
  SNAP: 'Back to the boxes',
};

/**
 * Without a `box`, placing and taking search for one from the selected box.
 */
export type SoundBoxAction =
  | { type: 'select'; box: number }
  | { type: 'place'; box?: number }
  | { type: 'take'; box?: number }
  | { type: 'move'; from: number; to: number }
  | { type: 'reset' }
  | { type: 'reveal' }
  | { type: 'blend' };

export function newSoundBoxes(word: string, boxes: readonly string[]): SoundBoxState {
  return {
    word,
    boxes: [...boxes],
    filled: boxes.map(() => false),
    selected: 0,
    revealed: false,
    blend: 'SEGMENT',
  };
}

export function emptyBoxCount(state: SoundBoxState): number {
  return state.filled.filter(isFilled => !isFilled).length;
}

/** The state after an action; the same state when the action does not apply. */
export function stepSoundBoxes(state: SoundBoxState, action: SoundBoxAction): SoundBoxState {
  switch (action.type) {
    case 'select':
      return isBox(state, action.box) ? withChanges(state, { selected: action.box }) : state;
    case 'place':
      // `??` and not `||`, because box 0 is a valid choice. The search includes the selected box
      // itself.
      return place(state, action.box ?? findBox(state, state.selected, 1, false));
    case 'take':
      return take(state, action.box ?? findBox(state, state.selected, -1, true));
    case 'move':
      return move(state, action.from, action.to);
    case 'reset':
      // A reset with nothing to undo must not produce a new object.
      return isUntouched(state) ? state : newSoundBoxes(state.word, state.boxes);
    case 'reveal':
      return { ...state, revealed: !state.revealed };
    case 'blend':
      return blend(state);
  }
}

function place(state: SoundBoxState, box: number | null): SoundBoxState {
  // A box out of range reads as undefined, so comparing with false refuses it along with the
  // filled ones.
  if (box === null || state.filled[box] !== false) return state;
  const filled = withBox(state, box, true);
  // Searches the new list from the box after this one. If that was the last gap, the selection
  // stays on the box just filled.
  const selected = findBox({ ...state, filled }, box + 1, 1, false) ?? box;
  return { ...state, filled, selected, blend: 'SEGMENT' };
}

function take(state: SoundBoxState, box: number | null): SoundBoxState {
  if (box === null || state.filled[box] !== true) return state;
  // Taking a sound out of a blended word leaves a gap, so the blend has to end.
  return { ...state, filled: withBox(state, box, false), selected: box, blend: 'SEGMENT' };
}

function move(state: SoundBoxState, from: number, to: number): SoundBoxState {
  // This also refuses a move onto the same box, which cannot be both filled and empty.
  if (state.filled[from] !== true || state.filled[to] !== false) return state;
  const filled = state.filled.map((isFilled, box) =>
    box === from ? false : box === to || isFilled,
  );
  return { ...state, filled, selected: to, blend: 'SEGMENT' };
}

function blend(state: SoundBoxState): SoundBoxState {
  if (state.blend === 'SLOW') return { ...state, blend: 'SNAP' };
  if (state.blend === 'SNAP') return { ...state, blend: 'SEGMENT' };
  // Only SEGMENT gets here. Boxes still empty are filled, and they stay so when the blend comes
  // back round.
  return { ...state, filled: state.filled.map(() => true), blend: 'SLOW' };
}

const withBox = (state: SoundBoxState, box: number, isFilled: boolean): boolean[] =>
  state.filled.map((before, i) => (i === box ? isFilled : before));

/**
 * Must cover every field that `newSoundBoxes` sets to a start value; one left out here could make
 * a reset do nothing.
 */
const isUntouched = ({ filled, selected, revealed, blend }: SoundBoxState): boolean =>
  !filled.includes(true) && selected === 0 && !revealed && blend === 'SEGMENT';

const isBox = (state: SoundBoxState, box: number): boolean =>
  Number.isInteger(box) && box >= 0 && box < state.boxes.length;

/** The first box that is filled (or empty), looking once around from a box. */
function findBox(
  state: SoundBoxState,
  start: number,
  step: 1 | -1,
  isFilled: boolean,
): number | null {
  const count = state.boxes.length;
  for (let i = 0; i < count; i += 1) {
    // Adding `count` keeps the sum from going below zero: from box 0 backward in three boxes, i =
    // 2 gives (0 - 2 + 3) % 3 = 1. A start just past the end wraps to box 0.
    const box = (start + step * i + count) % count;
    if (state.filled[box] === isFilled) return box;
  }
  return null;
}

/** A request to the screen, which keeps the list of words. */
export interface WordRequest {
  type: 'word';
  delta: 1 | -1;
}

const KEYS = new Map<string, SoundBoxAction | WordRequest>([
  [' ', { type: 'place' }],
  ['Backspace', { type: 'take' }],
  ['r', { type: 'reset' }],
  ['l', { type: 'reveal' }],
  ['s', { type: 'blend' }],
  ['ArrowLeft', { type: 'word', delta: -1 }],
  ['ArrowRight', { type: 'word', delta: 1 }],
]);

/** What a pressed key (`event.key`) does to the sound boxes. */
export function soundBoxKey(key: string): SoundBoxAction | WordRequest | null {
  // Key 1 is box 0. A digit beyond the word's boxes still gives an action, which `select` then
  // ignores.
  if (/^[1-9]$/.test(key)) return { type: 'select', box: Number(key) - 1 };
  // Only single characters are lowered, so "S" finds "s" while "ArrowLeft" keeps the capitals it
  // is stored under.
  return KEYS.get(key.length === 1 ? key.toLowerCase() : key) ?? null;
}
