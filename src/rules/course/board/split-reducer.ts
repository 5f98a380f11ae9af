import { clamp } from '../../../base/clamp.ts';
import type { SoundPair } from '../lesson/lesson-script.ts';
import { type RedAlertPair, redAlertPairCue } from '../lesson/red-alert-lines.ts';
import { alertPairTrap, type PairTrap } from '../words/trap-drills.ts';
import {
  stepTrap,
  type TrapAction,
  type TrapState,
  trapKey,
  trapState,
} from '../words/trap-state.ts';
import { type SoundButtonAction, soundButtonKey } from './screen-steppers.ts';
import {
  type SplitTool,
  type SplitToolType,
  type SplitView,
  toolItemCount,
  toolView,
} from './split-tools.ts';

/** Where the board of a split station is. */
export interface SplitState {
  readonly tool: number;
  readonly item: number;
  /** Dots and dashes under the words. */
  readonly marks: boolean;
  /** The Igbo meaning of the word. */
  readonly gloss: boolean;
  /** The step of the arm-tap view, which keeps it. */
  readonly arm: number;
  /** The answer of a dictation. */
  readonly revealed: boolean;
  /** The drill of the sound pair shown. */
  readonly trap: TrapState | null;
}

export type SplitEvent =
  | { readonly type: 'TOOL' | 'ITEM'; readonly delta: -1 | 1 }
  | { readonly type: 'GOTO_TOOL' | 'GOTO_ITEM'; readonly index: number }
  | { readonly type: 'MARKS' | 'GLOSS' }
  | { readonly type: 'MASK'; readonly action: { readonly type: 'toggle' | 'hide' } }
  | { readonly type: 'TRAP'; readonly action: TrapAction }
  /** For the arm-tap view. */
  | { readonly type: 'ARM'; readonly action: SoundButtonAction };

export const SPLIT_INITIAL: SplitState = {
  tool: 0,
  item: 0,
  marks: true,
  gloss: false,
  arm: 0,
  revealed: false,
  trap: null,
};

/** The very same state when the event changes nothing. */
export function splitReducer(
  tools: readonly SplitTool[],
  state: SplitState,
  event: SplitEvent,
  alertPairs: readonly RedAlertPair[] = [],
): SplitState {
  const tool = tools[state.tool];
  switch (event.type) {
    case 'TOOL':
      if (tools.length === 0) return state;
      return moveTo(state, (state.tool + event.delta + tools.length) % tools.length, 0);
    case 'GOTO_TOOL':
      return tools[event.index] ? moveTo(state, event.index, 0) : state;
    case 'ITEM':
      return tool ? stepItem(tools, tool, state, event.delta) : state;
    case 'GOTO_ITEM': {
      const { index } = event;
      const isItem = Number.isInteger(index) && index >= 0 && !!tool && index < toolItemCount(tool);
      return isItem ? moveTo(state, state.tool, index) : state;
    }
    case 'MARKS':
      return { ...state, marks: !state.marks };
    case 'GLOSS':
      return { ...state, gloss: !state.gloss };
    case 'MASK': {
      const revealed = event.action.type === 'toggle' && !state.revealed;
      return revealed === state.revealed ? state : { ...state, revealed };
    }
    case 'TRAP': {
      const pair = tool?.type === 'MINIMAL_PAIRS' ? tool.pairs[state.item] : undefined;
      if (!pair) return state;
      const item = pairTrapItem(pair, alertPairs);
      const before = pairTrapState(state, item);
      const trap = stepTrap(before, item, event.action);
      return trap === before ? state : { ...state, trap };
    }
    default:
      return state;
  }
}

/** The board's next and previous; null at either end of all tools. */
export function stepSplit(
  tools: readonly SplitTool[],
  state: SplitState,
  delta: -1 | 1,
): SplitState | null {
  const stepped = splitReducer(tools, state, { type: 'ITEM', delta });
  if (stepped !== state) return stepped;
  const index = state.tool + delta;
  const tool = tools[index];
  if (!tool) return null;
  return moveTo(state, index, delta > 0 ? 0 : Math.max(1, toolItemCount(tool)) - 1);
}

/** `rand` is a random number in [0, 1) for the quiz of a sound pair. */
export function splitKeyEvent(
  tool: SplitToolType | null,
  key: string,
  shift: boolean,
  rand = 0,
): SplitEvent | null {
  const name = key === 'Spacebar' ? ' ' : key.length === 1 ? key.toLowerCase() : key;
  if (name === 'n') return { type: 'TOOL', delta: shift ? -1 : 1 };
  if (name === 'h') return { type: 'MARKS' };
  switch (tool) {
    case 'SOUND_BUTTONS':
      return name === 'k' ? { type: 'GLOSS' } : itemKey(name);
    case 'SENTENCES':
    case 'QUICK_CARDS':
    case 'WORD_CHAIN':
      return itemKey(name);
    case 'ARM_TAP': {
      const action = soundButtonKey(key);
      return action && { type: 'ARM', action };
    }
    case 'MASK_DICTATION':
      if (name === 'r') return { type: 'MASK', action: { type: 'hide' } };
      return [' ', 'm', 'l'].includes(name) ? { type: 'MASK', action: { type: 'toggle' } } : null;
    case 'MINIMAL_PAIRS':
      if (name === ' ') return { type: 'TRAP', action: { type: 'go' } };
      if (name === 'x') return { type: 'TRAP', action: { type: 'quiz', rand } };
      return name === 'r' ? { type: 'TRAP', action: { type: 'reset' } } : null;
    default:
      return null;
  }
}

/** The tool that each layer of the board shows: the current one, else the last one before it. */
export function viewFocus(
  tools: readonly SplitTool[],
  { tool: current }: Pick<SplitState, 'tool'>,
): Record<SplitView, number | null> {
  const focusOf = (view: SplitView) => {
    const ofView = tools.flatMap(({ type }, i) => (toolView(type) === view ? [i] : []));
    return ofView.findLast(i => i <= current) ?? ofView[0] ?? null;
  };
  return { PAIRS: focusOf('PAIRS'), WORDS: focusOf('WORDS'), PREVIEW: focusOf('PREVIEW') };
}

/** The drill of a "Which word?" pair, with the red alert's own line where there is one. */
export function pairTrapItem(pair: SoundPair, alertPairs: readonly RedAlertPair[]): PairTrap {
  const { left, right } = pair;
  const alert = alertPairs.find(other => other.left === left && other.right === right);
  const line = alert ? redAlertPairCue(alert) : `Which word did you hear: ${left} or ${right}?`;
  return alertPairTrap(pair, line);
}

export function pairTrapState({ trap }: Pick<SplitState, 'trap'>, item: PairTrap): TrapState {
  return trap?.key === trapKey(item) ? trap : trapState(item);
}

function itemKey(name: string): SplitEvent | null {
  if (name === ' ') return { type: 'ITEM', delta: 1 };
  return name === 'Backspace' ? { type: 'ITEM', delta: -1 } : null;
}

function stepItem(
  tools: readonly SplitTool[],
  tool: SplitTool,
  state: SplitState,
  delta: -1 | 1,
): SplitState {
  const last = toolItemCount(tool) - 1;
  const runsOn = tool.type === 'QUICK_CARDS' || tool.type === 'WORD_CHAIN';
  if (runsOn && delta > 0 && state.item >= last && tools[state.tool + 1]) {
    return moveTo(state, state.tool + 1, 0);
  }
  return moveTo(state, state.tool, clamp(state.item + delta, 0, Math.max(0, last)));
}

/** Only the marks stay as they are: every word and pair starts hidden. */
function moveTo(state: SplitState, tool: number, item: number): SplitState {
  if (tool === state.tool && item === state.item) return state;
  return { ...SPLIT_INITIAL, marks: state.marks, tool, item };
}
