import { circle, ellipse, line } from '../../../src/media/stage/shapes.ts';
import { C } from '../../../src/media/stage/stage.ts';
import { lerp } from '../../../src/rules/media/timing.ts';
import { type Action, bothArms } from './action.ts';
import { breath, touch, trail, waves } from './marks.ts';
import { ball, cup, flame, handlebar, mortar, pestle, table } from './things.ts';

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
    pose: ({ isSaying, beat }) => ({
      brows: isSaying ? 'up' : 'none',
      arms: { r: { to: [-9, -105 + 5 * beat], hand: 'flat', handAngle: -90, elbow: 'down' } },
    }),
  },
  t: {
    who: 'titi', mouth: 's', times: 3,
    pose: ({ beat }) => ({ gaze: [0.7, 0.8], arms: { r: { to: [38, lerp(-74, -58, beat)], hand: 'point', handAngle: 10 } } }),
    before(g, at) {
      table(g, -56);
      touch(g, [38, -56], at);
    },
  },
  i: {
    who: 'chika', mouth: 'ee', times: 3,
    pose: () => ({ look: 0.5, gaze: [1, 0], arms: { r: { to: [44, -118], hand: 'pinch', handAngle: 180, elbow: 'down' } } }),
    before(g, { r: [x, y], beat }) {
      const gap = lerp(7, 2.6, beat);
      for (const side of [-1, 1]) line(g, `M${x + 2 * side} ${y} Q${x + 9 * side} ${y - 6} ${x + gap * side} ${y - 11}`, C.skin, 3.2);
      ellipse(g, [x, y - 12, 1.8, 2.6], C.leaf);
    },
  },
  p: {
    who: 'obi', mouth: ['oo', 'm'], times: 3,
    pose: ({ beat }) => ({ look: 0.9, gaze: [1, 0], arms: { r: { to: [40, -128], hand: 'flat', handAngle: 180 - 12 * beat, elbow: 'down' } } }),
    before: (g, at) => breath(g, at, 22, 2),
  },
  n: {
    who: 'ada', mouth: 's', times: 1,
    pose: ({ swing }) => ({ headTilt: 2 * swing(1), arms: { r: { to: 'nose', dx: 3, dy: 3, hand: 'point', handAngle: -118, elbow: 'down' } } }),
    before: (g, at) => waves(g, [-28, -128], at, -1),
  },
  c_k: {
    who: 'chidi', mouth: 'e', times: 3,
    pose: ({ beat }) => ({
      gaze: [0, 1],
      arms: { l: { to: [14, -68], hand: 'flat', handAngle: 90 }, r: { to: [lerp(14, 5, beat), lerp(-96, -77, beat)], handAngle: -70 } },
    }),
    before: (g, at) => touch(g, [7, -72], at),
  },
  e: {
    who: 'chika', mouth: 'e', times: 3,
    pose: ({ beat }) => ({
      brows: 'up', gaze: [1, 0], headX: 2 * beat, headTilt: 5 * beat,
      arms: { r: { to: 'ear', dx: 8, dy: -3, hand: 'open', handAngle: 180, elbow: 'out' } },
    }),
  },
  h: {
    who: 'titi', mouth: 'u', times: 3,
    pose: ({ swing }) => ({ brows: 'worried', arms: { r: { to: [31 + 6 * swing(2), -116], hand: 'open', handAngle: 195 - 28 * swing(2), elbow: 'down' } } }),
    before: (g, at) => breath(g, at, 12, 2),
  },
  r: {
    who: 'chidi', mouth: 'sh', times: 2,
    pose: ({ slow, swing }) => ({ brows: 'think', squash: 0.04 * swing(6), arms: bothArms({ to: [37, -77 - 3 * slow], handAngle: lerp(10, 110, slow) }) }),
    before(g, at) {
      handlebar(g, -78);
      for (const [x, y] of [at.l, at.r]) circle(g, [x, y, 5.8], C.skin);
      for (const side of [-1, 1]) waves(g, [50 * side, -78], at, side);
    },
  },
  m: {
    who: 'obi', mouth: 'm', times: 1,
    pose: ({ swing }) => ({ eyes: 'happy', headTilt: 4 * swing(1), arms: { r: { to: [-7 + 7 * swing(3), -72 + 6 * swing(3, 0.25)], hand: 'flat', handAngle: -85 } } }),
    before: (g, at) => waves(g, [28, -119], at),
  },
  d: {
    who: 'titi', mouth: 's', times: 3,
    pose({ beat }) {
      const y = lerp(-100, -78, beat);
      return { look: 0.4, squash: 0.15 * beat, arms: { l: { to: [30, y + 5], handAngle: 90, elbow: 'down' }, r: { to: [32, y - 7], handAngle: 90, elbow: 'down' } } };
    },
    before(g, at) {
      pestle(g, [33, at.r[1]]);
      for (const [, y] of [at.l, at.r]) circle(g, [32, y, 5.6], C.skin);
      mortar(g, [33, -54]);
    },
  },
  g: {
    who: 'ada', mouth: 'u', times: 3,
    pose: ({ beat }) => ({ look: 0.5, eyes: 'closed', headTilt: -7 * beat, arms: { r: { to: [25, -110 - 4 * beat], handAngle: -150, elbow: 'down' } } }),
    before: (g, { beat }) => cup(g, [6, -115], -lerp(35, 58, beat)),
  },
  o: {
    who: 'titi', mouth: 'o', times: 2,
    pose: ({ swing }) => ({ brows: 'up', headX: -5, arms: { r: { to: [-5 + 12 * swing(1, 0.25), -116 + 10 * swing(1)], hand: 'point', handAngle: 165, elbow: 'down' } } }),
    before: g => trail(g, 'M7 -116 a12 10 0 1 0 -24 0 a12 10 0 1 0 24 0'),
  },
  u: {
    who: 'obi', mouth: 'u', times: 3,
    pose: ({ beat }) => ({ brows: 'up', shrug: 0.9 * beat, arms: bothArms({ to: [54, -80 - 14 * beat], hand: 'open', handAngle: 110, elbow: 'down' }) }),
  },
  l: {
    who: 'chika', mouth: 'l', times: 1,
    pose: ({ slow }) => ({ gaze: [0.8, -0.6], arms: { r: { to: [44, lerp(-134, -154, slow)], hand: 'point', handAngle: 180, elbow: 'down' } } }),
    before: (g, at) => waves(g, [-28, -119], at, -1),
  },
  f: {
    who: 'chidi', mouth: 'f', times: 1,
    pose: () => ({ look: 0.8, gaze: [1, 0], arms: { r: { to: [46, -113], hand: 'point', handAngle: 180, elbow: 'down' } } }),
    before(g, at) {
      flame(g, [46, -115], 50 * at.slow + 6 * at.swing(9));
      breath(g, at, 26, 4);
    },
  },
  b: {
    who: 'obi', mouth: ['u', 'm'], times: 3, whole: true,
    pose: ({ beat }) => ({ legs: 'apart', gaze: [1, 1], arms: { r: { to: [58, lerp(-88, -72, beat)], hand: 'flat', handAngle: 85 } } }),
    before(g, at) {
      ball(g, [50, lerp(-71, -10, at.beat)]);
      touch(g, [50, 0], at);
    },
  },
};
