/*
 * Draws scenes of a loaded van, a shared meal, and a rat in a biscuit tin. The van is the largest
 * prop: `openVan` shrinks the driver it is given and sets it in the window, but shows the load
 * unscaled in the side opening, so a load is laid out in the van's own coordinates. The goat on
 * the roof and the arm waving from the window come after the van in the same drawing, so they are
 * painted over it and move, scale and tilt with it.
 */
import type { FourLegActing } from '../../kit/animals/four-legs.ts';
import { goat } from '../../kit/animals/goat.ts';
import { rat } from '../../kit/animals/small-animals.ts';
import { bone, box, oval, ovals } from '../../kit/form.ts';
import { lighter } from '../../kit/paint.ts';
import {
  arrange,
  type Drawing,
  groundShadow,
  mark,
  motif,
  put,
  scatter,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { bust, waistUp } from '../../kit/people/bust.ts';
import { CAST } from '../../kit/people/cast.ts';
import { dressedArm } from '../../kit/people/limbs.ts';
import { person } from '../../kit/people/person.ts';
import { POSES } from '../../kit/people/poses.ts';
import { BUILDS, skeleton } from '../../kit/people/skeleton.ts';
import { fence } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { marketBag, schoolBag, tiedSack } from '../../kit/things/containers.ts';
import { crumb } from '../../kit/things/food.ts';
import { bed, mat, rolledMat, stool } from '../../kit/things/furniture.ts';
import { bowl, lid, pot, potOnFire, spoon, tin } from '../../kit/things/kitchen.ts';
import { fullMoon } from '../../kit/things/outdoors.ts';
import { gust, smell, snores, speed } from '../../kit/things/signs.ts';
import { wheel } from '../../kit/things/vehicles.ts';

/** 600 long and 350 high, with the side door open; the load stands at y -84, the driver's head is at (150, -240). */
const openVan = (driver?: Drawing, load?: Drawing) => [
  groundShadow(0, 310),
  shape(
    'teal',
    'M-300-320Q-300-350-270-350L190-350Q220-350 230-320L268-176Q304-166 304-126L304-48L-300-48Z',
    {
      shade: 8,
      inside: mark('M66-350L66-50M84-146L112-146', 2.4),
    },
  ),
  shape(lighter('teal', 0.8), box(-278, -326, 326, 246, 12), { inside: load }),
  shape('glass', 'M82-332L208-332L248-172L82-172Z', {
    inside: put(driver, { at: [156, -146], k: 0.76 }),
  }),
  shape('moon', oval(292, -124, 10, 15)),
  shape('metal', box(260, -66, 56, 20, 9)),
  scatter(wheel(), '-190-40 180-40'),
];
/**
 * Drawn at full size about its own origin, because `openVan` scales the driver by 0.76 and moves
 * it to 156, -146 behind the glass. Scenes that need another face pass a `bust` of their own.
 */
const COOK = bust('cook', { face: 'glad' });
/**
 * A log reaches 12 either side of its middle and the three lie 25 apart, so they all but touch,
 * and the lowest, at -12, rests on y 0. The pale oval covers the log's right end as the cut face.
 */
const FIREWOOD = scatter(
  [shape('wood-dark', bone([-46, 0], [40, 0], 12)), shape('wood-light', oval(42, 0, 9, 12))],
  '0-12 -4-37 4-62',
);
/**
 * These are van coordinates, within the opening from x -278 to 48 and y -326 to -80. Wood and
 * stool stand at -84, and the pot is 88 higher, on top of the stool, so a new scale for the stool
 * means a new height for the pot.
 */
const LOAD = arrange([
  [-200, -172, 0.68, [within(pot()), put(lid(), { at: [0, -100] })]],
  [-40, -84, 1.3, FIREWOOD],
  [-200, -84, 1.55, stool()],
]);
/**
 * The van's roof line is at y -350, so the goat's ground level is set there and its ground shadow
 * is off. Keep it in the same cast entry as the van: the tilt of -4 in the driving-off scene then
 * turns both together.
 */
const roofGoat = (acting: FourLegActing) =>
  put(goat('lie', { shadow: false, ...acting }), { at: [-70, -350] });
/**
 * Both hands hold one spoon, which belongs to the far hand. The near hand is 36 back and 16 up
 * from it, close to the shaft, so the two must move together. From x 180 at scale 1.22 the spoon's
 * end comes to about 431, 435; the other cook stands equally far from the pot's middle at 480, so
 * the pair mirror each other.
 */
const stirring = (who: 'mama' | 'teacher') =>
  person(who, 'stand', {
    face: 'glad',
    gaze: [1, 1],
    lean: 8,
    farInFront: true,
    far: { at: [120, -268], hand: 'fist' },
    near: { at: [84, -284], hand: 'fist' },
    holdsFar: shape('wood-light', bone([-56, -40], [86, 62], 6, 9)),
  });

/**
 * The heights suit a tin whose mouth is at about y -64: with a radius of 15, the biscuits at -70
 * and -74 overlap the rim and stand out above it.
 */
const SNACKS = scatter(
  [shape('cake', oval(0, 0, 15)), solid(ovals('-5-4 6-2 -1 6', 1.8))],
  '-12-70 14-74',
);
/**
 * The biscuits come second, so they show whole in front of the rim.
 */
const SNACK_TIN = [tin(), SNACKS];
/**
 * The bite is the notch on the right, between 20, 2 and 14, -14, and the dots keep clear of it.
 * The eating scene flips the biscuit to turn the bite towards the rat.
 */
const BISCUIT = [
  shape('cake', 'M14-14C-10-34-34 0-12 16C0 24 18 16 20 2Q6 2 8-6Q14-6 14-14Z'),
  solid(ovals('-8-6 -8 6 3 9', 1.8)),
];
/**
 * The dark oval is the empty mouth. In the last rat scene the tin, the rat and a metal strip for
 * the near rim are painted in that order. Tin and strip share 650, 660 and scale 2.7; if only one
 * moves, the rat no longer seems to lie in the tin.
 */
const OPEN_TIN = [tin(), solid(oval(0, -64, 22, 5), 'tyre')];
/** The tin looks out of the roll. */
const TIN_IN_MAT = [rolledMat(), put(tin(), { at: [92, -34], rot: 112, k: 0.85 })];
/**
 * The copy of `CAST.papa` gets a smaller size to fit the bed, and Dad keeps his usual size where
 * he stands or kneels. The scene adds the snores itself.
 */
const RESTING_DAD = within(
  bed('purple'),
  put(
    person({ ...CAST.papa, size: 0.74 }, 'lie', {
      face: 'asleep',
      shadow: false,
      near: [0, 0, 'rest'],
    }),
    { at: [-6, -70] },
  ),
);
/**
 * The belly is painted over the plain rat. Its centre is 34 up and its half-height is 34, so it
 * ends at y 0, the rat's own ground level.
 */
const FULL_RAT = [
  rat({ eyes: 'closed' }),
  shape('stone', oval(-20, -34, 38, 34), { inside: motif('cream', oval(-16, -20, 26, 20)) }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc04-van': {
    says: 'A van with bags on its roof stops at the house; Uncle waves from it, and Ada runs to meet him.',
    place: 'yard',
    cast: [
      [650, 670, 1, [
        arrange([[-180, -348, 0.7, within(marketBag())], [-40, -348, 0.62, tiedSack()], [100, -396, 1, schoolBag('red')]]),
        openVan(put(waistUp('man', 'stand', { face: 'glad' }), { at: [0, 86] }), arrange([[-190, -84, 1.05, bust('teacher', { face: 'glad' })], [-50, -70, 0.95, bust('ugo', { face: 'happy' })]])),
        put(dressedArm(CAST.man, BUILDS.man, skeleton(BUILDS.man, POSES.wave).arms[1], undefined), { at: [170, -100], k: 0.76 }),
      ], LEFT],
      [160, 696, 1.15, person('ada', 'run', { face: 'glad', far: [100, 140, 'open'] })],
    ],
  },
  'ph-sc04-cook': {
    says: 'Mama and Aunty stir a very big pot on a wood fire.',
    place: 'yard',
    cast: [[480, 690, 1.7, potOnFire()], [480, 380, 1.4, smell()], [180, 686, 1.22, stirring('mama')], [780, 686, 1.22, stirring('teacher'), LEFT]],
  },
  'ph-sc04-mat': {
    says: 'Uncle carries a pot out of the door while Ada unrolls a long mat.',
    place: 'day',
    cast: [
      [0, 0, 1, [shape('mud-wall', box(-10, 100, 330, 520, 0)), shape('zinc', 'M-10 30L300 30L370 116L-10 116Z'), shape('cream', box(50, 160, 200, 460, 2))]],
      [170, 670, 1.12, person('man', 'walk', { face: 'glad', hugs: put(within(pot()), { at: [96, 150], k: 0.85 }), near: { to: [8, 62], hand: 'fist' }, far: { to: [100, 62], hand: 'fist', way: 180 } })],
      [540, 700, 1.25, rolledMat()],
      [860, 690, 1.4, person('ada', 'kneel', { face: 'glad', gaze: [1, 1], lean: 26, tilt: -16, near: { at: [96, -80], hand: 'open' }, far: { at: [110, -116], hand: 'open' } }), LEFT],
    ],
  },
  'ph-sc04-moon': {
    says: 'Ada, Uncle and Mama eat on the mat; Ada points to the full moon over the fence.',
    place: 'dusk', scenery: put(fence(41), { at: [-10, 500] }),
    cast: [
      [760, 150, 1.6, fullMoon()], [470, 712, 1.1, mat(820)],
      [170, 660, 1.15, person('man', 'floor', { arms: 'eat', face: 'glad', gaze: [1, -1] })],
      [390, 640, 1.15, person('mama', 'floor', { face: 'glad', gaze: [1, -1], tilt: -8 })],
      [640, 680, 1.3, person('ada', 'floor', { face: 'glad', gaze: [0.6, -1], tilt: -14, farInFront: false, far: [118, 146, 'point'] })],
      [300, 700, 1.1, bowl('palm-oil')], [490, 700, 1.1, bowl('rice')],
    ],
  },

  'sc-f1-l04-p1': {
    says: 'A red tin looks out of a rolled mat, and a rat sniffs at it.',
    place: 'hut',
    cast: [[330, 640, 1.9, TIN_IN_MAT], [780, 690, 1.5, rat({ gaze: [1, -1] }), { flip: true, rot: -16 }]],
  },
  'sc-f1-l04-p3': {
    says: 'Dad licks his lips at a red tin of biscuits.',
    place: 'hut',
    cast: [[360, 700, 1.35, person('papa', 'stand', { face: 'licking', gaze: [1, 0.3], far: { at: [120, -240], hand: 'rest', way: 90 }, holdsFar: put(SNACK_TIN, { at: [14, -6], k: 1.7 }) })]],
  },
  'sc-f1-l04-p4': {
    says: 'Dad kneels and pushes the tin into a rolled mat.',
    place: 'hut',
    cast: [[300, 680, 1.55, TIN_IN_MAT], [740, 690, 1.35, person('papa', 'kneel', { face: 'glad', lean: 34, tilt: -20, gaze: [1, 1], near: { at: [100, -70], hand: 'open', way: 70 }, far: { at: [140, -130], hand: 'rest' } }), LEFT]],
  },
  'sc-f1-l04-p5': {
    says: 'Dad lies asleep, and a rat runs to the mat.',
    place: 'hut',
    cast: [[460, 490, 1.3, RESTING_DAD], [280, 230, 1.5, snores()], [210, 700, 1.1, TIN_IN_MAT], [600, 690, 1.9, rat(), LEFT], [840, 660, 1.2, speed(), LEFT]],
  },
  'sc-f1-l04-p6': {
    says: 'The rat eats a biscuit beside the open tin.',
    place: 'hut', closeUp: [600, 480, 1.6],
    cast: [
      [170, 530, 0.9, rolledMat()], [850, 660, 2.6, OPEN_TIN],
      [450, 660, 2.9, [put(BISCUIT, { at: [78, -14], flip: true }), rat({ eyes: 'happy' })]], [0, 0, 1.6, scatter(crumb(), '390 430 420 436 456 428')],
    ],
  },
  'sc-f1-l04-p7': {
    says: 'Dad has unrolled the mat: the rat sleeps in the empty tin, with a round tummy.',
    place: 'hut',
    cast: [
      [650, 710, 1.1, mat(500, 'mat', 'red')],
      [650, 660, 2.7, OPEN_TIN], [640, 506, 1.7, FULL_RAT], [650, 660, 2.7, shape('metal', 'M-26-64Q0-52 26-64L26-54Q0-42-26-54Z')], [620, 340, 1.3, snores()],
      [236, 690, 1.3, person('papa', 'shrug', { face: 'surprised', gaze: [1, 0.8], tilt: 6 })],
    ],
  },

  'sc-f2-l04-p1': {
    says: 'Dad stands proudly by his big van.',
    place: 'road',
    cast: [[590, 660, 1.1, openVan()], [140, 696, 1.15, person('papa', 'wave', { face: 'glad' })]],
  },
  'sc-f2-l04-p3': {
    says: 'Dad shows the cook the open door of his van.',
    place: 'road',
    cast: [
      [570, 640, 1.1, openVan()],
      [130, 700, 1.1, person('cook', 'walk', { face: 'glad', holdsFar: spoon() })],
      [700, 704, 1.1, person('papa', 'stand', { face: 'glad', far: [60, 90, 'open'] }), LEFT],
    ],
  },
  'sc-f2-l04-p4': {
    says: 'A pot, a stool and wood are in the van, behind the cook.',
    place: 'road',
    cast: [[474, 690, 1.45, openVan(COOK, LOAD)]],
  },
  'sc-f2-l04-p5': {
    says: 'A goat lies on the roof of the full van.',
    place: 'road', closeUp: [540, 265, 1.4],
    cast: [[480, 696, 1.22, [openVan(bust('cook', { face: 'surprised', gaze: [-0.4, -1] }), LOAD), roofGoat({ eyes: 'happy' })]]],
  },
  'sc-f2-l04-p6': {
    says: 'The cook zooms off in the van, with the goat on its roof.',
    place: 'road',
    cast: [[590, 670, 1.1, [openVan(bust('cook', { face: 'happy' }), LOAD), roofGoat({ eyes: 'wide' })], { rot: -4 }], [210, 400, 2, speed()], [210, 520, 2, speed()], [250, 630, 1.4, gust(), LEFT]],
  },
  'sc-f2-l04-p7': {
    says: 'Dad runs after the van, which is far down the road.',
    place: 'road',
    cast: [
      [770, 600, 0.56, [openVan(COOK), roofGoat({ looksBack: true })]], [580, 520, 1.1, speed()],
      [250, 690, 1.25, person('papa', 'run', { face: 'calling', far: [100, 130, 'open'] })],
    ],
  },
};
