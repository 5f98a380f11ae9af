/*
 * Describes the actions for the later groups in the same form as the first ones: a pose worked out
 * from the moment, with props behind or in front of the child. Most props are placed from the
 * fingertips that the pose produced, so they follow the hands. Movements that belong together,
 * such as a rocking baby and the arms around it, share one `swing` count and stay in step only
 * while those counts agree.
 */
import { circle, line, path } from '../../../src/media/stage/shapes.ts';
import { C } from '../../../src/media/stage/stage.ts';
import { bump, lerp, riseFall } from '../../../src/rules/media/timing.ts';
import { type Action, bothArms, type Things } from './action.ts';
import { breath, touch, trail, waves } from './marks.ts';
import {
  bell,
  boat,
  crown,
  door,
  drop,
  hotPot,
  moon,
  mosquito,
  oar,
  okra,
  spoon,
  steeringWheel,
  swaddledBaby,
  table,
  torch,
} from './things.ts';

/**
 * Shared by the two actions whose sound hums, with arcs going out on both sides of the head.
 */
const buzzing: Things = (g, at) => {
  for (const side of [-1, 1]) waves(g, [27 * side, -113], at, side);
};

/** Teaching groups 4 to 7. */
// biome-ignore format: an arm reads best on one line.
export const LATER_ACTIONS: Readonly<Record<string, Action>> = {
  ai: {
    who: 'ada', mouth: ['e', 'ee'], times: 1,
    pose: ({ swing }) => ({ headTilt: 3 * swing(2), arms: { r: { a: 126 + 14 * swing(2), b: -20 - 16 * swing(2), hand: 'open' } } }),
  },
  j: {
    who: 'chidi', mouth: 'sh', times: 3, whole: true,
    pose({ share }) {
      // The crouch fills the first 0.4 of the showing, while the sound is said, and the hop takes
      // the remaining 0.6. They meet without overlapping.
      const hop = bump(share, 0.4, 0.6);
      const arm = { a: 25 + 80 * hop, b: -25, hand: 'open' } as const;
      return { lift: 20 * hop, squash: 0.6 * bump(share, 0, 0.4), legs: hop > 0.2 ? 'jump' : 'stand', arms: { l: arm, r: arm } };
    },
  },
  oa: {
    who: 'obi', mouth: ['o', 'oo'], times: 2,
    // Sine across and cosine upwards take each hand round a circle of radius 8, once a showing.
    pose: ({ swing }) => ({ squash: 0.15 * swing(1), arms: bothArms({ to: [26 + 8 * swing(1), -80 - 8 * swing(1, 0.25)], handAngle: -60 }) }),
    before(g, { l, r }) {
      // The boat brings its water with it, so the oars come afterwards to lie on top.
      boat(g);
      oar(g, l, -1);
      oar(g, r, 1);
    },
  },
  ie: {
    who: 'titi', mouth: ['a', 'ee'], times: 2,
    pose: ({ slow }) => ({ gaze: [0, 1], arms: bothArms({ to: [lerp(42, 64, slow), -84], handAngle: 90, elbow: 'down' }) }),
    before(g, { l, r, slow }) {
      const loop = lerp(26, 9, slow);
      // A point written into a path becomes "x,y", which SVG accepts. The bow's loop shrinks from
      // 26 to 9 as the hands pull the ends from 42 out to 64.
      line(g, `M${l} L-4 -84 C${loop} -84 ${loop} ${-84 + loop} 0 ${-84 + loop} C${-loop} ${-84 + loop} ${-loop} -84 4 -84 L${r}`, C['royal-red'], 3);
    },
  },
  ee: {
    who: 'ada', mouth: 'ee', times: 1,
    pose: ({ slow }) => ({
      eyes: slow > 0.3 ? 'happy' : 'open',
      arms: bothArms({ to: [lerp(15, 19, slow), -119], hand: 'point', handAngle: -125, elbow: 'down' }),
    }),
  },
  or: {
    who: 'chika', mouth: 'o', times: 1, whole: true,
    // The child stands 40 to the left to leave room for the door, which spans x 49 to 103 in a
    // view that ends at 106.
    pose: ({ slow }) => ({ x: -40, look: 0.7, gaze: [1, 0], arms: { r: { a: lerp(20, 90, slow), b: 0, hand: 'point' } } }),
    behind: g => door(g, [76, -6]),
  },
  z: {
    who: 'obi', mouth: 's', times: 1,
    // One swing across for two up and down makes a figure of eight. The gaze uses the same
    // vertical swing, so the eyes follow.
    pose: ({ swing }) => ({ look: 0.5, gaze: [1, -0.7 * swing(2)], arms: { r: { to: [52 + 14 * swing(1), -128 - 14 * swing(2)], hand: 'point', handAngle: 160, elbow: 'down' } } }),
    // A showing fills the 3 second clip, so 18 flaps get 4 of its 72 frames each, enough to show
    // the wings open and closed.
    before: (g, { r: [x, y], swing }) => mosquito(g, [x + 2, y - 10], swing(18)),
  },
  w: {
    who: 'ada', mouth: 'oo', times: 3,
    pose({ beat }) {
      const wing = { a: lerp(78, 22, beat), b: lerp(150, 165, beat) };
      return { squash: 0.15 * beat, arms: { l: wing, r: wing } };
    },
    before(g, { beat }) {
      for (const side of [-1, 1]) trail(g, `M${48 * side} ${-104 + 12 * beat} q${7 * side} 12 0 24`);
    },
  },
  ng: {
    who: 'titi', mouth: 'u', times: 2,
    pose({ slow }) {
      const y = lerp(-108, -80, slow);
      // The hands keep 13 units apart in height while both go down the rope by 28.
      return { look: 0.5, gaze: [1, -1], arms: { l: { to: [33, y + 8], handAngle: 90, elbow: 'down' }, r: { to: [35, y - 5], handAngle: 120, elbow: 'down' } } };
    },
    behind(g, at) {
      line(g, 'M44 -190 V-182', C.iron, 3);
      // The rope starts at -160, just inside the bell, whose rim hangs at -158. The bell is drawn
      // next and hides that end.
      line(g, `M44 -160 L${at.r} L${at.l} v24`, C['wood-dark'], 2.2);
      bell(g, [44, -183], 16 * at.swing(1));
      waves(g, [62, -168], at);
    },
  },
  v: {
    who: 'chika', mouth: 'f', times: 1,
    // The hands are held at x 21 either side, which is the radius of the wheel, and tremble by
    // 0.6.
    pose: ({ swing }) => ({ squash: 0.04 * swing(12), arms: bothArms({ to: [21, -80 + 0.6 * swing(12)], elbow: 'out' }) }),
    behind: buzzing,
    before(g, { l, r }) {
      steeringWheel(g, [0, -78]);
      // The wheel covers the hands, so a patch of skin over each fingertip makes them seem to hold
      // the rim.
      for (const [x, y] of [l, r]) circle(g, [x, y, 5.4], C.skin);
    },
  },
  oo_long: {
    who: 'chidi', mouth: 'oo', times: 1,
    pose: ({ slow }) => ({ look: 0.5, gaze: [1, -1 + slow], arms: { r: { a: lerp(148, 100, slow), b: 0, hand: 'point' } } }),
    // The moon hangs on the pointing finger, so it moves with the arm as the angle goes from 148
    // to 100.
    behind: (g, { r: [x, y] }) => moon(g, [x + 3, y - 17]),
    whole: true,
  },
  oo_short: {
    who: 'ada', mouth: 'oo', times: 3,
    pose({ beat }) {
      // The covers open by up to 55 degrees, in radians for the sine and cosine. Closed, a hand is
      // at (4, -87); fully open, at about (14.6, -81.5), and its own angle turns by the same 55
      // degrees.
      const open = (beat * 55 * Math.PI) / 180;
      return { gaze: [0, 1], arms: bothArms({ to: [4 + 13 * Math.sin(open), -74 - 13 * Math.cos(open)], hand: 'flat', handAngle: 180 - 55 * beat }) };
    },
    before(g, { l, r }) {
      // Goes from the foot of the spine out to the left hand, up the page edge, over the top of
      // the spine and back by way of the right hand.
      path(g, `M0 -78 L${l[0] + 1} ${l[1] - 4} v-10 L0 -90 L${r[0] - 1} ${r[1] - 14} v10 Z`, C.white, { stroke: C.teal, 'stroke-width': 1.2 });
      line(g, 'M0 -78 V-90', C.teal, 1);
    },
  },
  y: {
    who: 'titi', mouth: 'ee', times: 3,
    pose: ({ beat }) => ({ eyes: 'happy', squash: -0.2 * beat, arms: { r: { a: lerp(40, 160, beat), b: lerp(-135, -8, beat) } } }),
    before: (g, at) => touch(g, at.r, at),
  },
  x: {
    who: 'obi', mouth: ['e', 's'], times: 2,
    pose({ share }) {
      // Starts at 1, so the arms are crossed as the sound begins. They part between 0.45 and 0.7
      // and cross again from 0.75, with the right hand going from 2 to -18, past the middle.
      const crossed = 1 - riseFall(share, 0.45, 0.7, 0.75, 1);
      return { arms: bothArms({ to: [lerp(2, -18, crossed), -100], hand: 'flat', handAngle: lerp(205, 232, crossed), elbow: 'out' }) };
    },
  },
  ch: {
    who: 'chika', mouth: 'sh', times: 3,
    pose: ({ beat }) => ({ gaze: [0.4, 1], arms: { r: { to: [lerp(34, 20, beat), lerp(-94, -60, beat)], hand: 'flat', handAngle: lerp(-70, -10, beat) } } }),
    before(g, at) {
      // The hand comes down to (20, -60) on the beat, where okra lies on the table top at -54.
      table(g, -54);
      okra(g, [22, -54]);
      touch(g, [20, -58], at);
    },
  },
  sh: {
    who: 'titi', mouth: 'sh', times: 1,
    pose: ({ swing }) => ({
      gaze: [-0.6, 1], tilt: 2 * swing(2), headTilt: -5,
      arms: { l: { to: [4 + 6 * swing(2), -68], hand: 'flat', handAngle: 90 }, r: { to: [-4 + 6 * swing(2), -70], hand: 'flat', handAngle: -90 } },
    }),
    // The baby slides by 9 while the hands slide by 6, and tips between 1 and 15 degrees in the
    // same rhythm.
    before: (g, { swing }) => swaddledBaby(g, [9 * swing(2), -81], 8 - 7 * swing(2)),
  },
  th_voiced: {
    who: 'chidi', mouth: 'th', times: 1,
    pose: () => ({ arms: bothArms({ to: [27, -133], hand: 'flat', handAngle: 190, elbow: 'out' }) }),
    before: buzzing,
  },
  th_unvoiced: {
    who: 'ada', mouth: 'th', times: 1,
    pose: () => ({ look: 0.8, gaze: [1, 0], arms: { r: { to: [52, -97], elbow: 'down' } } }),
    before(g, at) {
      spoon(g, at.r, at.swing(4));
      // The puffs end at x 34, just before the spoon's bowl, which lies 15 to the left of a hand
      // aimed at 52.
      breath(g, at, 22, 4);
    },
  },
  qu: {
    who: 'titi', mouth: 'oo', times: 2,
    pose: ({ beat }) => ({ gaze: [0, -1], arms: bothArms({ to: [25, lerp(-162, -153, beat)], hand: 'flat', handAngle: 200 }) }),
    // The crown goes down by 11 and the hands by 9, from nearly the same height, so they seem to
    // set it on the head.
    before: (g, { beat }) => crown(g, [0, lerp(-159, -148, beat)]),
  },
  ou: {
    who: 'obi', mouth: ['a', 'oo'], times: 2,
    pose({ share }) {
      // The hand reaches the pot at 0.88 and is pulled back between 0.9 and 1, about 0.15 seconds,
      // so the next showing begins with the hand already away and the eyes wide.
      const near = riseFall(share, 0.6, 0.88, 0.9, 1);
      return {
        brows: 'worried', eyes: near > 0.5 ? 'open' : 'wide', gaze: [1, 0.7], tilt: -3 * (1 - near),
        arms: { r: { to: [lerp(40, 46, near), lerp(-122, -74, near)], hand: 'open', elbow: 'down' } },
      };
    },
    behind: (g, { swing }) => hotPot(g, [56, -70], swing(2)),
  },
  oi: {
    who: 'chika', mouth: ['o', 'ee'], times: 2,
    pose: ({ swing }) => ({
      gaze: [0, 1],
      arms: { l: { to: [9 + 6 * swing(2), -74], hand: 'flat', handAngle: 95 }, r: { to: [-9 + 6 * swing(2, 0.5), -80], hand: 'flat', handAngle: -85 } },
    }),
    before(g, { share }) {
      // The drops are half a fall apart. At a share of 0.75 the first is at -50 and the second,
      // wrapped round to 0.25, at -62.
      for (const [i, x] of [-6, 5].entries()) drop(g, [x, lerp(-68, -44, (share + i / 2) % 1)], C.amber);
    },
  },
  ue: {
    who: 'chidi', mouth: ['ee', 'oo'], times: 2,
    pose: ({ beat }) => ({
      look: 0.7, gaze: [1, 0],
      arms: { l: { to: [lerp(18, 34, beat), -82], hand: 'open', handAngle: 100, elbow: 'down' }, r: { to: [lerp(44, 66, beat), -92], hand: 'open', handAngle: 100, elbow: 'down' } },
    }),
  },
  er: {
    who: 'ada', mouth: 'er', times: 1,
    pose: ({ swing }) => ({ face: 'think', headTilt: -4, arms: { r: { to: 'chin', dx: 3, dy: 2 + 2.5 * swing(4), hand: 'point', handAngle: -150, elbow: 'down' } } }),
    before(g, { slow }) {
      // The bubbles have radii 2, 4 and 6. They start at half size and are full from a `slow` of
      // 0.5.
      for (const i of [0, 1, 2]) circle(g, [34 + 11 * i, -150 - 9 * i, (2 + 2 * i) * Math.min(1, 0.5 + slow)], C.white);
    },
  },
  ar: {
    who: 'obi', mouth: 'a', times: 1,
    pose: ({ slow }) => ({ tilt: -8 * slow, headTilt: -14 * slow, look: 0.9, gaze: [1, -1] }),
    // The beam brightens with the same `slow` that brings the torch nearer and tilts the child.
    before: (g, { slow }) => torch(g, [lerp(74, 56, slow), -112], slow),
  },
};
