/*
 * Checks the captions of a story and the cues made from its timing, both on one short timing, and
 * then the rounding of cues that are moved to a later start.
 */
import { expect, it } from 'vitest';
import { type CueTiming, captionAt } from './cue-timing.ts';
import { shiftedCues, storyCues } from './full-clip.ts';

const TIMING: CueTiming = {
  id: 'a',
  length: 10,
  cues: [
    { name: 'one', kind: 'say', at: 1, dur: 1, text: 'One.' },
    { name: 'two', kind: 'say', at: 2.1, dur: 1, text: 'Two.' },
    { name: 'tap', kind: 'sfx', at: 4, dur: 1 },
    { name: 'a1', kind: 'sound', at: 5, dur: 0.1, sound: 'a' },
  ],
};

// The first line ends at 2 and its caption at 2.3, so at 2.25 both lines match and the earlier cue
// wins. The second caption is gone after 3.4.
it('a caption stays a moment after its line, also into the next one', () => {
  const captions = [0.9, 1, 2.25, 2.35, 3.5, 4.5].map(t => captionAt(TIMING, t));
  expect(captions).toEqual([null, 'One.', 'One.', 'Two.', null, null]);
});

it('the cues of a full clip are those of the story, with what the mix needs', () => {
  expect(storyCues(TIMING, { tap: { sfx: 'thud', gain: 0.5 }, a1: { dur: 0.7 } }).slice(1)).toEqual(
    [
      ['two', 2.1, { say: 'Two.' }],
      ['tap', 4, { sfx: 'thud', gain: 0.5 }],
      ['a1', 5, { sound: 'a', dur: 0.7 }],
    ],
  );
  // Spoken lines need no extras, so the first cue to fail is the effect.
  expect(() => storyCues(TIMING, {})).toThrow('no effect named for the cue "tap"');
});

// In the last row 1.005 times 100 falls just under 100.5 and would round down to 1; going through
// 1005 thousandths gives 1.01.
it.each([
  [19.95, 13, 32.95],
  [40.05, 17.2, 57.25],
  [0.005, 1, 1.01],
])('%d moved by %d is %d', (at, offset, expected) => {
  expect(shiftedCues(offset, [['c1', at, { sound: 'a' }]])[0]![1]).toBe(expected);
});
