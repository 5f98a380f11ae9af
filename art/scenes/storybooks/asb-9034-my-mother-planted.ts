// Chidi Cannot Wait

import { bone, join, oval } from '../../kit/form.ts';
import { lighter } from '../../kit/paint.ts';
import { type Drawing, mark, motif, put, scatter, shape } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { ground, hills, sky } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bucket } from '../../kit/things/containers.ts';
import { corn } from '../../kit/things/food.ts';
import { mound, sun } from '../../kit/things/outdoors.ts';
import { cornPlant, palm } from '../../kit/things/plants.ts';
import { questionMark, splash, thought } from '../../kit/things/signs.ts';
import { hoe } from '../../kit/things/tools.ts';
import { CHIN_IN_HANDS } from './props/gestures.ts';
import { hole } from './props/outdoors.ts';

/**
 * Round at the top and pointed at the bottom, 28 high and centred on its origin, so it turns on
 * the spot. The story needs three seeds, and the pages have to add up: three in the air on p01;
 * two in holes and one falling on p02; one in Chidi's hand and two on the ground on p03. Those two
 * lie 10 to the left of the holes at 720 and 870 that they came from.
 */
const SEED = shape('yellow', 'M0 14C-18 0-16-14 0-14C16-14 18 0 0 14Z', {
  inside: motif('cream', oval(0, 7, 4, 6)),
});
/**
 * Grows upwards from its origin, so the point where it is placed is the point where it leaves the
 * soil. Both leaves begin below the tip of the stem, at -40 and -46 against -50, which leaves no
 * gap between them. The right leaf rises higher than the left, so the shoot is not a mirror image
 * of itself. It serves for Mama's maize as well as Chidi's: nine small ones in the field behind on
 * p05 and p06, three larger ones on p04, and one on each of his mounds on p07.
 */
const SHOOT = shape(
  'green',
  join(
    bone([0, 0], [0, -50], 4),
    'M0-40C-10-80-40-84-58-66C-34-64-22-44 0-30Z',
    'M0-46C8-94 40-100 58-84C34-78 24-52 0-36Z',
  ),
);
/** The kit's farm has grown maize; here it has to come up. */
const field = (crop?: Drawing): Drawing => [
  sky(),
  hills(lighter('grass', 0.45)),
  put(palm(), { at: [930, 480], k: 0.7 }),
  ground(lighter('mud', 0.5)),
  mark('M-10 510Q480 490 970 510M-10 560Q480 540 970 560', 9, lighter('mud', 0.3)),
  scatter(crop, '50 512 500 504 610 504 720 506 830 510 560 556 680 556 800 558 910 562'),
];
/**
 * Whatever is passed in stands 42 above the foot of each mound, after the mound and so in front of
 * it. It is not shrunk by the mound's 0.8. With nothing passed, as on p06, the mounds are bare.
 * The middles are 156 apart before the page scales them: on p06, at 660 with scale 1.15, they come
 * to about 481, 660 and 839, and the water splashes at 488, on the first one. Both pages centre
 * the row on 660, 684, so the shoots come up where he watered.
 */
const threeMounds = (onEach?: Drawing): Drawing =>
  scatter([put(mound(), { k: 0.8 }), put(onEach, { at: [0, -42] })], '-156 0 0 0 156 0');
/**
 * Without a seed the second entry is false, which a drawing may contain and which adds nothing.
 * The seed is drawn after the hole, or the hole would cover it. Its scale multiplies with the
 * page's: on p02 the holes are placed at 1.25, so a seed in one measures 1.2 * 1.25 = 1.5, the
 * same as the seed that Chidi is dropping. That one is a separate entry, about 100 above the third
 * hole, which is therefore drawn empty.
 */
const seedHole = (hasSeed: boolean): Drawing => [
  put(hole(), { k: 0.6 }),
  hasSeed && put(SEED, { k: 1.2 }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  cover: {
    says: 'Chidi lies on his stomach, chin in his hands, and stares at a mound of earth.',
    place: 'farm', scenery: field(),
    cast: [
      [330, 664, 2.1, person('chidi', 'stand', { face: 'thinking', gaze: [1, 0.8], lean: 62, tilt: -58, lift: 8, shoes: ['bare', 'bare'], legs: [[-86, -160, 150], [-90, -130, 130]], farInFront: true, near: { toFace: [-24, 54], hand: 'rest', way: 190, upper: 4 }, far: { toFace: [38, 54], hand: 'rest', way: 160, upper: 66 } })],
      [790, 676, 1.3, mound()],
      [790, 170, 1.2, thought(put(corn(), { at: [-14, 56], k: 1.2, rot: 16 }))],
    ],
  },
  p01: {
    says: 'Mama, with her hoe, drops three seeds into Chidi’s hands.',
    place: 'farm', scenery: field(),
    cast: [
      [280, 680, 1.35, person('mama', 'stand', { face: 'glad', gaze: [1, 0.7], near: [-24, -14, 'fist'], holdsNear: put(hoe(), { k: 1.05, flip: true }), far: { at: [150, -286], hand: 'rest', way: 70 } })],
      [670, 686, 1.4, person('chidi', 'reach', { face: 'glad', gaze: [1, -0.3], near: { to: [52, 70], hand: 'open', way: 96 }, far: { to: [84, 56], hand: 'open', way: 96 } }), LEFT],
      [512, 350, 1.3, SEED], [530, 398, 1.3, SEED, { rot: 30 }], [508, 442, 1.3, SEED, { rot: -20 }],
    ],
  },
  p02: {
    says: 'Chidi kneels by three holes and drops a seed into the last.',
    place: 'farm', scenery: field(),
    cast: [
      [180, 668, 1.25, seedHole(true)], [370, 668, 1.25, seedHole(true)], [560, 668, 1.25, seedHole(false)],
      [780, 660, 1.7, person('chidi', 'kneel', { lean: 18, gaze: [1, 1], far: { at: [116, -112], hand: 'rest', way: 60 } }), LEFT],
      [556, 566, 1.5, SEED],
    ],
  },
  p03: {
    says: 'Chidi has dug the seeds up; he holds one before his face and asks it a question.',
    place: 'farm', scenery: field(),
    cast: [
      [130, 130, 1.1, sun()],
      [570, 626, 1, seedHole(false)], [720, 626, 1, seedHole(false)], [870, 626, 1, seedHole(false)],
      [710, 682, 1.7, SEED, { rot: 60 }], [860, 682, 1.7, SEED, { rot: -50 }],
      [300, 680, 1.9, person('chidi', 'kneel', { face: 'calling', gaze: [1, 0.2], far: { to: [90, 16], hand: 'rest', way: 120 }, holdsFar: put(SEED, { at: [8, -22] }) })],
      [610, 290, 1.7, questionMark()],
    ],
  },
  p04: {
    says: 'Chidi sits cross by his empty holes; Mama’s young maize is green.',
    place: 'farm', scenery: field(),
    cast: [
      [0, 0, 1, scatter(put(SHOOT, { k: 1.3 }), '450 530 590 530 730 530')],
      [870, 550, 0.9, person('mama', 'stand', { gaze: [1, 0.5] }), LEFT],
      [480, 670, 1.05, seedHole(false)], [640, 670, 1.05, seedHole(false)], [800, 670, 1.05, seedHole(false)],
      [210, 680, 1.8, person('chidi', 'floor', { face: 'cross', gaze: [1, 0.6], ...CHIN_IN_HANDS })],
    ],
  },
  p05: {
    says: 'Mama bends to Chidi and hands him a bucket of water.',
    place: 'farm', scenery: field(put(SHOOT, { k: 0.8 })),
    cast: [
      [250, 680, 1.35, person('mama', 'stand', { face: 'glad', lean: 18, tilt: -8, gaze: [1, 0.6], far: { at: [164, -232], hand: 'fist' }, holdsFar: put(bucket(), { at: [0, 124] }) })],
      [720, 686, 1.4, person('chidi', 'reach', { gaze: [1, -0.4] }), LEFT],
    ],
  },
  p06: {
    says: 'Chidi pours water on three neat mounds.',
    place: 'farm', scenery: field(put(SHOOT, { k: 0.8 })),
    cast: [
      [660, 684, 1.15, threeMounds()],
      [200, 684, 1.65, person('chidi', 'reach', { face: 'glad', gaze: [1, 0.9], hugs: put(bucket(), { at: [62, 50], k: 0.95, rot: 78 }), near: { to: [50, 66], hand: 'rest', way: 90 }, far: { to: [84, 16], hand: 'rest' } })],
      [0, 0, 1, shape('water', 'M440 420Q520 450 520 624Q486 640 456 624Q476 510 446 470Z', { inside: mark('M462 460Q494 520 488 600', 3, 'white') })],
      [488, 634, 0.9, splash()],
    ],
  },
  p07: {
    says: 'Three green shoots stand on the mounds, and Chidi jumps for joy.',
    place: 'farm', scenery: field(),
    cast: [
      [660, 684, 1.2, threeMounds(SHOOT)],
      [640, 130, 1.1, sun()],
      [230, 684, 1.55, person('chidi', 'jump', { face: 'happy' })],
    ],
  },
  p08: {
    says: 'Chidi gives Mama a huge cob from his three tall maize plants.',
    place: 'farm', scenery: field(),
    cast: [
      [60, 640, 1.8, cornPlant()], [170, 620, 1.9, cornPlant()], [270, 636, 1.75, cornPlant()],
      [410, 690, 1.4, person('chidi', 'stand', { face: 'glad', gaze: [1, -0.6], far: { to: [84, 44], hand: 'fist' }, holdsFar: put(corn(), { k: 1.5, rot: 14 }) })],
      [810, 684, 1.35, person('mama', 'clap', { face: 'happy' }), LEFT],
    ],
  },
};
