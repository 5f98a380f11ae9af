/*
 * Draws a family caught by rain on the farm, a noisy pot that frightens Obi at night, and a duck
 * that steals a coin. Things that must look the same from one picture to the next, such as the
 * night window, the hopping pot and the hole in the soil, are built once and then placed by
 * SCENES. The list order of each cast is its painting order. Actors with LEFT are mirrored as a
 * whole, together with all they hold, and for that reason the coin exists in two forms.
 */
import { duck, hen } from '../../kit/animals/birds.ts';
import { dog } from '../../kit/animals/dog.ts';
import { rat } from '../../kit/animals/small-animals.ts';
import { box, oval, ovals, rays } from '../../kit/form.ts';
import { darker, lighter } from '../../kit/paint.ts';
import {
  type Actor,
  arrange,
  groundShadow,
  mark,
  mirrored,
  motif,
  put,
  scatter,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { CAST } from '../../kit/people/cast.ts';
import { eyesAt } from '../../kit/people/eyes.ts';
import { head } from '../../kit/people/head.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { egg, yam } from '../../kit/things/food.ts';
import { bed, openWindow } from '../../kit/things/furniture.ts';
import { lid, pot, potOnFire } from '../../kit/things/kitchen.ts';
import { CLOUD, cloud, moon, mound, puddle, rainfall } from '../../kit/things/outdoors.ts';
import { bang, flutter, noise, smell, speed, splash, thought } from '../../kit/things/signs.ts';
import { coin, hoe } from '../../kit/things/tools.ts';

/**
 * A pupil in a red top. `collar: undefined` is written out because the spread would otherwise
 * bring along the pupil's own collar, and leaving the key away would not remove it. All three rain
 * scenes with the boy use this copy, so he is recognised even with a pot down to his eyes.
 */
const EZE = { ...CAST.pupil, top: 'red', collar: undefined } as const;
/**
 * Drawn the right way up and then turned over as one piece. The rim spans y -102 to -91 and the
 * base is at -8; after the half turn, the 0.9 scale and the shift of -68, the rim's outer edge
 * lies at 91.8 - 68 = 23.8 and the base at 7.2 - 68 = -60.8, so the opening points down over the
 * eyes. One handle is drawn and mirrored. The handles come first so that the body covers their
 * ends, and the rim comes last to cover the body's upper edge.
 */
const POT_AS_HAT = put(
  [
    mirrored(shape('iron', 'M66-86C126-98 126-40 68-46L68-58C108-54 108-82 66-74Z')),
    shape('#62626A', 'M-72-94C-84-52-76-8-52-8L52-8C76-8 84-52 72-94Z', {
      shade: 14,
      inside: mark('M-80-24L80-24', 2),
    }),
    shape('stone', box(-90, -102, 180, 11, 5)),
  ],
  { at: [2, -68], rot: 180, k: 0.9 },
);
/**
 * Drawn in page units, so its actor is placed at 0, 0 with scale 1. It runs from x -20 to 980 and
 * down to 740, so that no edge of the mud shows inside the picture. The surface falls from y 430
 * on the left to 560 at x 560 and 640 at the right. The two children are placed and turned by 14
 * and 16 degrees to go with that fall, so a new curve needs new places for them.
 */
const MUDDY_SLOPE = shape('mud', 'M-20 430Q300 450 560 560Q760 630 980 640L980 740L-20 740Z', {
  inside: mark(
    'M30 500Q140 506 220 530M120 620Q260 630 380 676M520 660Q600 690 700 696',
    3,
    lighter('mud'),
  ),
});
/**
 * The pale face is smaller than the skin and shifted right and up, which makes the slice look
 * thick: 8 units of skin show on the left and 6 below, but only 2 on the right and above. The same
 * slice is held in the hand and scattered three times in the pot, so the food visibly comes from
 * there.
 */
const YAM_SLICE = [
  shape('yam-skin', oval(4, -20, 22, 19)),
  shape('cream', oval(7, -22, 17, 15), { width: 2.4 }),
];

/**
 * Holds its place as well as its drawing, so the window stays at the same spot on the wall through
 * all the night scenes. Scenes list it first, behind everybody. sa-f1-l07-p4, which has a
 * close-up, puts it under `fixed` and not in the cast. The Actor type is needed here: without it
 * the array would be inferred as a plain list and not as the tuple that a cast expects.
 */
const NIGHT_WINDOW: Actor = [
  820,
  284,
  1,
  [openWindow('navy'), put(moon(), { at: [6, -88], k: 0.8 })],
];
/**
 * The hop comes from the gap: the pot is tilted 8 degrees and lifted 12 units, while its shadow
 * stays level on the ground, outside the tilted group. The lid is turned -6 within that group, so
 * it ends up about 2 degrees off level and no longer lines up with the rim. The flutter marks are
 * mirrored to both sides of the pot and stay outside the tilt as well.
 */
const BUMPING_POT = [
  put([within(pot(null)), put(lid(), { at: [0, -106], rot: -6 })], { rot: 8, at: [0, -12] }),
  groundShadow(0, 80),
  mirrored(put(flutter(), { at: [120, -116], rot: -24 })),
];
/** Obi, Ada and the dog look out over the cloth of one bed. */
const HIDING = [
  bed().back,
  arrange([
    [74, -74, 0.85, dog('lie', { eyes: 'wide', shadow: false, neck: 172 })],
    [-136, -180, 0.95, head(CAST.obi, { face: 'scared', gaze: [1, 0] })],
    [-22, -180, 0.95, head(CAST.ada, { face: 'scared', gaze: [1, 0] })],
  ]),
  shape('teal', 'M-198-140Q-130-166-66-146Q-6-166 56-146Q110-140 156-120L160-46Q-20-34-198-46Z', {
    shade: 8,
    inside: motif('gold', ovals('-150-110 -80-116 -8-116 60-108 -116-72 -40-74 30-70 116-80', 9)),
  }),
];

/**
 * The dark inside is a smaller oval set 6 units lower. At the far edge 12 units of lighter soil
 * show, from -22 to -10, while at the near edge both ovals end at 22, so one seems to look down
 * into the hole. The heap lies to the left; with LEFT it moves to the right, away from the digger,
 * as in ph-L07-story-1 and sa-f2-l07-p3.
 */
const HOLE = [
  put(mound(), { at: [-130, 10], k: 0.7 }),
  shape('soil', oval(0, 0, 84, 22), { inside: solid(oval(0, 6, 70, 16), darker('soil', 0.5)) }),
];
/** For a duck that faces left, so that the figure on the coin is not mirrored. */
const COIN_FLIPPED = put(coin(), { flip: true });
/**
 * For the two scenes in which the duck runs to the right. The duck that faces left in sa-f2-l07-p4
 * repeats the offset 10, -4 but takes COIN_FLIPPED, because the coin's own flip and the mirrored
 * duck cancel out. Change the offset in both places, or the coin will slip in one of the bills.
 */
const COIN_IN_BILL = put(coin(), { at: [10, -4] });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-L07-story-1': {
    says: 'A man lifts a big yam out of the ground; a black cloud hangs over the farm.',
    place: 'farm',
    cast: [
      [770, 124, 2.3, solid(CLOUD, 'iron')],
      [610, 670, 1.3, HOLE, LEFT],
      [350, 690, 1.3, person('papa', 'stand', { face: 'surprised', gaze: [1, -1], lean: 10, tilt: -22, legs: [[-12, -8], [20, 2]], far: { at: [170, -250], hand: 'fist' }, holdsFar: put(yam(), { at: [14, 84], rot: -92, k: 1.25 }) })],
    ],
  },
  'ph-L07-story-2': {
    says: 'A girl and a boy slide down a muddy path in heavy rain.',
    place: 'storm',
    cast: [
      [0, 0, 1, MUDDY_SLOPE],
      [230, 510, 1.5, person('nkechi', 'slide', { face: 'surprised', shadow: false }), { rot: 14 }],
      [600, 630, 1.55, person(EZE, 'slide', { face: 'happy', shadow: false }), { rot: 16 }],
      [850, 670, 1.2, splash('mud')],
    ],
  },
  'ph-L07-story-3': {
    says: 'The boy walks through the rain with a cooking pot on his head, down to his eyes.',
    place: 'rain',
    cast: [
      [460, 700, 1.65, person(EZE, 'walk', { face: 'glad', gaze: [0.5, 0], hat: POT_AS_HAT, far: [60, 130, 'open'] })],
      [760, 650, 1.5, puddle()],
    ],
  },
  'ph-L07-story-4': {
    says: 'The family sits round the steaming pot and eats yam while it rains outside.',
    place: 'hut',
    cast: [
      [800, 290, 1.1, [openWindow('zinc'), put(cloud('cloud-dark'), { at: [0, -132], k: 0.7 }), put(rainfall(130, 90, 32), { at: [-58, -112] })]],
      [350, 580, 1.2, person('papa', 'floor', { arms: 'eat', face: 'happy', holdsFar: YAM_SLICE })],
      [570, 680, 1.2, potOnFire(scatter(YAM_SLICE, '-42 14 -4 8 34 14'))],
      [570, 430, 1.3, smell()],
      [140, 690, 1.4, person('nkechi', 'floor', { face: 'licking', arms: 'eat', holdsFar: YAM_SLICE })],
      [820, 690, 1.45, person(EZE, 'floor', { arms: 'eat', face: 'glad', holdsFar: YAM_SLICE }), LEFT],
    ],
  },

  'sa-f1-l07-p1': {
    says: 'Obi looks at a shut pot and thinks of a rat.',
    place: 'hut',
    cast: [
      NIGHT_WINDOW,
      [190, 690, 1.55, person('obi', 'hips', { face: 'worried', gaze: [1, 0.7], near: { toFace: [-62, 6], hand: 'rest', way: 160, bend: -1 } })],
      [490, 180, 1.45, thought(put(rat(), { at: [20, 36], k: 1 }))],
      [660, 684, 1.6, BUMPING_POT],
    ],
  },
  'sa-f1-l07-p3': {
    says: 'At night Obi hears a noise and sits up in bed.',
    place: 'hut',
    cast: [
      NIGHT_WINDOW,
      [410, 684, 1.7, within(bed(), put(person('obi', 'sitUp', { face: 'surprised', gaze: [1, 0], near: [-100, -140, 'open'], far: [104, 140, 'open'], shadow: false }), { at: [-84, -76] }))],
      [860, 480, 1.5, bang()], [790, 480, 1.3, noise(), LEFT],
    ],
  },
  'sa-f1-l07-p4': {
    says: 'Obi, Ada and the dog hide under the cloth and think of a big rat.',
    place: 'hut', closeUp: [450, 330, 1.35],
    fixed: [NIGHT_WINDOW],
    cast: [
      [450, 704, 1.7, HIDING],
      [480, 134, 1.15, thought(put(rat(), { at: [20, 36] }))],
    ],
  },
  'sa-f1-l07-p5': {
    says: 'The pot jumps about, and Ada points at it.',
    place: 'hut',
    cast: [
      NIGHT_WINDOW,
      [210, 684, 1.65, person('ada', 'point', { face: 'scared', gaze: [1, 0.5], lean: -6, far: [70, 80, 'point'] })],
      [670, 684, 1.75, BUMPING_POT],
    ],
  },
  'sa-f1-l07-p6': {
    says: 'The lid falls off the pot; two eyes look out of the dark.',
    place: 'hut',
    cast: [
      NIGHT_WINDOW,
      [370, 670, 2.3, [groundShadow(0, 90), within(pot(null), solid(oval(0, -99, 63, 11)), eyesAt('wide', [-12, 12], -101, [0.5, 0], 7))]],
      [740, 540, 2, lid(), { rot: 52 }],
      [0, 0, 1, mark('M450 370Q540 290 640 340M500 390Q550 344 616 370', 3)],
    ],
  },
  'sa-f1-l07-p7': {
    says: 'The hen sits snugly in the pot, and Obi laughs.',
    place: 'hut',
    cast: [
      NIGHT_WINDOW,
      [220, 684, 1.6, person('obi', 'shrug', { face: 'happy' })],
      [600, 680, 1.8, [groundShadow(0, 90), within(pot(null), put(hen('sit', { mouth: 'open', shadow: false }), { at: [0, -70], flip: true }))]],
      [850, 690, 1.2, lid()],
    ],
  },

  'sa-f2-l07-p1': {
    says: 'A duck runs off with a coin in its bill.',
    place: 'farm',
    cast: [
      [230, 470, 1.5, speed()],
      [470, 680, 3, duck('run', { inMouth: COIN_IN_BILL })],
    ],
  },
  'sa-f2-l07-p3': {
    says: 'Titi digs with a hoe and finds a coin in the soil.',
    place: 'farm',
    cast: [
      [660, 650, 1.6, HOLE, LEFT],
      [680, 610, 2.4, coin()], [680, 600, 1, mark(rays(5, 72, 102, 110, 230), 4, 'amber')],
      [300, 684, 1.8, person('titi', 'bend', { face: 'surprised', gaze: [1, 1], lean: 28, tilt: -14, near: { at: [44, -118], hand: 'fist' }, far: { at: [84, -104], hand: 'fist' }, holdsFar: put(hoe(), { rot: 48, flip: true, k: 0.9 }) })],
    ],
  },
  'sa-f2-l07-p4': {
    says: 'The duck snaps up the coin before Titi can take it.',
    place: 'farm', closeUp: [440, 390, 1.35],
    cast: [
      [500, 680, 1.1, HOLE],
      [190, 670, 1.7, person('titi', 'kneel', { face: 'surprised', gaze: [1, 0.3], far: [70, 96, 'open'] })],
      [740, 670, 2.1, duck('flap', { inMouth: put(COIN_FLIPPED, { at: [10, -4] }) }), LEFT],
    ],
  },
  'sa-f2-l07-p5': {
    says: 'Titi and Obi run after the duck and shout.',
    place: 'farm',
    cast: [
      [150, 640, 1.3, person('obi', 'run', { face: 'calling' })],
      [410, 690, 1.45, person('titi', 'run', { face: 'scolding', gaze: [1, 0.4], far: [76, 92, 'open'] })],
      [750, 680, 1.5, duck('run', { inMouth: COIN_IN_BILL, gaze: [-1, 0] })],
    ],
  },
  'sa-f2-l07-p6': {
    says: 'The duck quacks, and an egg pops out behind it.',
    place: 'farm',
    cast: [
      [520, 670, 2.7, duck('flap', { mouth: 'open', eyes: 'wide' }), { rot: 8 }],
      [830, 340, 1.2, noise()],
      [190, 650, 3, egg(), { rot: -20 }],
      [260, 560, 1, speed(), { flip: true, rot: 20 }],
    ],
  },
  'sa-f2-l07-p7': {
    says: 'Titi holds up the egg; the coin is in the belly of the duck.',
    place: 'farm',
    cast: [
      [240, 684, 1.7, person('titi', 'show', { face: 'glad', gaze: [1, 0], far: [60, 130, 'rest'], holdsFar: put(egg(), { at: [8, -6], k: 1.3 }) })],
      [720, 680, 2.3, [duck('stand', { eyes: 'happy' }), put(COIN_FLIPPED, { at: [34, -58], k: 0.85 })], LEFT],
    ],
  },
};
