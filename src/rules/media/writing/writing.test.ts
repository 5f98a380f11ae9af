/*
 * Follows the writing of letters from the stroke table to a running show. Graphemes become rows of
 * strokes, the rows become a timed plan, and the plan decides whether a run still plays when an
 * action arrives. Times are passed in as plain numbers, so no case has to wait.
 */
import { describe, expect, it } from 'vitest';
import { LETTER_STROKES } from '../../../content/media/letter-strokes.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import { letterStrokesFor, writingGroups } from './letter-rows.ts';
import { parseStrokePath, strokeLength, strokeStart } from './stroke-path.ts';
import { writingTiming } from './writing-plan.ts';
import { newWriting, stepWriting } from './writing-run.ts';

const rows = (...graphemes: string[]) => letterStrokesFor(graphemes, LETTER_STROKES);
const planOf = (...graphemes: string[]) => writingTiming(rows(...graphemes));

describe('the letters are written as children are taught', () => {
  it('all 26, each within its width and the lines', () => {
    expect(LETTER_STROKES.map(row => row.letter).join('')).toBe('abcdefghijklmnopqrstuvwxyz');
    for (const { strokes, width } of LETTER_STROKES) {
      const points = strokes.flatMap(d => parseStrokePath(d)!.segments.flat());
      // Stray points are collected rather than counted, so that a failure shows where they lie.
      expect(points.filter(([x, y]) => x < 0 || x > width || y < 0 || y > 90)).toEqual([]);
    }
  });

  // Angles are degrees with y growing downwards: 0 runs right, 90 straight down, -150 to -100 up
  // and to the left.
  it.each([
    ['round letters start against the clock', 'acdfgoqs', -150, -100],
    ['stems start at the top and go down', 'bhijklmnprtuy', 90, 90],
    ['slants go down to the right', 'vwx', 45, 80],
    ['e and z start to the right', 'ez', 0, 0],
  ])('%s', (_, letters, least, most) => {
    // The letters go in as one grapheme and come out as one row each.
    const angles = rows(letters).map(row => strokeStart(row.strokes[0]!).angle);
    expect(angles.filter(angle => angle < least || angle > most)).toEqual([]);
  });

  it('crosses run to the right, and dots come last', () => {
    const second = rows('ftij').map(row => strokeStart(row.strokes[1]!));
    expect(second.map(({ y, angle }) => [y, angle])).toEqual([
      [30, 0],
      [30, 0],
      [17, 90],
      [17, 90],
    ]);
  });
});

// A path needs one M at its start and at least one complete line or curve after it.
it.each([
  '',
  'M 1 2',
  'L 1 2 L 3 4',
  'M 1 L 3 4',
  'M 1 2 L 3',
  'M 1 2 L 3 4 5 6',
  'M 1 2 l 3 4',
  'M 1 2 L 3 4 Z',
  'M 1 2 Q 3 4 L 5 6',
  'M 1 2 L 3 4 M 5 6',
])('"%s" is no stroke', d => {
  expect(parseStrokePath(d)).toBeNull();
  expect(() => strokeLength(d)).toThrow(new RangeError(`not a stroke path: ${d}`));
});

it('a stroke is measured along its lines and curves', () => {
  // The slant is 5 long (3 across, 4 down) and the upright 10.
  expect(strokeLength('M0,0 L-3,4 L-3,14')).toBe(15);
  // A quarter circle of radius 10 is about 15.71 long; the curve only comes near it, hence one
  // decimal.
  expect(strokeLength('M 10 0 C 10 5.523 5.523 10 0 10')).toBeCloseTo(5 * Math.PI, 1);
});

it.each([
  [['s'], 9946],
  [['i'], 6500],
  [['s', 'a', 't'], 20_000],
  [['?'], 0],
])('one play of %j lasts %i ms', (graphemes, play_ms) => {
  expect(planOf(...graphemes)).toMatchObject({ play_ms, total_ms: 3 * play_ms });
});

it('the pen pauses between strokes, and longer between letters', () => {
  // Strokes are timed in shares of one play, which lasts 20,000 ms for these three letters.
  const ms = (share: number) => Math.round(share * 20_000);
  const { strokes } = planOf('s', 'a', 't');
  expect(strokes.map(({ letter, stroke }) => [letter, stroke])).toEqual([
    [0, 0],
    [1, 0],
    [2, 0],
    [2, 1],
  ]);
  // The first stroke has none before it, so its 600 ms count from the start of the play; the 500
  // lie within the t.
  expect(strokes.map(({ from }, i) => ms(from - (strokes[i - 1]?.to ?? 0)))).toEqual([
    600, 1000, 1000, 500,
  ]);
});

// One sound may bring several letters (c and k), two sounds may share one grapheme (oo), and
// unknown ids bring none.
it.each([
  [
    ['s', 'a', 't', 'p', 'i'],
    [['s', 'a'], ['t', 'p'], ['i']],
  ],
  [['c_k', 'e'], [['c', 'k', 'e']]],
  [['oo_long', 'oo_short', 'nothing', 'nor this'], [['oo']]],
])('the sounds %j are written two at a time', (ids, groups) => {
  expect(writingGroups(ids, PHONEMES, LETTER_STROKES)).toEqual(groups);
});

it.each([
  ['STOP', 19_499, 'stopped'],
  ['GO', 19_499, 'stopped'],
  ['AGAIN', 19_499, 'restarted'],
  ['STOP', 19_500, 'same'],
  ['GO', 19_500, 'restarted'],
] as const)('%s after %i ms of 19,500: %s', (action, after, outcome) => {
  // Starting at 1000 instead of 0 proves that the elapsed time is compared, not the time itself.
  const run = newWriting(['i'], 1000);
  const next = stepWriting(run, planOf('i'), action, 1000 + after);
  const restarted = { key: 'i', run: 1, started_at_ms: 1000 + after, stopped: false };
  expect(next).toEqual({ same: run, stopped: { ...run, stopped: true }, restarted }[outcome]);
  // An equal copy would pass the check above, but an unchanged run must be the same object.
  expect(next === run).toBe(outcome === 'same');
});
