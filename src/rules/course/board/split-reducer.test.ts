/*
 * Runs the board of a split station through its events and keys. Most tests start from a state
 * made by at, send events through the reducer with step, and compare the result with another such
 * state. Where toBe is used, the point is identity: an event that changes nothing must return the
 * same object, and stepSplit relies on that to notice the end of a tool.
 */
import { describe, expect, test } from 'vitest';
import { soundButtonWord } from '../lesson/lesson-builders.ts';
import type { GroupWidget } from '../lesson/lesson-script.ts';
import {
  pairTrapItem,
  SPLIT_INITIAL,
  type SplitEvent,
  type SplitState,
  splitKeyEvent,
  splitReducer,
  stepSplit,
  viewFocus,
} from './split-reducer.ts';
import { splitTools, toolLabel } from './split-tools.ts';

const word = soundButtonWord('s|i|t');
const widgets: GroupWidget[] = [
  { type: 'SOUND_BUTTONS', words: [word, word] },
  { type: 'WORD_CHAIN', words: [word, word] },
  {
    type: 'MINIMAL_PAIRS',
    pairs: [
      { left: 'ship', right: 'sheep' },
      { left: 'a', right: 'b' },
    ],
  },
  { type: 'SENTENCES', lines: ['One.', 'Two.', 'Three.'], hide_buttons: false },
];
const tools = splitTools({ widgets }, ['s', 'a']);
/**
 * The places of the tools in the list above; the expected states below depend on this order.
 */
const [QUICK, BUTTONS, CHAIN, PAIRS, SENTENCES] = [0, 1, 2, 3, 4];

/**
 * Fields that aren't given come from SPLIT_INITIAL, so comparing with a bare at(...) also checks
 * that the gloss, the answer and the drill are closed.
 */
const at = (tool: number, item = 0, fields: Partial<SplitState> = {}): SplitState => ({
  ...SPLIT_INITIAL,
  tool,
  item,
  ...fields,
});
const step = (state: SplitState, ...events: SplitEvent[]) =>
  events.reduce((before, event) => splitReducer(tools, before, event), state);

test('dictation follows the word chain, or comes first without one', () => {
  const labels = (from: readonly GroupWidget[]) =>
    splitTools({ widgets: from }, ['s'], [word], [word]).map(toolLabel);
  expect(labels(widgets.slice(0, 3))).toEqual([
    'Quick cards',
    'Sound buttons',
    'Chain',
    'Review',
    'Listen and build',
    'Which word?',
  ]);
  expect(labels(widgets.slice(0, 1)).slice(0, 2)).toEqual(['Quick cards', 'Review']);
});

describe('the board', () => {
  test('goes round through its tools, and back to the first item of the same one', () => {
    // Going back from tool 0 wraps round: (0 - 1 + 5) % 5 = 4, the sentences.
    expect(step(at(QUICK, 1), { type: 'TOOL', delta: -1 })).toEqual(at(SENTENCES));
    expect(step(at(PAIRS, 1), { type: 'GOTO_TOOL', index: PAIRS })).toEqual(at(PAIRS));
    const here = at(PAIRS);
    expect(step(here, { type: 'GOTO_TOOL', index: 9 })).toBe(here);
    expect(step(here, { type: 'GOTO_ITEM', index: 2 })).toBe(here);
  });

  test('runs on after the last card, but stays at the last word until told to go on', () => {
    // Quick cards and the word chain run on into the next tool by themselves, while other tools
    // clamp at their last item.
    expect(step(at(QUICK, 1), { type: 'ITEM', delta: 1 })).toEqual(at(BUTTONS));
    const lastWord = at(BUTTONS, 1);
    expect(step(lastWord, { type: 'ITEM', delta: 1 })).toBe(lastWord);
    // The reducer returns lastWord unchanged, which stepSplit takes as the sign to move to the
    // next tool.
    expect(stepSplit(tools, lastWord, 1)).toEqual(at(CHAIN));
    // Going back enters the earlier tool at its last item, here word 1 of two, not at its start.
    expect(stepSplit(tools, at(CHAIN), -1)).toEqual(at(BUTTONS, 1));
    expect(stepSplit(tools, at(SENTENCES, 2), 1)).toBeNull();
    expect(stepSplit(tools, at(QUICK), -1)).toBeNull();
  });

  test('keeps hidden marks hidden, and closes everything else on the way', () => {
    const open = at(BUTTONS, 0, { marks: false, gloss: true, revealed: true });
    // A move starts again from SPLIT_INITIAL and carries over only the marks, so the gloss and the
    // answer close.
    expect(step(open, { type: 'ITEM', delta: 1 })).toEqual(at(BUTTONS, 1, { marks: false }));
    const hidden = at(BUTTONS);
    expect(step(hidden, { type: 'MASK', action: { type: 'hide' } })).toBe(hidden);
  });

  test('quizzes the word of a pair only where there are pairs', () => {
    const quiz = splitKeyEvent('MINIMAL_PAIRS', 'x', false, 0.7)!;
    expect(step(at(PAIRS), quiz).trap).toMatchObject({ pick: 1, quiz: true });
    const elsewhere = at(SENTENCES);
    expect(step(elsewhere, quiz)).toBe(elsewhere);
    // The drill belongs to the pair on show, so moving to the other pair drops it.
    const next = step(at(PAIRS), quiz, { type: 'ITEM', delta: 1 });
    expect(next.trap).toBeNull();
  });

  test('shows in each layer the current tool, else the last one before it', () => {
    // The pairs and the sentences both come after the current tool, so their layers have nothing
    // earlier to show and fall back to their first tool.
    expect(viewFocus(tools, at(BUTTONS))).toEqual({
      PAIRS: PAIRS,
      WORDS: BUTTONS,
      PREVIEW: SENTENCES,
    });
    expect(viewFocus(tools, at(SENTENCES))).toMatchObject({ WORDS: CHAIN });
    expect(viewFocus([], at(0))).toEqual({ PAIRS: null, WORDS: null, PREVIEW: null });
  });
});

// N and h are handled before the tool is looked at, so h works even with no tool. K gives the
// gloss on sound buttons only.
test.each([
  ['SENTENCES', 'N', true, { type: 'TOOL', delta: -1 }],
  [null, 'h', false, { type: 'MARKS' }],
  ['SENTENCES', 'k', false, null],
  ['SOUND_BUTTONS', 'K', false, { type: 'GLOSS' }],
  ['ARM_TAP', 'Backspace', false, { type: 'ARM', action: 'back' }],
  ['MASK_DICTATION', 'Spacebar', false, { type: 'MASK', action: { type: 'toggle' } }],
  ['TRICKY_WORDS', ' ', false, null],
] as const)('on %s the key %s (shift %s) does %j', (tool, key, shift, event) => {
  expect(splitKeyEvent(tool, key, shift)).toEqual(event);
});

test('a pair of a red alert is drilled with the alert’s own line', () => {
  const pair = { left: 'ship', right: 'sheep' };
  expect(pairTrapItem(pair, []).en).toBe('Which word did you hear: ship or sheep?');
  // An alert is matched by both its left and right word; without a match the plain question is
  // used.
  expect(pairTrapItem(pair, [{ ...pair, focus: 'VOWEL_LENGTH' }]).en).toBe(
    'Make the long one longer: ship, sheep.',
  );
});
