/*
 * Draws scenes on and beside a river, from a few reusable figures and a table of casts. Things on
 * the water pass through `afloat`: `inBoat` seats its passengers first, and `sailor` puts an ant
 * on a slipper and hands both to `floating`. The crab is a function because its eyes, gaze, mouth
 * and claws change from scene to scene, while the egret has one standing and one flying drawing
 * that share a head. The constants are built from top to bottom as the module loads, so a drawing
 * must stay below the ones it uses.
 */
import type { Point } from '../../../src/rules/media/point.ts';
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { ant, fish } from '../../kit/animals/small-animals.ts';
import { bone, box, chain, join, oval } from '../../kit/form.ts';
import { darker } from '../../kit/paint.ts';
import {
  type Actor,
  arrange,
  type Drawing,
  groundShadow,
  mark,
  mirrored,
  motif,
  put,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { CAST } from '../../kit/people/cast.ts';
import { type EyeKind, eyesAt } from '../../kit/people/eyes.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { afloat, dripsAt, gatheredNet, nearBank, riverRock } from '../../kit/things/brookside.ts';
import { basket } from '../../kit/things/containers.ts';
import { brimmedHat } from '../../kit/things/hats.ts';
import { cup, lid, potOnFire, spoon } from '../../kit/things/kitchen.ts';
import { moon, sun, WATER } from '../../kit/things/outdoors.ts';
import { noise, smell, splash, thought } from '../../kit/things/signs.ts';
import { boat } from '../../kit/things/vehicles.ts';

/**
 * One panel, x 4 to 36, is mirrored, which leaves an opening 8 wide down the front. The two straps
 * are 72 wide, run from edge to edge across that opening, and come second so that they lie on top
 * of the panels.
 */
const LIFE_JACKET = [
  mirrored(shape('orange', 'M4 26L16 2L32 6Q28 28 36 38L36 82L4 82Z')),
  solid(join(box(-36, 46, 72, 6, 0), box(-36, 64, 72, 6, 0)), 'navy'),
];
/**
 * A copy of the cast entry with the jacket added. `CAST.nkechi` itself stays unchanged, so the
 * scenes on land that name 'nkechi' show her without a jacket.
 */
const NGOZI = { ...CAST.nkechi, onChest: LIFE_JACKET };
/**
 * The same jacket enlarged for a broader chest: its half width of 36 becomes about 51.
 */
const PAPA = { ...CAST.papa, onChest: put(LIFE_JACKET, { k: 1.42 }) };
/**
 * Passengers are placed in the boat's coordinates and move down 18 together with it, so their
 * positions need no correction for the water. Their order matters, since a later one paints over
 * an earlier one. With no arguments it gives an empty boat, as seen far off in the walking scene.
 */
const inBoat = (...aboard: Actor[]) =>
  afloat(put(within(boat(), arrange(aboard)), { at: [0, 18] }), 600);

/**
 * The origin is near the middle of the head. Both birds place it 4 to the right of their head
 * oval's centre, which puts the beak's base, at x 12, inside the oval of radius 20, so no gap
 * shows.
 */
const EGRET_HEAD = [shape('amber', 'M12-8L72 2L12 9Z'), eyesAt('open', [2], -3, [1, 0], 6)];
/**
 * Stands with its feet at y 0. The legs begin at y -90, behind the body that is drawn after them,
 * so their upper ends stay hidden. Body, neck and head are joined into one shape to share a single
 * fill and shade; the neck ends at 40 -226, well inside the head oval.
 */
const EGRET = [
  groundShadow(0, 60),
  mark('M-10-90L-14 0L6 0M10-90L14 0L34 0', 4.4),
  shape(
    'white',
    join(
      'M-84-84Q-40-160 30-150Q62-130 40-100Q0-70-84-84Z',
      chain('30-134 48-166 28-200 40-226', 13, 10),
      oval(46, -230, 20, 17),
    ),
    { shade: 5 },
  ),
  mark('M20-128Q0-92-52-98'),
  put(EGRET_HEAD, { at: [50, -230], rot: -10 }),
];
/**
 * The root lies along y -6 around the origin, so a turn swings the wing from the shoulder. The
 * flying bird uses it twice: smaller and turned before the body as the far wing, then unchanged
 * after the body as the near one.
 */
const EGRET_WING = shape(
  'white',
  'M24-6Q40-80-50-140Q-56-116-42-104Q-62-96-42-76Q-60-64-38-48Q-50-30-24-6Z',
);
/** Flies to the right, about its middle. */
const FLYING_EGRET = [
  mark('M-50 4L-140 2M-50 10L-134 18', 4),
  put(EGRET_WING, { at: [30, -6], rot: 22, k: 0.9 }),
  shape(
    'white',
    join('M-84 0Q0-44 50-8Q40 30-10 24Z', chain('40-2 80 2 110 0', 13, 10), oval(116, 0, 20, 17)),
    { shade: 5 },
  ),
  EGRET_WING,
  put(EGRET_HEAD, { at: [120, 0] }),
];

/**
 * Three legs on one side, mirrored to make six. They start inside the shell oval, which is drawn
 * later and hides the joints, and their tips end near y 0, the level the crab stands on.
 */
const CRAB_LEGS = mirrored(
  shape(
    'coral',
    join(
      chain('44-40 82-44 100-10', 6, 3),
      chain('44-30 70-26 80 0', 6, 3),
      chain('36-24 54-14 58 2', 6, 3),
    ),
  ),
);
/** Looks at us; `claws` turns both claws outwards from upright. */
function crab(
  eyes: EyeKind = 'open',
  gaze: Point = [0, 0],
  mouth = 'M-14-44Q0-30 14-44',
  claws = 0,
): Drawing {
  // Drawn upright with the shoulder at 0, 0, so the turn moves the arm and pincer as one piece.
  // With `claws` at 30, the notch between the pincer's tips goes from 40 -62 to about 66 -34,
  // outwards and down.
  const claw = shape(
    'coral',
    join(chain('0 0 34-14 40-40', 7), 'M40-34C10-44 14-82 32-92L40-62L56-90C74-72 68-40 40-34Z'),
  );
  // The shell follows the claws and eye stalks because it has to cover their roots at 46 -56 and
  // 18 -70. The eyes are centred on the stalk tops at 20 -100 and its mirror image; move both
  // together. Callers pass `undefined` for the mouth to keep the smile and still set the claws.
  return [
    CRAB_LEGS,
    mirrored([
      put(claw, { at: [46, -56], rot: claws }),
      shape('coral', join(bone([18, -70], [20, -96], 5), oval(20, -100, 14))),
    ]),
    shape('coral', oval(0, -48, 62, 34), { shade: 6 }),
    eyesAt(eyes, [-20, 20], -100, gaze, 10),
    mark(mouth, 3),
  ];
}
/**
 * The curve's control point is above its ends, so the middle rises from -34 to -41 and the corners
 * hang. The default mouth does the reverse, from -44 down to -37, so the two fill nearly the same
 * spot on the shell.
 */
const FROWN = 'M-14-34Q0-48 14-34';
/**
 * A flatter crab under an upturned cup. The cup comes last and hides the top of the shell, but its
 * lower edge is at about y -48 in the middle, so the eyes at -36, the mouth, claws and legs stay
 * in view. The handle is drawn before the cup, which covers both its ends.
 */
const CRAB_IN_CUP = [
  put(CRAB_LEGS, { k: 0.95 }),
  mirrored(shape('coral', 'M40-22C30-44 60-56 84-50L66-38L88-28C72-12 48-10 40-22Z')),
  shape('coral', oval(0, -32, 48, 24)),
  eyesAt('open', [-17, 17], -36, [0, 0], 10),
  mark('M-10-20Q0-12 10-20'),
  shape('blue', 'M40-132C104-140 104-66 46-70L46-84C84-82 84-122 42-118Z'),
  shape('blue', 'M-58-52L-44-146Q0-158 44-146L58-52Q0-44-58-52Z', {
    shade: 7,
    inside: motif('white', box(-60, -76, 120, 10, 0)),
  }),
];
/**
 * A complete cast entry rather than a drawing, shared by five scenes. Whoever stands on the rock
 * is a separate, later entry with y between 490 and 510. Scenes with a smaller rock build their
 * own and lower the number given to `afloat` too: 540 at scale 2, 440 at scale 1.7.
 */
const ON_ROCK: Actor = [480, 660, 1, afloat(put(riverRock(), { at: [0, 14], k: 2.3 }), 660)];
/**
 * The white bands are 60 wide on a leg of 44, and the red heel and toe patches also pass the
 * outline; they rely on `inside` to keep them within the sock.
 */
const LONG_SOCK = shape('green', 'M-22-80L22-80L20-10Q70 4 72 24Q70 42 44 38L-8 22Q-26 14-22-10Z', {
  inside: [
    motif('white', join(box(-30, -68, 60, 9, 0), box(-30, -48, 60, 9, 0))),
    motif('red', join(oval(-20, 14, 18), oval(68, 30, 20))),
  ],
});

/** Lies about its middle, 220 long; a passenger stands on the heel. */
const slipperWith = (passenger?: Drawing) => [
  shape(darker('red', 0.25), 'M-110 0L-110 12C-100 44-20 30 30 40C100 44 112 22 112 10L112 0Z'),
  shape('red', 'M-110 0C-110-30-40-18 20-28C130-38 140 34 30 28C-20 18-110 32-110 0Z'),
  shape('yellow', 'M78 0Q62-52 4-26L8-16Q48-32 62-8Q24-22-6 22L8 26Q34-10 78 0Z'),
  put(passenger, { at: [-56, 6] }),
];
/**
 * `as const` keeps the two words as literal types in a fixed pair; without it they would widen to
 * a plain list of strings. Chika's three scenes spread it into her acting so that the same foot
 * stays bare while the slipper is in the water.
 */
const ONE_SLIPPER = { shoes: ['slipper', 'bare'] } as const;
/**
 * Lifting by 26 leaves the slipper's sole, which reaches about 40 below its middle, only some 14
 * below the origin.
 */
const floating = (thing: Drawing) => afloat(put(thing, { at: [0, -26] }), 300);
/**
 * The ant is scaled by 0.7, set on the heel at -56 6 and then lifted with the slipper, so its
 * origin ends at -56 -20. `acting` is spread after `shadow: false`, so a caller could turn the
 * shadow back on.
 */
const sailor = (acting: AnimalActing) =>
  floating(slipperWith(put(ant({ shadow: false, ...acting }), { k: 0.7 })));

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb08-walk': {
    says: 'A girl with a basket and her father with a net walk down to a very wide river.',
    place: 'river',
    cast: [
      [0, 0, 1, shape('yard', 'M-10 540Q400 530 560 600Q700 660 690 730L-10 730Z')], [810, 560, 0.48, inBoat()],
      [180, 676, 1.3, person('papa', 'walk', { far: [40, 110, 'fist'], holdsFar: put(gatheredNet(), { k: 1.2 }) })],
      [560, 696, 1.35, person('nkechi', 'carry', { face: 'glad', onHead: put(within(basket()), { at: [0, 6], k: 0.85 }) })],
    ],
  },
  'ph-sb08-boat': {
    says: 'The girl and her father sit in a boat in life jackets, chins in their hands, with the empty basket between them.',
    place: 'river',
    cast: [[480, 640, 1.55, inBoat([-160, -66, 1, waistUp(NGOZI, 'think', { face: 'sad', tears: 0, tilt: 6, gaze: [1, 0.8] })], [-10, -62, 0.85, within(basket())], [150, -50, 0.95, waistUp(PAPA, 'think', { face: 'sad', tears: 0, tilt: 6, gaze: [1, 0.8] }), LEFT])]],
  },
  'ph-sb08-bird': {
    says: 'The girl in the boat, in her life jacket, points to a white bird that dives into the river.',
    place: 'river',
    cast: [
      [220, 650, 1.35, inBoat([50, -70, 1.2, waistUp(NGOZI, 'point', { face: 'calling', gaze: [1, 0] })])],
      [720, 320, 1.3, FLYING_EGRET, { rot: 58 }], [800, 640, 1, afloat(put(fish(), { at: [0, -12], k: 0.9, rot: -20 }))],
    ],
  },
  'ph-sb08-stew': {
    says: 'The father stirs a pot of stew on the bank while the girl throws a fish to the white bird.',
    place: 'dusk',
    cast: [
      [0, 0, 1, shape(darker(WATER, 0.1), 'M-10 470L970 470L970 570Q480 520-10 540Z')], [490, 120, 0.8, moon()],
      [110, 680, 1.25, person('papa', 'stand', { face: 'glad', gaze: [1, 0.8], far: gripAt(110, -216), holdsFar: put(spoon(), { rot: 160, k: 1.1 }) })],
      [290, 690, 1.05, potOnFire()],
      [500, 690, 1.3, person('nkechi', 'reach', { face: 'glad', near: [-30, -16, 'rest'], far: [60, 100, 'open'] })],
      [690, 330, 0.7, fish(), { rot: 16 }], [860, 690, 1.15, EGRET, LEFT],
    ],
  },

  'sb-f1-l08-p1': {
    says: 'A crab thinks of a hat.',
    place: 'day-sun',
    cast: [[420, 680, 2.4, crab('open', [1, -1], undefined, 30)], [730, 160, 1.5, thought(put(brimmedHat(), { at: [0, 26] }))]],
  },
  'sb-f1-l08-p3': {
    says: 'The crab sweats on a rock in the hot sun.',
    place: 'river',
    cast: [[700, 120, 1.45, sun()], ON_ROCK, [470, 500, 2.1, crab('open', [1, -1], FROWN, 24)], [0, 0, 1, dripsAt('380 250 560 250', 1.8)]],
  },
  'sb-f1-l08-p4': {
    says: 'A lid slips off the crab’s head.',
    place: 'river',
    cast: [ON_ROCK, [450, 500, 2.1, crab('wide', [1, -0.5], FROWN, 30)], [710, 200, 1.6, lid(), { rot: 38 }], [0, 0, 1, mark('M430 230Q480 130 580 110M470 236Q510 170 570 156', 3.4)]],
  },
  'sb-f1-l08-p5': {
    says: 'A smelly sock lies on the crab’s head.',
    place: 'river-rocks', closeUp: [470, 330, 1.7],
    cast: [ON_ROCK, [470, 510, 2.1, crab('closed', [0, 0], 'M-20-38L-10-46L0-38L10-46L20-38', 34)], [500, 252, 1.7, LONG_SOCK, { rot: -84, flip: true }], [440, 130, 1.4, smell()], [600, 170, 1.6, smell()]],
  },
  'sb-f1-l08-p6': {
    says: 'The crab grabs a cup that drifts past the rock.',
    place: 'river-rocks',
    cast: [
      [300, 660, 1, afloat(put(riverRock(), { at: [0, 14], k: 2 }), 540)],
      [730, 600, 1, afloat(put(cup('blue'), { at: [20, 24], k: 3.2, flip: true, rot: 10 }), 300)],
      [370, 520, 2, crab('open', [1, 0.6], undefined, 56), { rot: 10 }],
    ],
  },
  'sb-f1-l08-p7': {
    says: 'The crab sits under the cup; only its eyes and legs look out.',
    place: 'river-rocks',
    cast: [[810, 120, 1.3, sun()], ON_ROCK, [470, 504, 2.5, CRAB_IN_CUP]],
  },

  'sb-f2-l08-p1': {
    says: 'An ant sails down the river on a slipper.',
    place: 'river',
    cast: [[480, 620, 2.9, sailor({})]],
  },
  'sb-f2-l08-p3': {
    says: 'Chika’s slipper falls from her foot into the river.',
    place: 'river',
    cast: [[0, 0, 1, nearBank()], [250, 660, 1.6, person('chika', 'hop', { ...ONE_SLIPPER, face: 'surprised', gaze: [1, 0.8], legs: [[-2, -4], [70, 50]], lift: 0 })], [700, 660, 1.5, splash()], [620, 480, 1.15, slipperWith(), { rot: 34 }]],
  },
  'sb-f2-l08-p4': {
    says: 'The slipper floats far off, and Chika reaches after it.',
    place: 'river',
    cast: [[0, 0, 1, nearBank()], [180, 684, 1.6, person('chika', 'reach', { ...ONE_SLIPPER, face: 'sad', gaze: [1, 0.2] })], [0, 0, 1, mark('M450 660Q500 600 580 610Q650 610 690 560', 4, 'blue')], [790, 540, 0.85, floating(slipperWith())]],
  },
  'sb-f2-l08-p5': {
    says: 'An ant calls for help from a rock in the river.',
    place: 'river-rocks', closeUp: [520, 380, 1.7],
    cast: [ON_ROCK, [460, 490, 2.2, ant({ shadow: false, eyes: 'wide', mouth: 'open' })], [700, 330, 1.8, noise(), { rot: -14 }]],
  },
  'sb-f2-l08-p6': {
    says: 'The slipper lies at the rock, and the ant jumps on.',
    place: 'river-rocks',
    cast: [[220, 640, 1, afloat(put(riverRock(), { at: [0, 14], k: 1.7 }), 440)], [650, 650, 1.9, floating(slipperWith())], [470, 420, 1.6, ant({ shadow: false, eyes: 'happy' }), { rot: 24 }], [0, 0, 1, mark('M200 470Q230 370 320 330M250 470Q270 410 320 380', 3.4)]],
  },
  'sb-f2-l08-p7': {
    says: 'The ant sails off on the slipper, and Chika hops on one foot.',
    place: 'river-rocks',
    cast: [[0, 0, 1, nearBank()], [230, 680, 1.5, person('chika', 'hop', { ...ONE_SLIPPER, face: 'surprised', gaze: [1, 0.4], lift: 26 })], [700, 620, 1.7, sailor({ eyes: 'happy' })]],
  },
};
