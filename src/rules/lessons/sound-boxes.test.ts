/*
 * Checks the sound box rules on the word "ship", and the parser that takes in such a state from
 * another window. Actions are run one after another from the same fresh state, and refused ones
 * must give back the same object, hence `toBe`.
 */
import { describe, expect, test } from 'vitest';
import { parseSoundBoxState } from './sound-box-state.ts';
import {
  emptyBoxCount,
  newSoundBoxes,
  type SoundBoxAction,
  soundBoxKey,
  stepSoundBoxes,
} from './sound-boxes.ts';

/**
 * Three boxes for four letters, as "sh" is one sound. All tests can share it because the actions
 * return new states.
 */
const ship = newSoundBoxes('ship', ['sh', 'i', 'p']);

const steps = (...actions: SoundBoxAction[]) => actions.reduce(stepSoundBoxes, ship);

describe('sound boxes', () => {
  test('a placed sound fills the selected box and selects the next empty one, round the end', () => {
    expect(steps({ type: 'place' })).toMatchObject({ filled: [true, false, false], selected: 1 });
    // After box 2 the search goes round the end: box 0 is filled, so box 1 is next.
    expect(steps({ type: 'place' }, { type: 'place', box: 2 })).toMatchObject({
      filled: [true, false, true],
      selected: 1,
    });
  });

  test('taking a sound looks backward from the selected box', () => {
    // Box 1 is selected and empty. Looking backward finds box 0 before box 2.
    const taken = steps({ type: 'place' }, { type: 'place', box: 2 }, { type: 'take' });
    expect(taken).toMatchObject({ filled: [false, false, true], selected: 0 });
  });

  test('a sound moves to an empty box only', () => {
    const one = steps({ type: 'place' });
    expect(stepSoundBoxes(one, { type: 'move', from: 0, to: 2 })).toMatchObject({
      filled: [false, false, true],
      selected: 2,
    });
    // Box 1 holds no sound to move.
    expect(stepSoundBoxes(one, { type: 'move', from: 1, to: 2 })).toBe(one);
    // Box 0 is filled, so it cannot be its own target.
    expect(stepSoundBoxes(one, { type: 'move', from: 0, to: 0 })).toBe(one);
  });

  test('the blend fills every box and comes back to them filled', () => {
    const blend: SoundBoxAction = { type: 'blend' };
    expect(steps(blend).blend).toBe('SLOW');
    expect(steps(blend, blend).blend).toBe('SNAP');
    const back = steps(blend, blend, blend);
    expect(back.blend).toBe('SEGMENT');
    expect(emptyBoxCount(back)).toBe(0);
    // With every box filled there is no place left for a sound.
    expect(stepSoundBoxes(back, { type: 'place' })).toBe(back);
  });

  // In turn: past the last box, not a whole number, before the first box, and no sound to take.
  test.each<SoundBoxAction>([
    { type: 'select', box: 3 },
    { type: 'select', box: 1.5 },
    { type: 'place', box: -1 },
    { type: 'take' },
  ])('an action that does not apply changes nothing: %o', action => {
    expect(stepSoundBoxes(ship, action)).toBe(ship);
  });

  test('keys work with and without the shift key', () => {
    expect(soundBoxKey('3')).toEqual({ type: 'select', box: 2 });
    expect(soundBoxKey('S')).toEqual({ type: 'blend' });
    expect(soundBoxKey('ArrowLeft')).toEqual({ type: 'word', delta: -1 });
    expect(soundBoxKey('0')).toBeNull();
    // A lookup in a plain object would find an inherited member under this name.
    expect(soundBoxKey('constructor')).toBeNull();
  });
});

describe('a state from another window', () => {
  // Takes `blend` out, so `sent` is a state without that field.
  const { blend, ...sent } = ship;

  test('is taken without a blend stage and loses what does not belong to it', () => {
    expect(parseSoundBoxState({ ...sent, score: 3 })).toEqual(ship);
  });

  // Each row spoils one field of a good state. "shop", for example, no longer equals its boxes
  // joined together.
  test.each([
    { word: 'shop' },
    { boxes: [] },
    { filled: [true] },
    { selected: 3 },
    { revealed: 'yes' },
    { blend: 'FAST' },
  ])('is dropped when it does not hold together: %o', wrong => {
    expect(parseSoundBoxState({ ...sent, ...wrong })).toBeNull();
  });
});
