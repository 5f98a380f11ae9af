/*
 * Describes how a child acts out each sound of the first groups, as functions of the moment within
 * one showing. For a frame, the page calls `pose` first, then hands the resulting fingertips to
 * `before`, which draws props and marks over the child. Coordinates are body units with y growing
 * downwards, so a hand at -146 is higher than one at -95. The counts given to `swing` are whole
 * numbers, or the movement would jump where a showing repeats.
 */
import { bigLeaf } from '../../../src/media/sound-stories/f/props.ts';
import { specs } from '../../../src/media/sound-stories/h/props.ts';
import { lamp } from '../../../src/media/sound-stories/l/props.ts';
import { line } from '../../../src/media/stage/shapes.ts';
import { C, el, place } from '../../../src/media/stage/stage.ts';
import { lerp } from '../../../src/rules/media/timing.ts';
import { type Action, bothArms } from './action.ts';
import { breath, touch, trail, waves } from './marks.ts';
import { table } from './things.ts';

/** Teaching groups 1 to 3. No hand may cover the mouth: the children copy it. */
// biome-ignore format: an arm reads best on one line.
export const FIRST_ACTIONS: Readonly<Record<string, Action>> = {
  s: {
    who: 'ada', mouth: 's', times: 1,
    pose: ({ slow }) => ({ arms: bothArms({ to: [lerp(13, 4, slow), -95], hand: 'flat', handAngle: 180, elbow: 'out' }) }),
    before: (g, at) => breath(g, at, 44, 4),
  },
  a: {
    who: 'obi', mouth: 'a', times: 3,
    // `beat` is above 0.5 only in the first and last sixth of a showing, so the wide eyes and
    // raised arms frame the start of the sound.
    pose({ beat }) {
      const open = { a: lerp(12, 122, beat), b: lerp(8, 40, beat), hand: 'open' } as const;
      return { eyes: beat > 0.5 ? 'wide' : 'open', brows: beat > 0.5 ? 'up' : 'none', arms: { l: open, r: open } };
    },
  },
  t: {
    who: 'titi', mouth: 's', times: 3,
    // The finger is at -58 when `beat` is 1, just above the table top at -56 where the ring
    // spreads, and lifts to -74 half way.
    pose: ({ beat }) => ({ gaze: [0.7, 0.8], arms: { r: { to: [38, lerp(-74, -58, beat)], hand: 'point', handAngle: 10 } } }),
    before(g, at) {
      table(g, -56);
      touch(g, [38, -56], at);
    },
  },
  i: {
    who: 'chika', mouth: 'e', times: 3,
    pose: ({ beat }) => ({ arms: { r: { to: [30, -146 - 8 * beat], hand: 'up', elbow: 'down' } } }),
    before: (g, at) => touch(g, [at.r[0], at.r[1] - 8], at),
  },
  p: {
    who: 'obi', mouth: ['oo', 'm'], times: 3,
    pose: ({ beat }) => ({ look: 0.9, gaze: [1, 0], arms: { r: { to: [40, -128], hand: 'flat', handAngle: 180 - 12 * beat, elbow: 'down' } } }),
    // Puffs start at x 12 and travel 22, so they end at 34, short of the hand at 40.
    before: (g, at) => breath(g, at, 22, 2),
  },
  n: {
    who: 'ada', mouth: 's', times: 1,
    pose: ({ swing }) => ({ headTilt: 2 * swing(1), arms: { r: { to: 'nose', dx: 3, dy: 3, hand: 'point', handAngle: -118, elbow: 'down' } } }),
    before: (g, at) => waves(g, [-28, -128], at, -1),
  },
  c_k: {
    who: 'chidi', mouth: 'e', times: 3,
    // The left hand holds still while the right one comes down on it, from (14, -96) to (5, -77).
    // The touch mark stays at a fixed point between them.
    pose: ({ beat }) => ({
      gaze: [0, 1],
      arms: { l: { to: [14, -68], hand: 'flat', handAngle: 90 }, r: { to: [lerp(14, 5, beat), lerp(-96, -77, beat)], handAngle: -70 } },
    }),
    before: (g, at) => touch(g, [7, -72], at),
  },
  e: {
    who: 'obi', mouth: 'e', times: 3, whole: true,
    pose: ({ beat }) => ({
      brows: beat > 0.4 ? 'up' : 'none', look: 0.5, gaze: [0.8, 1], headTilt: 6 * beat,
      arms: { r: { to: [50, -46 + 6 * beat], hand: 'point', handAngle: 18, elbow: 'out' } },
    }),
    // Leads from the moving fingertip to y -6, the upper edge of the floor strip that is drawn
    // when `whole` is set.
    before: (g, at) => trail(g, `M${at.r[0] + 2} ${at.r[1] + 5} L70 -6`),
  },
  h: {
    who: 'titi', mouth: 'a', times: 3,
    pose: () => ({ gaze: [0, 1], arms: bothArms({ to: [30, -93], hand: 'pinch', handAngle: 180, elbow: 'out' }) }),
    before(g, at) {
      specs(g).pose(0, -90, 0.8, { fog: at.beat });
      const downward = el(g, 'g');
      // Breath is drawn to the right from (12, -118). Turned by 90 degrees and then moved by -118
      // both ways, that start lands on (0, -106), and the puffs go down to -96.
      place(downward, -118, -118, 1, 90);
      breath(downward, at, 10, 2);
    },
  },
  r: {
    who: 'chidi', mouth: 'er', times: 2,
    pose({ swing }) {
      // A quarter-turn offset makes a cosine, so x and y trace a circle of radius 13, three times
      // a showing. The left hand takes both with the opposite sign and so stays across from the
      // right one.
      const [x, y] = [13 * swing(3, 0.25), 13 * swing(3)];
      return { eyes: 'happy', arms: { l: { to: [-3 - x, -84 - y] }, r: { to: [3 + x, -84 + y] } } };
    },
    before: g => trail(g, 'M25 -84 a25 25 0 1 0 -50 0 a25 25 0 1 0 50 0'),
  },
  m: {
    who: 'titi', mouth: 'm', times: 1,
    pose: ({ swing }) => ({ eyes: 'happy', headTilt: 3 * swing(1), arms: { r: { to: 'lips', dx: 2, dy: 1, hand: 'point', handAngle: 195, elbow: 'down' } } }),
    before(g, at) {
      for (const side of [-1, 1]) waves(g, [28 * side, -119], at, side);
    },
  },
  d: {
    who: 'chika', mouth: 'l', times: 3,
    pose: ({ beat }) => ({ nod: beat, squash: 0.2 * beat, gaze: [0, beat] }),
    before(g, { beat }) {
      for (const x of [-38, 38]) line(g, `M${x} ${-146 + 8 * beat} v14 m-4 -4 l4 4 l4 -4`, C.orange, 2);
    },
  },
  g: {
    who: 'ada', mouth: 'u', times: 3,
    pose: ({ beat }) => ({ nod: 0.4 * beat, arms: { r: { to: [-6, -103], hand: 'flat', handAngle: -105, elbow: 'down' } } }),
    before: (g, at) => touch(g, [0, -97], at),
  },
  o: {
    who: 'titi', mouth: 'o', times: 2,
    // The finger circles (-5, -116) with radii 12 and 10. The trail is the same ellipse, starting
    // at x 7, so change both together.
    pose: ({ swing }) => ({ brows: 'up', headX: -5, arms: { r: { to: [-5 + 12 * swing(1, 0.25), -116 + 10 * swing(1)], hand: 'point', handAngle: 165, elbow: 'down' } } }),
    before: g => trail(g, 'M7 -116 a12 10 0 1 0 -24 0 a12 10 0 1 0 24 0'),
  },
  u: {
    who: 'obi', mouth: 'u', times: 3,
    pose: ({ beat }) => ({ brows: 'up', shrug: 0.9 * beat, arms: bothArms({ to: [54, -80 - 14 * beat], hand: 'open', handAngle: 110, elbow: 'down' }) }),
  },
  l: {
    who: 'titi', mouth: 'l', times: 1,
    pose: ({ slow }) => ({ x: -8, gaze: [0.6, 0.4 - 1.2 * slow], arms: { r: { a: lerp(78, 152, slow), b: lerp(24, 4, slow) } } }),
    // The arm is set by angles here, so the lamp takes its place from the fingertip that results.
    before: (g, { r: [x, y] }) => lamp(g).pose({ x, y, k: 0.7, lit: 1 }),
  },
  f: {
    who: 'chika', mouth: 'f', times: 1,
    pose: ({ swing }) => ({ eyes: 'happy', arms: { r: { to: [44 + 2 * swing(6), -94], elbow: 'down' } } }),
    before(g, at) {
      bigLeaf(g).pose(...at.r, 0.5, 8 - 26 * at.swing(6));
      // Mirrored, the puffs leave to the left, away from the leaf in the right hand.
      breath(el(g, 'g', { transform: 'scale(-1 1)' }), at, 40, 4);
    },
  },
  b: {
    who: 'chidi', mouth: ['u', 'm'], times: 3,
    // The hands open above a `beat` of 0.35, that is until a share of about 0.22, close to the 0.2
    // at which the mouth changes from 'u' to 'm'.
    pose: ({ beat }) => ({ arms: bothArms({ to: [38, -100 - 5 * beat], hand: beat > 0.35 ? 'open' : 'fist', handAngle: 170, elbow: 'down' }) }),
    before(g, at) {
      for (const hand of [at.l, at.r]) touch(g, hand, at);
    },
  },
};
