// Obi's Big Kick

import type { Point } from '../../../src/rules/media/point.ts';
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { duck, hen } from '../../kit/animals/birds.ts';
import { goat } from '../../kit/animals/goat.ts';
import { chain, join, oval, rays } from '../../kit/form.ts';
import { go, times } from '../../kit/geometry.ts';
import {
  type Actor,
  arrange,
  type Drawing,
  mark,
  motif,
  put,
  scatter,
  shape,
  within,
} from '../../kit/pen.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { house, ripples } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bucket, sack } from '../../kit/things/containers.ts';
import { corn, yam } from '../../kit/things/food.ts';
import { puddle, WATER } from '../../kit/things/outdoors.ts';
import { reeds } from '../../kit/things/plants.ts';
import { bang, drop, noise, speed, splash } from '../../kit/things/signs.ts';
import { waves } from '../../kit/things/vehicles.ts';
import { CHIN_IN_HANDS, HANDS_ON_HEAD } from './props/gestures.ts';
import { bareYard, trail } from './props/outdoors.ts';

/**
 * Draws a white pentagon from five points 13 from its middle and 72 degrees apart. The template
 * turns the array into a comma list, and in path data the pairs after M are lines. BALL uses one
 * in the centre and five centred 41 out, almost on the 42 rim. Those are turned by a half turn, so
 * a corner faces inward: it reaches 41 - 13 = 28, which overlaps the seams that run out to 32. The
 * i * 72 in their turn changes nothing visible, as a regular pentagon repeats every 72 degrees.
 */
const patch = (at: Point, rot: number) =>
  put(motif('white', `M${times(5, i => go([0, 0], 180 + i * 72, 13))}Z`), { at, rot });
/** About its middle, 84 across. */
const BALL = shape('royal-red', oval(0, 0, 42), {
  shade: 6,
  inside: [
    mark(rays(5, 12, 32, 180, 468), 2),
    patch([0, 0], 0),
    times(5, i => patch(go([0, 0], 180 + i * 72, 41), 180 - i * 72)),
  ],
});
/**
 * The waves come second so that they are painted over the ball and it seems to sink in. The ball's
 * middle is 24 above the origin and its radius is 42, so 18 of its 84 units lie below the water
 * line at y 0. Pages place ball and waves as one actor: at [540, 624] with scale 1.3, the middle
 * of the ball lands at y 624 - 31.2 = 592.8.
 */
const FLOATING_BALL = [put(BALL, { at: [0, -24] }), waves(120)];
/**
 * Lowers the sitting duck by 16 and paints waves over it, so that it sits in the water and not on
 * top. The shadow key stands after the spread, so it stays off even if a caller asks for one; a
 * ground shadow would look wrong on a pond. Callers vary only the look of the duck through acting.
 * On p15 the duck is ashore, so that page calls duck('stand') directly.
 */
const swimmingDuck = (acting: AnimalActing = {}): Drawing => [
  put(duck('sit', { ...acting, shadow: false }), { at: [0, 16] }),
  waves(180),
];
/** Wider than the kit's, so that the ball is out of reach. */
const WIDE_POND = [
  shape(WATER, 'M350 600C330 500 600 480 970 486L970 730L520 730C420 710 360 670 350 600Z'),
  ripples('560 520 860 700 620 700'),
  put(reeds(), { at: [930, 500] }),
];
/**
 * Puts one grain at each pair of numbers in the string; a minus sign can also part two numbers, as
 * in '44-4'. The places are scaled with the actor. On p13 the falling grains have scale 1.2, so
 * '296 404' lands at about [355, 485] and the last, '270 524', at [324, 629], just above the heap
 * at [320, 672]. A single pair works too: on p15 it is the grain in the duck's beak.
 */
const grains = (places: string) =>
  scatter(shape('yellow', oval(0, 0, 8, 6), { width: 4.4 }), places);
/**
 * Eight grains spread about (0, 0), from -24 to 44 across and from -14 to 26 down, so the actor's
 * position is roughly the middle of the heap. Pages p13, p14 and p15 share it at the same scale of
 * 1.2, which keeps the heap alike while its place on the page changes.
 */
const CORN_ON_BANK = grains('0 0 26 8 -24 10 6 20 44-4 -10-14 20-14 34 26');
/**
 * The pose before a kick, for Obi on p02 and Ada on p16. It names no face, so each page adds its
 * own. Both pages spread it first, so that later keys win: p02 replaces the downward gaze [1, 0.8]
 * with a level [1, 0], while p16 keeps it. The pose faces right, and both pages put the ball 170
 * to the right of the child; keep that distance when moving either one.
 */
const WINDS_UP: Acting = {
  lean: 8,
  gaze: [1, 0.8],
  legs: [
    [-40, -100, 110],
    [10, 0],
  ],
  near: [-70, -50, 'open'],
  far: [70, 100, 'open'],
};
/**
 * The moment after WINDS_UP: the lean changes from 8 forward to 14 back, and the gaze goes from
 * down at the ball to up after it, since y grows downwards. The cover and p03 use it unchanged,
 * face included, so an edit here shows on both. Their trails and balls, and the bang on p03, are
 * placed by page coordinates and do not follow the pose; check them after changing the legs or the
 * lean.
 */
const KICKS: Acting = {
  face: 'glad',
  lean: -14,
  gaze: [1, -1],
  legs: [
    [-6, -6],
    [96, 104, -70],
  ],
  near: [-80, -110, 'open'],
  far: [100, 130, 'open'],
};
/**
 * The yard comes first because its sky, hills and sand would otherwise be painted over the house.
 * Only x varies: 680 on p04 leaves room at the left for the children and the flying ball, and 170
 * on p05 leaves room at the right for the fall. The trail, bang and ball on those pages use page
 * coordinates, so they must move with the house. For instance, the bang at y 214 is (580 - 214) /
 * 1.45, or about 252, above the foot of the house in its own units.
 */
const bigHouse = (x: number): Drawing => [bareYard(), put(house(), { at: [x, 580], k: 1.45 })];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  cover: {
    says: 'Obi kicks the red ball high into the air; Ada looks up after it.',
    place: 'yard',
    cast: [
      [270, 686, 1.65, person('obi', 'stand', KICKS)],
      [0, 0, 1, trail([480, 430], [520, 310], [580, 230], 4)],
      [630, 150, 1.8, BALL],
      [800, 686, 1.35, person('ada', 'stand', { face: 'surprised', tilt: -16, gaze: [0.6, -1] }), LEFT],
    ],
  },
  p01: {
    says: 'Obi hugs his red ball.',
    place: 'yard',
    cast: [
      [460, 694, 1.95, person('obi', 'stand', { face: 'happy', tilt: 8, hugs: put(BALL, { at: [48, 46], k: 1.2 }), near: { to: [10, 88], hand: 'rest', way: 84, upper: -14 }, far: { to: [98, 56], hand: 'rest', way: 190 } })],
    ],
  },
  p02: {
    says: 'Obi shouts and swings his leg back at the ball; Ada steps away.',
    place: 'yard',
    cast: [
      [290, 684, 1.6, person('obi', 'stand', { ...WINDS_UP, face: 'calling', gaze: [1, 0] })],
      [460, 624, 1.4, BALL],
      [790, 680, 1.4, person('ada', 'recoil', { face: 'worried', gaze: [1, 0.4] }), LEFT],
    ],
  },
  p03: {
    says: 'The ball flies up over Ada, who ducks.',
    place: 'yard',
    cast: [
      [225, 684, 1.45, person('obi', 'stand', KICKS)],
      [450, 500, 1.1, bang()],
      [0, 0, 1, trail([470, 440], [540, 260], [690, 160], 7)],
      [760, 120, 1.3, BALL],
      [690, 686, 1.45, person('ada', 'crouch', { face: 'scared', gaze: [0, -1], ...HANDS_ON_HEAD }), LEFT],
    ],
  },
  p04: {
    says: 'The ball bangs on the zinc roof; Obi and Ada cover their ears.',
    place: 'yard', scenery: bigHouse(680),
    cast: [
      [0, 0, 1, trail([240, 200], [420, -40], [580, 100], 8)],
      [640, 214, 2.4, bang()], [636, 150, 1.25, BALL],
      ...(['obi', 'ada'] as const).map((who, i): Actor => [120 + i * 220, 690, 1.3, person(who, 'stand', { face: 'surprised', gaze: [1, -1], farInFront: true, near: { toFace: [-56, 34], hand: 'rest', way: 176, upper: -60 }, far: { toFace: [56, 34], hand: 'rest', way: 184, upper: 60 } })]),
    ],
  },
  p05: {
    says: 'The ball drops from the roof and knocks a bucket over.',
    place: 'yard', scenery: bigHouse(170),
    cast: [
      [0, 0, 1, trail([400, 210], [520, 220], [540, 420], 6)],
      [830, 684, 1.5, puddle('water')],
      [590, 650, 1.8, bucket(), { rot: 56 }],
      [0, 0, 1, shape('water', 'M690 540Q820 530 860 676L780 680Q780 620 740 620Z', { inside: mark('M740 570Q800 590 816 660', 3, 'white') })],
      [590, 540, 1.4, bang()], [540, 490, 1.3, BALL],
    ],
  },
  p06: {
    says: 'The ball bounces past the hen, who flaps up in fright.',
    place: 'yard',
    cast: [
      [0, 0, 1, [trail([40, 660], [170, 440], [300, 670], 7), trail([300, 670], [450, 520], [580, 676], 7), trail([580, 676], [640, 590], [720, 570], 3)]],
      [800, 570, 1.4, BALL, { rot: 30 }],
      [440, 480, 2.1, hen('flap', { eyes: 'wide', gaze: [1, 1] })],
      [630, 230, 1.4, noise()],
    ],
  },
  p07: {
    says: 'The ball spins along the road; Obi and Ada run after it.',
    place: 'road',
    cast: [
      [170, 660, 1.3, person('ada', 'run', { face: 'calling', gaze: [1, 0.4] })],
      [450, 680, 1.4, person('obi', 'run', { face: 'worried', gaze: [1, 0.6], far: [70, 90, 'open'] })],
      [750, 620, 1.2, speed()], [830, 620, 1.3, BALL, { rot: 50 }],
    ],
  },
  p08: {
    says: 'At the market the ball hits a sack, and yams tumble out.',
    place: 'market',
    cast: [
      [790, 600, 1.1, person('trader', 'recoil', { face: 'surprised', gaze: [1, 0.8] }), LEFT],
      [420, 660, 1.55, within(sack(), arrange([[-22, -150, 0.75, yam(), { rot: -100 }], [30, -150, 0.75, yam(), { rot: -70 }]])), { rot: 14 }],
      [670, 570, 1, yam(), { rot: 40 }], [740, 676, 1.1, yam(), { rot: -6 }],
      [300, 540, 1.5, bang()], [230, 540, 1.3, BALL], [150, 540, 1.2, speed()],
    ],
  },
  p09: {
    says: 'A goat lowers its head and butts the ball into the air.',
    place: 'market',
    cast: [
      [290, 680, 1.75, goat('run', { neck: 96, tilt: 56, gaze: [1, -0.6] })],
      [620, 440, 1.3, bang()],
      [0, 0, 1, trail([650, 400], [690, 320], [730, 270], 3)],
      [780, 210, 1.4, BALL],
    ],
  },
  p10: {
    says: 'The ball splashes into the pond beside a startled duck.',
    place: 'pond', scenery: WIDE_POND,
    cast: [
      [0, 0, 1, trail([100, 260], [420, 130], [510, 430], 10)],
      [530, 640, 2, splash()], [530, 570, 1.3, BALL],
      [830, 600, 1.4, swimmingDuck({ eyes: 'wide', mouth: 'open' }), LEFT],
    ],
  },
  p11: {
    says: 'Obi reaches from the bank with a stick that is too short.',
    place: 'pond', scenery: WIDE_POND,
    cast: [
      [800, 610, 1.3, FLOATING_BALL],
      [190, 660, 1.6, person('obi', 'kneel', { face: 'worried', lean: 20, tilt: -14, gaze: [1, 0.4], far: [74, 80, 'fist'], holdsFar: shape('wood-dark', join(chain('-14-4 50 10 104 30', 5, 4), chain('50 10 72-6', 3))) })],
    ],
  },
  p12: {
    says: 'Obi sits sadly on the bank; the ball floats far out, with the duck behind it.',
    place: 'pond', scenery: WIDE_POND,
    cast: [
      [690, 590, 1.15, FLOATING_BALL], [860, 590, 1.1, swimmingDuck(), LEFT],
      [190, 670, 1.75, person('obi', 'floor', { face: 'sad', tears: 1, tilt: 8, gaze: [1, 0.4], ...CHIN_IN_HANDS })],
    ],
  },
  p13: {
    says: 'Ada drops corn on the bank, and the duck sees it.',
    place: 'pond', scenery: WIDE_POND,
    cast: [
      [690, 590, 1.15, FLOATING_BALL], [860, 590, 1.1, swimmingDuck({ eyes: 'wide', mouth: 'shut', gaze: [1, 0.4] }), LEFT],
      [180, 676, 1.5, person('ada', 'stand', { face: 'glad', lean: 8, gaze: [1, 0.7], far: [62, 80, 'open'], near: [-20, -90, 'fist'], holdsNear: put(corn(), { k: 0.8, rot: -4 }) })],
      [0, 0, 1.2, grains('296 404 280 430 290 456 266 490 270 524')], [320, 672, 1.2, CORN_ON_BANK],
    ],
  },
  p14: {
    says: 'The duck swims to the corn and pushes the ball before it; Obi watches.',
    place: 'pond', scenery: WIDE_POND,
    cast: [
      [140, 660, 1.5, person('obi', 'stand', { face: 'surprised', lean: 8, gaze: [1, 0.6] })],
      [300, 672, 1.2, CORN_ON_BANK],
      [700, 620, 1.6, swimmingDuck({ gaze: [1, 0.4] }), LEFT], [540, 624, 1.3, FLOATING_BALL],
      [850, 590, 1.2, speed(), LEFT],
    ],
  },
  p15: {
    says: 'The duck pecks the corn; Obi lifts his dripping ball, and Ada laughs.',
    place: 'day', scenery: [shape(WATER, oval(840, 520, 280, 42)), put(reeds(), { at: [930, 500] })],
    cast: [
      [110, 676, 1.3, person('ada', 'clap', { face: 'happy' })],
      [330, 686, 1.45, person('obi', 'cheer', { face: 'happy', tilt: 0, near: [-52, 36, 'fist'], far: [104, 160, 'open'], holdsFar: put(BALL, { at: [14, -50], k: 1.1 }) })],
      [0, 0, 1.3, scatter(drop(), '376 270 392 300')],
      [570, 670, 1.2, CORN_ON_BANK],
      [810, 684, 1.5, duck('stand', { eyes: 'happy', mouth: 'open', inMouth: grains('-4-6') }), { flip: true, rot: 22 }],
    ],
  },
  p16: {
    says: 'Ada swings her leg back at the ball; Obi puts both hands on his head.',
    place: 'day',
    cast: [
      [270, 684, 1.6, person('ada', 'stand', { ...WINDS_UP, face: 'glad' })],
      [440, 624, 1.4, BALL],
      [780, 680, 1.5, person('obi', 'recoil', { face: 'scared', gaze: [1, 0.5], ...HANDS_ON_HEAD }), LEFT],
    ],
  },
};
