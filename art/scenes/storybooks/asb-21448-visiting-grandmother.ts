// Five Oranges for Grandma

import { goat } from '../../kit/animals/goat.ts';
import { bone, box, fluff, join, oval, rays } from '../../kit/form.ts';
import { go, times } from '../../kit/geometry.ts';
import { darker, lighter } from '../../kit/paint.ts';
import { arrange, type Drawing, mark, motif, put, scatter, shape, within } from '../../kit/pen.ts';
import { CAST } from '../../kit/people/cast.ts';
import { head } from '../../kit/people/head.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { ripples } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { stool } from '../../kit/things/furniture.ts';
import { bowl } from '../../kit/things/kitchen.ts';
import { leaf, roundHut, sun, WATER } from '../../kit/things/outdoors.ts';
import { bang, drop, snores, speed, splash, thought } from '../../kit/things/signs.ts';
import { hoe } from '../../kit/things/tools.ts';
import { bus } from '../../kit/things/vehicles.ts';
import { shadeTree, trail } from './props/outdoors.ts';

/**
 * Centred on its own origin, so a placement gives the middle of the fruit, and turning it moves
 * the leaf but not the fruit. The radius of 20 ties in with the basket, which sets oranges 43
 * apart: neighbours are 3 clear of each other. A row of five runs from -86 to 86, its outer edges
 * at 106, just inside the rim's 112. A sixth would stick out over the side. The leaf grows from
 * the top at y -16, so with a turn of 90, as in the goat's mouth, it points sideways.
 */
const ORANGE = [
  shape('#FF9420', oval(0, 0, 20), { shade: 4 }),
  shape('leaf', 'M0-16Q4-30 17-26Q14-14 0-16Z', { width: 3.4 }),
];
/**
 * Three discs of radius 24, 20 and 17 leave a rind 4 wide and a cream ring 3 wide. The smaller
 * disc has to follow the larger one, or the cream would cover the amber. The eight rays end at 17,
 * exactly at the edge of the amber, so a new radius there needs the same change in the rays.
 * Grandma and Obi hold one half each on p19, while five whole oranges go home with Ada.
 */
const HALF_ORANGE = [
  shape('#FF9420', oval(0, 0, 24), {
    inside: [motif('cream', oval(0, 0, 20)), motif('amber', oval(0, 0, 17))],
  }),
  mark(rays(8, 0, 17), 2, 'cream'),
];

/** Flat, with its oranges in one row, so that they can be counted on every page. */
const orangeBasket = (count: number): Drawing => [
  shape(darker('basket', 0.3), oval(0, -36, 112, 21)),
  times(count, i => put(ORANGE, { at: [(i - (count - 1) / 2) * 43, -46] })),
  shape('basket', 'M-113-33Q0-16 113-33Q100-4 70 0L-70 0Q-100-4-113-33Z', {
    inside: mark(
      `${times(11, i => `M${i * 20 - 100}-34L${i * 16 - 80} 2`).join('')}M-110-18Q0-6 110-18`,
      1.8,
    ),
  }),
];
/**
 * Gives just the part of an acting that sets the load, so a page can spread it in beside a face
 * and a gaze, and the arms stay with the pose or the page. The count has to follow the story: 5 up
 * to p04, 4 when the basket tips on p06, and 5 again on p19. A turn tips the basket together with
 * its oranges, as -10 does on p06.
 */
const onHead = (count: number, rot = 0): Acting => ({
  onHead: put(orangeBasket(count), { at: [0, -4], k: 0.92, rot }),
});
/**
 * Sets both arms as well as the basket, and pages spread it in last, so a near or far written
 * before it is lost. A page that wants another arm has to write it after the spread. The count
 * goes on from the basket on the head: 3 on p07 and p08, 2 on p09 and p10, 1 on p11, 0 on p14 and
 * p15. Zero draws the basket with no fruit.
 */
const inArms = (count: number, rot = 0): Acting => ({
  hugs: put(orangeBasket(count), { at: [88, 80], k: 0.88, rot }),
  farInFront: false,
  near: { to: [20, 76], hand: 'rest', way: 90 },
  far: { to: [80, 72], hand: 'rest' },
});
/**
 * Shared by Ada on p05 and Obi on p11, so that the two gifts look alike. The orange has radius 22
 * at this scale and its middle is 20 above the hand, so its lower edge comes 2 below the hand's
 * point and it seems to rest there. The basket is not part of the pose: the page must show what is
 * left, 4 on the ground on p05 and 1 in Ada's arms on p11.
 */
const GIVES_ORANGE: Acting = {
  face: 'glad',
  gaze: [1, 0.2],
  far: { to: [96, 40], hand: 'rest', way: 100 },
  holdsFar: put(ORANGE, { at: [8, -20], k: 1.1 }),
};

/**
 * Drawn in page coordinates, as scenery, and not about an origin. It widens from 140 at y 466 to
 * 770 at y 730, which makes it run towards the reader. The bridge, 820 long and centred on x 480,
 * covers 70 to 890 and so spans even the widest part. On p09 the bridge stands 30 higher than on
 * p08, and its walkers move with it, from 572 to 542. The orange at 650, 646 must stay over the
 * water, which there reaches from about 170 to 820.
 */
const STREAM = [
  shape(WATER, 'M420 466C380 520 200 560 110 730L880 730C800 580 600 520 560 466Z'),
  ripples('480 500 300 690 480 660 720 700'),
];
/** 820 long; people stand on it at y 0. */
const BRIDGE = [
  shape('wood-dark', join(...times(5, i => box(i * 190 - 389, -120, 18, i % 4 ? 130 : 200)))),
  shape('wood', box(-400, -112, 800, 16)),
  shape('wood-light', box(-410, -16, 820, 42), {
    inside: mark(times(20, i => `M${i * 41 - 390}-16L${i * 41 - 398} 26`).join(''), 2),
  }),
];
/**
 * The string holds nine pairs of x and y, with a minus sign also parting two numbers: -220-460 is
 * x -220, y -460. They are measured from the foot of the tree and follow it when it is placed and
 * scaled. On p17 the lowest fruit hangs at 590 - 410 * 1.14, about y 123. The oranges come after
 * the tree, or its crown would hide them. Those falling on p18 are separate entries and do not
 * move with the tree.
 */
const ORANGE_TREE = [
  shadeTree(),
  scatter(
    put(ORANGE, { k: 1.15 }),
    '-220-460 -150-480 -130-420 -70-470 10-410 40-480 130-480 130-420 210-460',
  ),
];
/**
 * Seven leaves fan out behind the bush, from 96 to 264 degrees, where 180 is straight up. Angle
 * and turn add up to 180 for each: the first has 96 and 84, the fourth 180 and 0, the last 264 and
 * -84, so they point outwards evenly on both sides. The leafy mass follows and covers their inner
 * ends, and three more leaves lie on top. On p07 the bush is listed after the orange, so it is
 * painted in front of it.
 */
const THICK_BUSH = [
  times(7, i => put(leaf(), { at: go([0, -60], 96 + i * 28, 104), rot: 84 - i * 28 })),
  shape(lighter('leaf', 0.15), join(fluff(0, -90, 92, 76, 11), fluff(0, -40, 110, 40, 12)), {
    shade: 12,
  }),
  arrange([
    [-50, -40, 0.9, leaf(), { rot: -30 }],
    [0, -86, 0.9, leaf()],
    [44, -30, 0.9, leaf(), { rot: 30 }],
  ]),
];
/**
 * Both children sleep in this pose on p12. The negative lean and tilt take them backwards, where a
 * positive lean elsewhere bends an actor forward. On p13 they keep the same places, scales and
 * sitting pose and change just face, gaze and arms, so they seem to have woken on the spot. Move
 * one of them on one page and the other page has to follow.
 */
const DOZES: Acting = { face: 'asleep', lean: -12, tilt: -6, near: [0, 50, 'rest'] };
/**
 * Scenery for both p12 and p13, so the tree stands still while the goat takes the orange. It is
 * the bare shade tree: fruit in the crown would spoil the count of the last orange on the ground.
 */
const RESTING_TREE = put(shadeTree(), { at: [230, 610], k: 1.05 });
/**
 * One hut for p14 and p15, so the children arrive at the house they were walking to. Grandma
 * stands in front of it at x 730 on p15 and has to be moved along with it. The cover, p16 and p19
 * place huts of their own; on p19 it is at the left, behind Ada as she walks off to the right.
 */
const GRANDMAS_HOUSE = put(roundHut(), { at: [800, 530], k: 1.45 });
/**
 * Lies flat with the toe to the right, where the strap comes to its point at x 18. On p01 each
 * child wears one slipper and has one bare foot, and the two loose ones make up the pairs: one in
 * Obi's hand, one on the ground beside Ada, turned to the left as she is.
 */
const SLIPPER = [shape('red', oval(0, 0, 34, 13)), mark('M-8-11L18 0L-8 11', 4)];
/**
 * The shift has no sideways part, so mirroring the hoe for the other hand leaves the grip where it
 * was. Chidi holds it in his far hand on p10, because the near one wipes his forehead, and in his
 * near hand on p11, because the far one is open for the orange.
 */
const HOE_UPRIGHT = put(hoe(), { k: 0.95, at: [0, 16] });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  cover: {
    says: 'Ada carries five oranges on her head to Grandma, who waves from her hut; Obi marches in front.',
    place: 'road', scenery: put(roundHut(), { at: [850, 500] }),
    cast: [
      [790, 540, 0.62, person('grandma', 'wave', { face: 'glad' }), LEFT],
      [230, 690, 1.6, person('ada', 'carry', { face: 'glad', ...onHead(5) })],
      [550, 686, 1.5, person('obi', 'walk', { face: 'happy' })],
    ],
  },
  p01: {
    says: 'Ada and Obi put on their slippers and think of Grandma.',
    place: 'yard',
    cast: [
      [230, 676, 1.5, stool()],
      [240, 680, 1.5, person('obi', 'sit', { face: 'glad', gaze: [1, 0.6], shadow: false, lean: 8, legs: [[82, -2], [96, 70, -40]], shoes: ['slipper', 'bare'], far: { to: [84, 44], hand: 'fist' }, holdsFar: put(SLIPPER, { at: [26, -4], rot: -30 }) })],
      [750, 680, 1.5, person('ada', 'hop', { face: 'happy', lift: 0, shoes: ['slipper', 'bare'] }), LEFT],
      [620, 680, 1.5, SLIPPER, LEFT],
      [500, 150, 1.25, thought(put(head(CAST.grandma, { face: 'glad' }), { at: [0, 12] }))],
    ],
  },
  p02: {
    says: 'Mama holds out a basket with five oranges; Ada reaches for it.',
    place: 'yard',
    cast: [
      [270, 680, 1.35, person('mama', 'stand', { face: 'glad', lean: 6, gaze: [1, 0.6], hugs: put(orangeBasket(5), { at: [140, 120], k: 1.05 }), near: { to: [36, 78], hand: 'rest', way: 90 }, far: { to: [90, 76], hand: 'rest' } })],
      [760, 684, 1.4, person('ada', 'reach', { face: 'glad', gaze: [1, 0] }), LEFT],
    ],
  },
  p03: {
    says: 'Obi walks in front; Ada follows with five oranges on her head.',
    place: 'road',
    cast: [
      [300, 684, 1.55, person('ada', 'carry', onHead(5))],
      [680, 680, 1.5, person('obi', 'walk', { face: 'glad', gaze: [1, 0] })],
    ],
  },
  p04: {
    says: 'At the market, hungry Titi holds her stomach; Ada and Obi stop.',
    place: 'market',
    cast: [
      [170, 670, 1.3, person('obi', 'stand', { face: 'worried', gaze: [1, 0] })],
      [390, 684, 1.4, person('ada', 'carry', { face: 'worried', gaze: [1, 0], ...onHead(5) })],
      [690, 684, 1.45, person('titi', 'stand', { face: 'sad', lean: 10, farInFront: true, near: { to: [-34, 76], hand: 'rest', way: 80, upper: -36 }, far: { to: [28, 72], hand: 'rest', way: -80, upper: 40 } }), LEFT],
      [820, 110, 0.9, thought(put(bowl('palm-oil'), { at: [0, 44], k: 1.6 }))],
    ],
  },
  p05: {
    says: 'Ada hands Titi an orange; four are left in the basket.',
    place: 'market',
    cast: [
      [260, 650, 1.5, person('ada', 'stand', GIVES_ORANGE)],
      [690, 650, 1.5, person('titi', 'reach', { face: 'glad', gaze: [1, 0.3] }), LEFT],
      [475, 696, 1.45, orangeBasket(4)],
    ],
  },
  p06: {
    says: 'Obi waves at a yellow bus; Ada bumps into his back, and the basket tips.',
    place: 'road',
    cast: [
      [770, 560, 0.46, within(bus())],
      [400, 686, 1.4, person('obi', 'wave', { face: 'surprised', lean: 10, gaze: [1, 0], near: [-20, -10, 'open'] })],
      [200, 686, 1.4, person('ada', 'walk', { face: 'surprised', lean: 10, tilt: -16, near: [-70, -110, 'open'], far: [60, 110, 'open'], ...onHead(4, -10) })],
      [340, 440, 1, bang()],
    ],
  },
  p07: {
    says: 'An orange rolls into a thick bush; three are left in Ada’s basket.',
    place: 'road',
    cast: [
      [110, 670, 1.3, person('obi', 'coverMouth', { face: 'surprised', gaze: [1, 0.7] })],
      [300, 684, 1.4, person('ada', 'stand', { face: 'surprised', gaze: [1, 0.8], ...inArms(3) })],
      [660, 640, 1.5, ORANGE, { rot: 50 }], [610, 640, 1.2, speed()],
      [820, 670, 1, THICK_BUSH],
    ],
  },
  p08: {
    says: 'Obi carries three oranges over a small bridge; Ada follows.',
    place: 'day', scenery: STREAM,
    cast: [
      [480, 570, 1, BRIDGE],
      [240, 572, 1.35, person('ada', 'walk', { shadow: false })],
      [500, 572, 1.4, person('obi', 'walk', { face: 'glad', shadow: false, ...inArms(3) })],
    ],
  },
  p09: {
    says: 'An orange falls into the river; Obi, with two left, looks down.',
    place: 'day', scenery: STREAM,
    cast: [
      [480, 540, 1, BRIDGE],
      [170, 542, 1.3, person('ada', 'coverMouth', { face: 'surprised', gaze: [1, 1], shadow: false })],
      [390, 542, 1.35, person('obi', 'stand', { face: 'surprised', lean: 8, tilt: 8, gaze: [1, 1], shadow: false, ...inArms(2, 14) })],
      [0, 0, 1, trail([630, 390], [680, 430], [660, 590], 5)],
      [650, 700, 1.5, splash()], [650, 646, 1.5, ORANGE],
    ],
  },
  p10: {
    says: 'On the farm, hot Chidi wipes his forehead; Obi comes with two oranges.',
    place: 'farm', scenery: put(sun(), { at: [590, 96], k: 1.2 }),
    cast: [
      [110, 666, 1.3, person('ada', 'walk', { gaze: [1, 0] })],
      [290, 684, 1.35, person('obi', 'walk', { gaze: [1, 0], ...inArms(2) })],
      [760, 684, 1.45, person('chidi', 'stand', { face: 'worried', near: { toFace: [-58, -22], hand: 'rest', way: 112, upper: -118 }, far: { at: [70, -136], hand: 'fist' }, holdsFar: HOE_UPRIGHT }), LEFT],
      [0, 0, 1.4, scatter(drop(), '474 200 466 236 626 180')],
    ],
  },
  p11: {
    says: 'Obi hands Chidi an orange; Ada holds the basket with the last one.',
    place: 'farm',
    cast: [
      [90, 676, 1.3, person('ada', 'stand', { gaze: [1, 0.3], ...inArms(1) })],
      [410, 684, 1.4, person('obi', 'stand', GIVES_ORANGE)],
      [770, 684, 1.4, person('chidi', 'stand', { face: 'glad', gaze: [1, 0.3], far: [56, 90, 'open'], near: { at: [-52, -136], hand: 'fist' }, holdsNear: put(HOE_UPRIGHT, LEFT) }), LEFT],
    ],
  },
  p12: {
    says: 'Ada and Obi doze under a tree; a goat creeps up to the last orange.',
    place: 'day', scenery: RESTING_TREE,
    cast: [
      [350, 610, 1.2, person('obi', 'sitUp', DOZES)],
      [170, 696, 1.25, person('ada', 'sitUp', DOZES)],
      [430, 340, 1.1, snores()],
      [520, 696, 1.1, orangeBasket(1)],
      [800, 660, 1.3, goat('walk', { neck: 104, tilt: 14, gaze: [1, 0.8], mouth: 'lick' }), LEFT],
    ],
  },
  p13: {
    says: 'The goat has the orange in its mouth, and the basket is empty.',
    place: 'day', scenery: RESTING_TREE,
    cast: [
      [350, 610, 1.2, person('obi', 'sitUp', { face: 'surprised', gaze: [1, 0], far: [80, 96, 'point'] })],
      [170, 696, 1.25, person('ada', 'sitUp', { face: 'surprised', gaze: [1, 0], arms: 'shrug' })],
      [520, 696, 1.1, orangeBasket(0)],
      [790, 664, 1.45, goat('stand', { eyes: 'happy', mouth: 'open', inMouth: put(ORANGE, { at: [14, 10], k: 1.1, rot: 90 }) }), LEFT],
    ],
  },
  p14: {
    says: 'Ada and Obi trudge to Grandma’s hut with the empty basket.',
    place: 'road', scenery: GRANDMAS_HOUSE,
    cast: [
      [120, 680, 1.4, person('ada', 'walk', { face: 'sad', lean: 10, tilt: 12, gaze: [0.5, 1], near: [-4, 0, 'rest'], far: [8, 4, 'rest'] })],
      [340, 684, 1.4, person('obi', 'walk', { face: 'sad', lean: 10, tilt: 12, gaze: [0.5, 1], ...inArms(0, 12) })],
    ],
  },
  p15: {
    says: 'Ada shows Grandma the empty basket; Obi looks at his feet.',
    place: 'day', scenery: GRANDMAS_HOUSE,
    cast: [
      [120, 676, 1.35, person('obi', 'stand', { face: 'sad', tilt: 16, gaze: [0, 1] })],
      [310, 686, 1.4, person('ada', 'stand', { face: 'sad', gaze: [1, -0.6], ...inArms(0) })],
      [730, 684, 1.4, person('grandma', 'stand', { gaze: [1, 0.7], lean: 4 }), LEFT],
    ],
  },
  p16: {
    says: 'Grandma laughs and hugs both children.',
    place: 'day', scenery: put(roundHut(), { at: [860, 500], k: 1.1 }),
    cast: [
      [470, 670, 1.65, person('grandma', 'kneel', { face: 'happy', lean: -6, turn: 0, near: { at: [-150, -160], hand: 'rest', way: -30, bend: -1 }, far: { at: [150, -160], hand: 'rest', way: 30 } })],
      [300, 690, 1.5, person('ada', 'stand', { face: 'happy', lean: 5, near: { to: [46, 66], hand: 'rest' }, far: { to: [84, 46], hand: 'rest' } })],
      [640, 690, 1.5, person('obi', 'stand', { face: 'happy', lean: 5, near: { to: [46, 66], hand: 'rest' }, far: { to: [84, 46], hand: 'rest' } }), LEFT],
    ],
  },
  p17: {
    says: 'Grandma stretches up under a tree full of oranges and cannot reach them.',
    place: 'day',
    cast: [
      [620, 590, 1.14, ORANGE_TREE],
      [110, 686, 1.2, person('ada', 'stand', { face: 'surprised', tilt: -14, gaze: [1, -1] })],
      [330, 704, 1.1, person('grandma', 'stand', { face: 'worried', lean: -4, tilt: -18, gaze: [1, -1], legs: [[-4, -2, 24], [6, 2, 24]], far: [134, 156, 'open'] })],
    ],
  },
  p18: {
    says: 'Obi pokes a long stick into the tree, and oranges fall into Ada’s basket.',
    place: 'day',
    cast: [
      [470, 600, 1.1, ORANGE_TREE],
      [140, 690, 1.3, person('obi', 'stand', { face: 'glad', tilt: -14, gaze: [1, -1], farInFront: true, hugs: shape('wood-light', bone([30, 96], [170, -230], 5)), near: { to: [28, 66], hand: 'fist' }, far: { to: [52, 20], hand: 'fist' } })],
      [810, 690, 1.3, person('ada', 'stand', { face: 'glad', tilt: -12, gaze: [1, -1], ...inArms(2) }), LEFT],
      [650, 390, 1.15, ORANGE], [620, 290, 1.15, ORANGE, { rot: 40 }],
      [650, 356, 0.7, speed(), { rot: 90 }], [620, 256, 0.7, speed(), { rot: 90 }],
    ],
  },
  p19: {
    says: 'Ada carries five oranges home; Obi and Grandma wave, each with half an orange.',
    place: 'sunset', scenery: put(roundHut(), { at: [110, 490] }),
    cast: [
      [190, 670, 1.3, person('grandma', 'wave', { face: 'glad', near: [-30, -130, 'fist'], holdsNear: put(HALF_ORANGE, { at: [-6, -22] }) })],
      [530, 684, 1.35, person('obi', 'wave', { face: 'happy', near: [-30, -120, 'fist'], holdsNear: put(HALF_ORANGE, { at: [-6, -20] }) }), LEFT],
      [780, 684, 1.4, person('ada', 'carry', { face: 'glad', ...onHead(5) })],
    ],
  },
};
