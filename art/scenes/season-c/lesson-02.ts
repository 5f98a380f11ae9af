/*
 * Fills a record of picture scenes, each with a sentence saying what is seen, a place, and the
 * cast that draws it. The constants before it are props drawn about their own origin with y
 * growing downward, so heights are negative. A cast entry gives page x, page y, scale and a
 * drawing, with an optional extra such as a turn. Later items cover earlier ones, inside a prop as
 * well as in a cast, so list order is part of the picture.
 */
import { hen } from '../../kit/animals/birds.ts';
import { goat } from '../../kit/animals/goat.ts';
import { bone, box, fluff, join, oval, ovals, rays } from '../../kit/form.ts';
import { darker } from '../../kit/paint.ts';
import {
  arrange,
  type Drawing,
  mark,
  mirrored,
  motif,
  put,
  scatter,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { bust } from '../../kit/people/bust.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { basket } from '../../kit/things/containers.ts';
import { corn } from '../../kit/things/food.ts';
import { mat, stool } from '../../kit/things/furniture.ts';
import { horn } from '../../kit/things/instruments.ts';
import { bowl, fire } from '../../kit/things/kitchen.ts';
import { bang, flutter, noise, smell, snores } from '../../kit/things/signs.ts';
import { stick } from '../../kit/things/tools.ts';

/**
 * Point strings use SVG's short form, where a minus sign also parts two numbers: `-44-18` is x
 * -44, y -18. The stone is drawn once, at x 70 to 128, and mirrored to the other side. The flames
 * come last so that they rise in front of the glowing bed.
 */
const EMBERS = [
  mirrored(shape('stone', 'M70 0C64-30 72-62 94-62C118-60 132-28 128 0Z', { shade: 8 })),
  shape('tyre', fluff(0, -18, 76, 24, 9, 0.2), {
    inside: motif('fire', ovals('-44-18 -14-28 18-14 46-24 -12-6', 13, 8)),
  }),
  put(fire(), { at: [0, -16], k: 0.7 }),
];
/** What it holds is measured from its rim, 110 above the ground. */
const panOnFire = (inside?: Drawing) => [
  mirrored(shape('stone', 'M56 0C50-30 58-66 80-66C104-64 118-28 114 0Z', { shade: 8 })),
  shape('wood-dark', bone([120, -104], [220, -128], 8)),
  shape('stone', oval(0, -110, 134, 20)),
  put(inside, { at: [0, -110] }),
  shape('#62626A', 'M-134-110Q0-76 134-110Q126-64 90-62L-90-62Q-126-64-134-110Z', { shade: 8 }),
  put(fire(), { k: 0.85 }),
];
/** A cob, or what is left of one, on its side and about its middle. */
const lying = (cob: Drawing) => put(cob, { at: [-48, 0], rot: 90, k: 1.1 });
/**
 * `lying` turns the upright drawing by 90, which sends its top to the right, and the -48 brings
 * its middle back to about 0. Scenes can then place and tilt the cob by its middle.
 */
const COB = lying(corn());
/**
 * Listed from back to front, so the low cobs hide the feet of the high ones. Heights count from
 * the pan's rim at -110, so the last cob's 14 lands at -96. The pan's front wall is painted
 * afterwards, with its lip dipping to -93 in the middle, and covers what hangs lower.
 */
const COB_HEAP = arrange([
  [0, -70, 1.1, corn()],
  [-34, -44, 1.1, corn(), { rot: -30 }],
  [34, -44, 1.1, corn(), { rot: 30 }],
  [-44, 0, 1.05, corn(), { rot: -62 }],
  [44, 0, 1.05, corn(), { rot: 62 }],
  [0, 14, 1.1, corn()],
]);
/** Square and woven: a round one on its stick is a lollipop. */
const FIRE_FAN = [
  shape('straw', 'M0-30L-56-80L-30-140L30-140L56-80Z', {
    inside: mark(rays(7, 0, 160, 144, 216), 1.8, 'wood-dark'),
  }),
  shape('wood-dark', bone([0, 20], [0, -36], 6)),
];
/**
 * The fruit comes first so that the bowl hides its lower ends: the side ovals reach down to y -24,
 * and the bowl's lip there is at about -34.
 */
const PEARS = [
  solid(ovals('-28-44 28-44 0-52', 12, 20), darker('purple', 0.45)),
  shape('white', 'M-48-38Q0-26 48-38Q44-6 20 0L-20 0Q-44-6-48-38Z'),
];

/**
 * Drawn about its middle for `scatter`. Where a cast entry sits at 0, 0, the string holds page
 * positions before scaling: at scale 1.3, `462 380` lands at about 601, 494, over the middle of
 * the pan at x 600.
 */
const PIP = shape('yellow', 'M0 9C-12-4-8-10 0-10C8-10 12-4 0 9Z', { width: 4 });
/**
 * `join` merges the four puffs into one shape, so no outlines cross where they overlap.
 */
const POPCORN = [
  shape('cream', join(oval(-9, 3, 9), oval(8, 5, 10, 8), oval(1, -8, 10), oval(-1, 11, 6))),
  mark('M-7-3Q0 4 7-2', 1.4),
];
/**
 * The grains keep within 86 of the centre and 6 of the rim line, inside an opening that reaches
 * 134 by 20. `panOnFire` lifts them to the rim; placed alone they would lie at ground level.
 */
const PIPS_IN_PAN = scatter(PIP, '-80 0 -52-6 -24 2 4-6 32 2 60-6 86 0');
/**
 * The stool is listed first so that the king sits in front of it. `acting` is spread last and can
 * override any setting, but the merge is shallow: a new `near` replaces the whole hand setting,
 * not just the part given.
 */
const dozing = (acting: Acting = {}) => [
  put(stool(), { k: 1.7 }),
  person('eze', 'sit', {
    face: 'asleep',
    lean: -6,
    tilt: 16,
    near: { to: [14, 70], hand: 'rest', way: 90 },
    far: [10, 60, 'rest'],
    ...acting,
  }),
];

/**
 * Half of the leaves, from the foot at 0, 10 to a tip at 34, -56; mirroring about x 0 makes the
 * pair. It has to follow the cob in a list, or the cob would cover it.
 */
const HUSK = mirrored(shape('green', 'M0 10C24 2 22-30 34-56C10-46 0-20 0 10Z'));
/**
 * Shared by the bare and the half-eaten cob, so both have the same length. The brown dots climb 10
 * at a time and swap sides.
 */
const CORE = shape('cream', bone([0, -10], [0, -86], 12, 9), {
  inside: solid(ovals('-4-88 4-78 -4-68 4-58 -4-48 4-38', 2), 'brown'),
});
/**
 * Not passed through `lying`, so it stays upright with its origin near the foot, where the raised
 * hand holds it.
 */
const BARE_COB = [CORE, HUSK];
/**
 * The grains span y -66 to -10 and leave the core bare above them as the eaten end. `lying` turns
 * that end to the right: the tip at about -95 goes to 95 × 1.1 - 48, about 56, and the husk's foot
 * at 10 goes to -59. So the bare end points at the goat, which stands on the right of its scene.
 */
const HALF_COB = lying([
  CORE,
  shape('yellow', box(-17, -66, 34, 56, 10), {
    inside: mark('M-6-70L-6 0M6-70L6 0M-20-54L20-54M-20-42L20-42M-20-30L20-30', 1.5),
  }),
  HUSK,
]);
/**
 * The bar's lower edge, at y -64, just clears the stones' tops at -62, and its ends at 130 reach
 * past both stones. The cob above it is a cast entry of its own, so moving or scaling the grill
 * means moving the cob too.
 */
const GRILL = [EMBERS, shape('iron', box(-130, -74, 260, 10))];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc02-embers': {
    says: 'Grandpa fans the embers; a basket of corn stands beside him.',
    place: 'yard',
    cast: [
      [560, 690, 1.15, EMBERS], [570, 570, 1.5, smell()],
      [830, 690, 1.35, within(basket(), arrange([[-40, -56, 1, corn(), { rot: -20 }], [40, -56, 1, corn(), { rot: 20 }], [0, -66, 1, corn()]]))],
      [150, 686, 1.35, [put(stool(), { k: 1.7 }), person('grandpa', 'sit', { gaze: [1, 1], lean: 8, far: { at: [130, -200], hand: 'fist' }, holdsFar: put(FIRE_FAN, { rot: 84, k: 0.9 }) })]],
      [540, 400, 1.2, flutter()],
    ],
  },
  'ph-sc02-pan': {
    says: 'Ada stares at a pan on the fire, heaped high with roasted corn.',
    place: 'yard',
    cast: [[600, 680, 1.55, panOnFire(COB_HEAP)], [600, 220, 1.4, smell()], [210, 684, 1.55, person('ada', 'recoil', { face: 'surprised', gaze: [1, 0] })]],
  },
  'ph-sc02-horn': {
    says: 'Grandpa blows a long horn over the fence; Ada covers her ears.',
    place: 'day',
    cast: [
      [600, 670, 1, [shape('wood', join(box(-20, -170, 400, 20), box(-20, -70, 400, 20))), scatter(shape('straw', 'M0 0L0-210L22-240L44-210L44 0Z'), '0 0 74 0 148 0 222 0 296 0')]],
      [420, 686, 1.25, person('grandpa', 'stand', { face: 'puffing', lean: -8, onFace: put(horn(), { at: [12, 32], k: 1.1 }), farInFront: true, far: { toFace: [92, 56], hand: 'fist', way: 170 } })],
      [750, 170, 1.7, noise(), { rot: -24 }],
      [160, 690, 1.4, person('ada', 'stand', { face: 'happy', farInFront: true, near: { toFace: [-58, 36], hand: 'rest', way: 176, upper: -66 }, far: { toFace: [58, 36], hand: 'rest', way: 184, upper: 66 } })],
    ],
  },
  'ph-sc02-share': {
    says: 'Ada hands corn to a woman, who holds out a bowl of small dark pears; Grandpa smiles.',
    place: 'yard',
    cast: [
      [110, 670, 1.15, person('grandpa', 'stand', { face: 'happy' })],
      [320, 690, 1.35, person('ada', 'show', { face: 'glad', gaze: [1, -0.6], far: [60, 90, 'fist'], holdsFar: put(COB, { at: [52, -12], rot: -14 }) })],
      [790, 686, 1.2, person('trader', 'stand', { face: 'glad', gaze: [1, 0.6], far: { at: [116, -264], hand: 'rest', way: 90 }, holdsFar: put(PEARS, { at: [16, -6], k: 1.3 }) }), LEFT],
    ],
  },

  'sc-f1-l02-p1': {
    says: 'King Eze holds up his pan.',
    place: 'back-yard',
    cast: [[330, 696, 1.3, person('eze', 'show', { face: 'glad', holdsFar: [shape('wood-dark', bone([-10, 4], [70, -20], 8)), shape('#62626A', oval(146, -44, 84, 66)), shape('stone', oval(146, -48, 68, 50)), scatter(PIP, '120-60 150-70 176-50 140-34')] })]],
  },
  'sc-f1-l02-p3': {
    says: 'King Eze tips grains of corn from a bowl into the pan.',
    place: 'yard',
    cast: [
      [600, 690, 1.35, panOnFire(PIPS_IN_PAN)],
      [250, 690, 1.25, person('eze', 'stand', { lean: 8, gaze: [1, 1], far: { at: [150, -290], hand: 'rest' }, holdsFar: put(bowl('yellow'), { at: [10, 0], rot: 76, k: 1.3 }) })],
      [0, 0, 1.3, scatter(PIP, '428 290 446 312 426 326 456 344 436 362 462 380')],
    ],
  },
  'sc-f1-l02-p4': {
    says: 'King Eze sits and naps beside the pan.',
    place: 'yard',
    cast: [[660, 690, 1.25, panOnFire(PIPS_IN_PAN)], [220, 690, 1.35, dozing()], [350, 250, 1.6, snores()]],
  },
  'sc-f1-l02-p5': {
    says: 'One grain pops and spins past the sleeping king.',
    place: 'yard',
    cast: [
      [660, 690, 1.25, panOnFire(PIPS_IN_PAN)], [220, 690, 1.35, dozing()], [660, 500, 1.2, bang()],
      [0, 0, 1, mark('M656 446C650 340 560 300 560 350C560 400 660 330 600 250Q560 200 480 196', 3)], [420, 200, 2.4, POPCORN],
    ],
  },
  'sc-f1-l02-p6': {
    says: 'Popcorn bursts out of the pan and flies everywhere; the king sleeps on.',
    place: 'yard',
    cast: [
      [660, 690, 1.25, panOnFire(scatter(put(POPCORN, { k: 1.3 }), '-80-4 -30-12 26-10 78-4'))], [220, 690, 1.35, dozing()],
      [660, 520, 1, mark(rays(5, 50, 120, 130, 230), 3)],
      [0, 0, 1.6, scatter(POPCORN, '290 250 340 200 410 220 480 200 530 250 270 150 380 130 450 110 540 140 300 70 210 70 60 130 260 330')],
    ],
  },
  'sc-f1-l02-p7': {
    says: 'King Eze sleeps in a heap of popcorn.',
    place: 'back-yard', closeUp: [490, 290, 1.6],
    cast: [
      [470, 470, 1.7, bust('eze', { face: 'asleep' }), { rot: 6 }], [620, 210, 1.7, snores()],
      [0, 0, 1, shape('cream', join(fluff(480, 620, 370, 76, 26, 0.1), fluff(480, 530, 230, 116, 20, 0.1)))],
      [0, 0, 1.7, scatter(POPCORN, '230 270 280 276 335 268 190 305 250 312 310 316 370 304 110 360 160 350 215 356 275 358 335 356 400 346 455 362 180 392 250 396 320 396 390 390')],
    ],
  },

  'sc-f2-l02-p1': {
    says: 'Chika holds up a big cob of corn.',
    place: 'back-yard',
    cast: [[400, 696, 1.8, person('chika', 'show', { face: 'licking', gaze: [1, -0.3], far: [60, 100, 'fist'], holdsFar: put(corn(), { k: 1.5, rot: 14 }) })]],
  },
  'sc-f2-l02-p3': {
    says: 'Dad roasts a big cob over the fire, and Chika waits.',
    place: 'yard',
    cast: [
      [490, 690, 1.2, GRILL], [490, 566, 1.5, COB], [500, 510, 1.3, smell()],
      [130, 686, 1.25, [put(stool(), { k: 1.7 }), person('papa', 'sit', { gaze: [1, 1], lean: 14, far: { at: [150, -160], hand: 'fist' }, holdsFar: put(stick(), { rot: 126 }) })]],
      [800, 686, 1.4, person('chika', 'clap', { face: 'licking', gaze: [1, 1] }), LEFT],
    ],
  },
  'sc-f2-l02-p4': {
    says: 'Chika drops grains from her cob for the hen.',
    place: 'yard',
    cast: [
      [240, 686, 1.65, person('chika', 'show', { gaze: [1, 1], lean: 10, far: [60, 84, 'fist'], holdsFar: put(COB, { at: [56, 0], rot: 8 }) })],
      [0, 0, 1.3, scatter(PIP, '410 390 426 430 404 464 430 510 396 520 460 524')],
      [760, 690, 1.6, hen('stand', { mouth: 'open' }), LEFT],
    ],
  },
  'sc-f2-l02-p5': {
    says: 'Chika holds out her cob, and the goat nibbles it.',
    place: 'yard',
    cast: [
      [180, 686, 1.65, person('chika', 'show', { face: 'glad', far: [66, 96, 'fist'], holdsFar: put(HALF_COB, { at: [62, -4], k: 1.1 }) })],
      [750, 684, 1.6, goat('stand', { mouth: 'open', gaze: [1, 0.4] }), LEFT],
    ],
  },
  'sc-f2-l02-p6': {
    says: 'Chika stares at her bare cob; the hen and the goat are content.',
    place: 'back-yard', closeUp: [340, 255, 1.65],
    cast: [
      [800, 600, 1.1, goat('stand', { eyes: 'happy', mouth: 'lick' }), LEFT], [640, 700, 1.1, hen('sit', { eyes: 'happy' }), LEFT],
      [240, 696, 1.8, person('chika', 'show', { face: 'surprised', gaze: [1, 0], far: [60, 100, 'fist'], holdsFar: put(BARE_COB, { rot: 12, k: 1.3 }) })],
    ],
  },
  'sc-f2-l02-p7': {
    says: 'Chika cries, and Dad shows her ten more cobs.',
    place: 'back-yard',
    cast: [
      [120, 690, 1.45, person('chika', 'stand', { face: 'crying' })],
      [460, 706, 1.3, mat(400, 'mat', 'red')],
      [460, 700, 1.05, scatter(corn(), '-152-140 -76-140 0-140 76-140 152-140 -152-20 -76-20 0-20 76-20 152-20')],
      [830, 690, 1.25, person('papa', 'stand', { face: 'glad', gaze: [1, 0.4], far: [56, 74, 'open'] }), LEFT],
    ],
  },
};
