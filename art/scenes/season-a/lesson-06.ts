/*
 * Draws a girl who mistakes a stranger for her mother at the market, a frog that moves from eggs
 * to cup to bag, and a fish that bites a chin. Costumes and composed props come first, and SCENES
 * sets them out in painting order, back to front. Several joins between separate actors are
 * matched by hand. In ph-L06-story-4 the arm at 107, 529 belongs to the girl in the bus, since 10
 * + 84 x 1.15 = 106.6 and 690 - 140 x 1.15 = 529; move the bus and the arm must move too.
 */
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { frog, frogFoot } from '../../kit/animals/frog.ts';
import { fish } from '../../kit/animals/small-animals.ts';
import { box, chain, join, oval, ovals } from '../../kit/form.ts';
import {
  arrange,
  type Drawing,
  mark,
  mirrored,
  motif,
  put,
  scatter,
  shape,
  within,
} from '../../kit/pen.ts';
import { bust, waistUp } from '../../kit/people/bust.ts';
import { CAST } from '../../kit/people/cast.ts';
import { crowd } from '../../kit/people/crowd.ts';
import { eyesAt } from '../../kit/people/eyes.ts';
import { dressedArm } from '../../kit/people/limbs.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { POSES } from '../../kit/people/poses.ts';
import { BUILDS, skeleton } from '../../kit/people/skeleton.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { basket, marketBag } from '../../kit/things/containers.ts';
import { egg, yam } from '../../kit/things/food.ts';
import { table } from '../../kit/things/furniture.ts';
import { brimmedHat } from '../../kit/things/hats.ts';
import { cup } from '../../kit/things/kitchen.ts';
import { noise, smell } from '../../kit/things/signs.ts';
import { bus } from '../../kit/things/vehicles.ts';

/**
 * The mix-up in the story rests on this one pattern: mother and stranger both take it, so a change
 * here keeps them alike. Giving either woman her own cloth would leave the girl's mistake without
 * a reason. `as const` keeps the two values as literal types.
 */
const BLUE_CLOTH = { bottom: 'blue', print: 'dots' } as const;
/**
 * The cloth is spread after the cast entry, so its `bottom` and `print` win and the rest of her
 * stays as it was. The bus scene spreads this once more to add an afro and a red hat of 2.1 times
 * the usual size, big enough to be seen above the crowd, and she still wears the blue cloth.
 */
const MAMA = { ...CAST.mama, ...BLUE_CLOTH };
/**
 * Everything but the lower cloth comes from the trader, so seen from the waist up she is clearly
 * another woman. She appears in the second and third story scenes, and in the third she stands in
 * one picture with MAMA.
 */
const STRANGER = { ...CAST.trader, ...BLUE_CLOTH };
/**
 * The fist that grips the wrapper in the first two story scenes. It is fixed to the girl and not
 * to the woman, so the two meet only because they stand 180 and 190 units apart at scales of 1.25
 * and 1.3; move either and check the grip. Both scenes spread it first and then add face and gaze,
 * and a `far` given after it would let go of the cloth.
 */
const HOLDS_CLOTH: Acting = { far: { at: [96, -150], hand: 'fist' } };
/** Drawn again over the side of the bus, so that it reaches out of the window. */
const POINTING_ARM = dressedArm(
  CAST.chika,
  BUILDS.child,
  skeleton(BUILDS.child, { ...POSES.point, far: [90, 104, 'point'] }).arms[1],
  false,
);
/**
 * Layers a market seller from back to front: the bust, a straw panel from y -110 down to -6 that
 * closes the space below it, the table, and the ware on top. The bust has no lower body, so
 * without the panel there would be a hole under the table top. The ware is painted last, so it
 * stands in front of the seller. A scale of 1.05 in the scene brings it to 0.8 x 1.05 = 0.84.
 */
const selling = (who: 'grandpa' | 'teacher', ware: Drawing) => [
  put(bust(who), { at: [0, -140] }),
  shape('straw', box(-100, -110, 200, 104, 0)),
  table(250),
  put(ware, { at: [0, -146], k: 0.8 }),
];

/**
 * Seven eggs, three in the upper row and four in the lower. The string holds x y pairs in which a
 * minus sign can also part two numbers, so '-34-84' means x -34, y -84. The lower row is listed
 * last and overlaps the upper one, and the front of the basket covers what hangs below its rim.
 */
const EGGS = within(basket(), scatter(egg(), '-34-84 0-88 34-84 -52-58 -18-54 18-54 52-58'));
/**
 * The basket stands 122 units above the ground line, on the table top, so a change of table height
 * has to be carried over to this number. It is kept without the frog because sa-f1-l06-p5 needs
 * the table after the frog has hopped away.
 */
const EGG_TABLE = [table(240), put(EGGS, { at: [0, -122] })];
/**
 * The frog's height is the sum of two others: the basket is raised by 122 and the frog sits 118
 * above the foot of the basket, as in sa-f1-l06-p1, which gives 240. Change one and this must
 * follow. `shadow: false` stands after the spread, so no caller can switch on a ground shadow in
 * mid-air. The flip turns the frog towards Ada, who stands on its left.
 */
const frogOnEggs = (acting: AnimalActing) => [
  EGG_TABLE,
  put(frog('sit', { ...acting, shadow: false }), { at: [0, -240], flip: true }),
];
/**
 * Takes the usual man, gives him an orange top and switches his stripes off. The same costume in
 * both cup scenes is what tells the reader that the man who slept on his feet is the one with the
 * frog on his lip.
 */
const TEA_DRINKER = { ...CAST.man, top: 'orange', stripes: false } as const;
/**
 * Each scene scales it again to make up for a different figure size. In sa-f1-l06-p5 it comes to
 * 1.3 x 1.4 x 1.35, about 2.46, and in sa-f1-l06-p6 to 1.3 x 0.8 x 2.4, about 2.50, so the cup
 * stays nearly the same size on the page although the man is drawn much larger. If a man's scale
 * changes, the inner factor should change with it.
 */
const CUP = put(cup('white', 'brown'), { at: [48, 36], k: 1.3, flip: true });
/** Seen from the front; its forefeet hold on at (0, 0). */
const HANGING_FROG = [
  mirrored(
    shape(
      'green',
      join(
        chain('16 112 42 130 24 164', 10, 5),
        frogFoot([24, 164], 30),
        chain('22 76 52 44 16 8', 5),
        frogFoot([16, 8], 214),
      ),
    ),
  ),
  shape('green', join(oval(0, 94, 27, 32), oval(0, 60, 36, 22), ovals('-17 40 17 40', 13)), {
    inside: motif('cream', oval(0, 100, 16, 20)),
  }),
  eyesAt('open', [-17, 17], 40, [0, -0.6], 8),
  mark('M-24 60Q0 78 24 60'),
];

/**
 * The two fish lie still with closed eyes, unlike the lively one, which is a separate actor. In
 * sa-f2-l06-p1 that one is drawn at 2.6 while these come to 0.8 x 1.5 = 1.2, so it is more than
 * twice their size. They are painted after the table and therefore lie on it.
 */
const FISH_TABLE = [
  table(340),
  scatter(put(fish({ eyes: 'closed' }), { k: 0.8 }), '-76-152 80-152'),
];
/** Hangs from the chin by its teeth; measured from the neck. */
const FISH_ON_CHIN = put(fish({ teeth: true }), { at: [54, 46], rot: -134, k: 0.85 });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-L06-story-1': {
    says: 'A small girl holds the blue wrapper of her mother in a crowded market.',
    place: 'market',
    scenery: put(crowd(18), { at: [480, 560], k: 0.55 }),
    cast: [
      [150, 600, 1.05, selling('grandpa', fish())],
      [810, 600, 1.05, selling('teacher', yam()), LEFT],
      [570, 690, 1.25, person(MAMA, 'stand', { gaze: [1, 0.9], tilt: 8, far: [-10, -70, 'rest'] }), LEFT],
      [390, 696, 1.25, person('chika', 'stand', { ...HOLDS_CLOTH, face: 'glad', gaze: [1, -0.8] })],
      [480, 746, 0.72, crowd(12, 2)],
    ],
  },
  'ph-L06-story-2': {
    says: 'The girl looks up in surprise: the woman in the same blue cloth is a stranger.',
    place: 'market',
    cast: [
      [140, 680, 1, [table(250), put(fish(), { at: [0, -160], k: 1.15 })]],
      [830, 690, 1.25, within(basket(), arrange([[-30, -100, 0.75, yam(), { rot: 70 }], [34, -98, 0.75, yam(), { rot: -64 }]]))],
      [580, 690, 1.3, person(STRANGER, 'hips', { face: 'surprised', gaze: [1, 1], tilt: 10 }), LEFT],
      [390, 696, 1.3, person('chika', 'stand', { ...HOLDS_CLOTH, face: 'surprised', gaze: [1, -1], tilt: -16, near: [-50, -120, 'open'] })],
    ],
  },
  'ph-L06-story-3': {
    says: 'The stranger and the girl call, each with a hand at her mouth, and the mother comes running.',
    place: 'market',
    cast: [
      [130, 684, 1.25, person(STRANGER, 'call', { face: 'calling', near: [-19, -8, 'rest'], far: { toFace: [58, 58], hand: 'open', way: 160, upper: 44 } })],
      [350, 704, 1.25, person('chika', 'call', { face: 'calling', near: [-30, -20, 'rest'], far: { toFace: [58, 58], hand: 'open', way: 160, upper: 54 } })],
      [270, 210, 1.2, noise()], [480, 440, 1, noise()],
      [770, 670, 1.15, person(MAMA, 'run', { face: 'glad', gaze: [1, 0.4], legs: [[-22, -60, 70], [46, 14, -14]], far: [80, 120, 'open'] }), LEFT],
    ],
  },
  'ph-L06-story-4': {
    says: 'The girl looks out of a bus and points at a huge red hat above the market crowd.',
    place: 'market',
    cast: [
      [10, 690, 1.15, within(bus(), put(waistUp('chika', 'stand', { face: 'glad', gaze: [1, 0], far: [0, 0, 'rest'] }), { at: [84, -140] }))],
      [107, 529, 1.15, POINTING_ARM],
      [710, 680, 1.15, person({ ...MAMA, hair: 'afro', hat: put(brimmedHat(), { k: 2.1, at: [0, -16] }) }, 'wave', { face: 'glad', gaze: [1, 0], far: [60, 130, 'open'] }), LEFT],
      [690, 740, 0.95, crowd(6, 1)],
    ],
  },

  'sa-f1-l06-p1': {
    says: 'A frog sits on top of a basket of eggs.',
    place: 'market',
    cast: [[480, 690, 2.6, [EGGS, put(frog('sit', { shadow: false }), { at: [0, -118] })]]],
  },
  'sa-f1-l06-p3': {
    says: 'Ada holds up an egg to sell; the frog sits on top of her basket of eggs.',
    place: 'market',
    cast: [
      [620, 684, 1.5, frogOnEggs({})],
      [260, 684, 1.6, person('ada', 'show', { face: 'glad', gaze: [0, 0], far: [56, 140, 'rest'], holdsFar: put(egg(), { at: [6, -6], k: 1.1 }) })],
    ],
  },
  'sa-f1-l06-p4': {
    says: 'Ada scolds the frog on her eggs and points away.',
    place: 'market',
    cast: [
      [650, 684, 1.5, frogOnEggs({ eyes: 'happy' })],
      [270, 684, 1.6, person('ada', 'hips', { face: 'scolding', gaze: [1, -0.6], lean: 8, tilt: -14, far: [96, 120, 'point'] })],
    ],
  },
  'sa-f1-l06-p5': {
    says: 'The frog hops off the eggs and lands in the cup of a man, whose eyes are shut.',
    place: 'market',
    cast: [
      [170, 690, 1.15, EGG_TABLE],
      [0, 0, 1, mark('M190 380Q230 170 370 170M226 380Q256 210 360 204', 3)],
      [790, 700, 1.35, person(TEA_DRINKER, 'stand', { face: 'asleep', tilt: -8, far: { to: [70, 78], hand: 'fist' }, holdsFar: put(CUP, { k: 1.4 }) }), LEFT],
      [480, 226, 1.2, frog('leap', { mouth: 'open' }), { rot: 62 }],
    ],
  },
  'sa-f1-l06-p6': {
    says: 'The man has sipped from his cup, and the frog hangs on his lip.',
    place: 'market',
    cast: [
      [420, 724, 2.4, waistUp(TEA_DRINKER, 'stand', { face: 'surprised', gaze: [0, 1], near: [-40, -160, 'open'], far: { to: [74, 46], hand: 'fist' }, holdsFar: put(CUP, { k: 0.8 }) })],
      [444, 372, 1.55, HANGING_FROG],
    ],
  },
  'sa-f1-l06-p7': {
    says: 'Ada scolds and holds her bag open, and the frog jumps into it.',
    place: 'market',
    cast: [
      [440, 660, 1.5, within(marketBag())],
      [250, 684, 1.65, person('ada', 'hips', { face: 'scolding', gaze: [1, -0.2], far: { at: [96, -150], hand: 'fist' } })],
      [610, 340, 1.5, frog('leap'), { flip: true, rot: 50 }],
    ],
  },

  'sa-f2-l06-p1': {
    says: 'A big fish with sharp teeth jumps up from the table of a shop.',
    place: 'shop',
    cast: [
      [480, 690, 1.5, FISH_TABLE],
      [490, 240, 2.6, fish({ teeth: true }), { rot: -14 }],
    ],
  },
  'sa-f2-l06-p3': {
    says: 'Chidi calls out beside the table of fish in his shop.',
    place: 'shop',
    cast: [
      [260, 684, 1.7, person('chidi', 'hips', { face: 'calling', gaze: [1, 0], far: [70, 104, 'open'] })],
      [680, 690, 1.35, FISH_TABLE],
    ],
  },
  'sa-f2-l06-p4': {
    says: 'A girl sniffs at a fish on the table, and Chidi looks on.',
    place: 'shop',
    cast: [
      [800, 680, 1.55, person('chidi', 'hips', { gaze: [1, 0.5] }), LEFT],
      [200, 684, 1.7, person('nkechi', 'bend', { face: 'asleep', lean: 38, tilt: -16, near: [-50, -20, 'rest'], far: [-10, -10, 'rest'] })],
      [500, 690, 1.25, [table(270), put(fish({ eyes: 'closed' }), { at: [-10, -160], k: 1.1, flip: true })]],
      [500, 424, 1.2, smell(), { rot: -56 }],
    ],
  },
  'sa-f2-l06-p5': {
    says: 'The fish flips off the table and lands on the chin of Chidi.',
    place: 'shop',
    cast: [
      [220, 690, 1.2, table(270)],
      [0, 0, 1, mark('M190 500Q240 350 420 390M230 500Q280 390 410 426', 3)],
      [680, 684, 1.8, person('chidi', 'recoil', { face: 'surprised', gaze: [1, 0.8], far: [10, 30, 'open'] }), LEFT],
      [590, 380, 1.6, fish({ mouth: 'open' }), { rot: -30 }],
    ],
  },
  'sa-f2-l06-p6': {
    says: 'The fish hangs on to the chin of Chidi with its thin teeth.',
    place: 'shop',
    cast: [
      [420, 860, 2.5, person('chidi', 'stand', { face: 'worried', gaze: [0.7, 1], near: [-70, -140, 'open'], far: [4, 4, 'rest'], hugs: FISH_ON_CHIN })],
    ],
  },
  'sa-f2-l06-p7': {
    says: 'The girl laughs and points at the fish, which still hangs from the chin of Chidi.',
    place: 'shop',
    cast: [
      [270, 684, 1.65, person('nkechi', 'point', { face: 'happy', tilt: -6 })],
      [680, 684, 1.7, person('chidi', 'shrug', { face: 'worried', gaze: [1, 0.3], tilt: 0, far: [4, 4, 'rest'], hugs: FISH_ON_CHIN }), LEFT],
    ],
  },
};
