// Chika Finds Her Voice

import { goat } from '../../kit/animals/goat.ts';
import { bone, join } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { motif, partsOf, put, scatter, shape, solid } from '../../kit/pen.ts';
import { CAST } from '../../kit/people/cast.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { schoolBag } from '../../kit/things/containers.ts';
import { bench, doorway } from '../../kit/things/furniture.ts';
import { noise, questionMark, speed } from '../../kit/things/signs.ts';
import { blackboard, bookPile, chalk, chalkedAbc, schoolHouse } from './props/school.ts';

/**
 * The negative x puts the bag behind a figure that faces right, and it turns with her because it
 * is handed over as `onBack`. The pages that show her holding the bag in front of her face do not
 * use this drawing but build their own, so a new colour has to be set in both places, and in the
 * cover's caption, which calls the bag red.
 */
const BAG_ON_BACK = put(schoolBag('red'), { at: [-48, 46], k: 1.05 });
/**
 * Three layers make her hide: Chika, then the bag over her face, then her fingers over the bag.
 * Her real hands are painted with her and end up under the bag, so without the last layer nothing
 * would seem to hold it. Each hand is three bars 9 apart with a radius of 4.5, so they just touch.
 * The hands are at x -44 and 54, which is 49 to either side of the bag's centre at 5; move the bag
 * and they must follow. `slice(1)` relies on the handle being the bag's first piece.
 */
const CHIKA_BEHIND_BAG = [
  person('chika', 'stand', {
    face: 'worried',
    gaze: [1, 0],
    near: { to: [-56, 40], hand: 'rest', way: 170, upper: -34, thumbDown: true },
    far: { to: [66, 40], hand: 'rest', way: 190, upper: 44 },
  }),
  // Without its handle, which would lie across her eyes.
  put(partsOf(schoolBag('red')).slice(1), { at: [5, -166], k: 1.3 }),
  scatter(
    shape(CAST.chika.skin, join(...times(3, i => bone([-9, i * 9], [9, i * 9], 4.5))), {
      width: 4.4,
    }),
    '-44-190 54-190',
  ),
];
/**
 * Spread this first and add `face` or `gaze` after it, since later keys win. Naming the type
 * matters: it checks the keys here, and it keeps `far` from being widened to a plain array of
 * strings and numbers. Obi on his bench does not use it, because his far hand pats the seat; he
 * therefore switches off his shadow himself.
 */
const SEATED: Acting = { far: [20, 56, 'rest', 20], shadow: false };
/**
 * Painted from the outside in: the cream jaw, the dark hollow, then the pink and the white pieces
 * that must lie on the hollow. It goes to the goat as `onHead`, so it is placed in the space of
 * the head and not of the scene, and the shift of 32 moves it down over the face. The goat on that
 * page is given no `mouth` of its own, as this drawing stands in for it.
 */
const WIDE_MOUTH = put(
  [
    shape('cream', 'M8 30L56 62Q50 76 34 68Q8 56 2 34Z'),
    solid('M14 20Q40 30 61 24Q50 42 55 63Q24 50 14 20Z', '#5A1E14'),
    motif('#E8747C', 'M26 42Q46 40 53 61Q36 54 26 42Z'),
    motif('white', 'M42 27L58 25L55 35L44 35Z'),
  ],
  { at: [0, 32] },
);
/**
 * Only x varies, so the board keeps its height and size from page to page while each page moves it
 * clear of its figures. Where Teacher writes, the two belong together: she stands at 320, turned
 * left at scale 1.1, so her hand at [108, -322] comes to about x 320 - 119 = 201 and y 580 - 354 =
 * 226, close to the board put at (130, 190). Move one and the other must move too.
 */
const boardAt = (x: number) => put(blackboard(chalkedAbc()), { at: [x, 190], k: 0.62 });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  cover: {
    says: 'Chika peeps over her red school bag; a goat looks in at the classroom door.',
    place: 'hall', scenery: boardAt(490),
    cast: [
      [790, 610, 1.3, doorway(), LEFT],
      [740, 630, 1.4, goat('stand', { gaze: [1, 0] }), LEFT],
      [240, 690, 1.75, CHIKA_BEHIND_BAG],
    ],
  },
  p01: {
    says: 'On the road to school, a worried Chika holds Mama’s hand in both of hers.',
    place: 'road', scenery: put(schoolHouse(), { at: [790, 510], k: 0.85 }),
    cast: [
      [410, 672, 1.3, person('mama', 'walk', { gaze: [-1, 0.8], turn: -4, near: { at: [-92, -190], hand: 'rest' } })],
      [190, 680, 1.35, person('chika', 'stand', { face: 'worried', gaze: [1, -0.3], onBack: BAG_ON_BACK, farInFront: true, near: { at: [54, -160], hand: 'fist', way: 110 }, far: { at: [62, -182], hand: 'fist', way: 90 } })],
    ],
  },
  p02: {
    says: 'Chika hides behind her bag; three children on a bench look at her.',
    place: 'hall', scenery: boardAt(660),
    cast: [
      [700, 660, 1.25, bench(400)],
      [870, 664, 1.25, person('ugo', 'sit', { ...SEATED, gaze: [1, 0] }), LEFT],
      [710, 664, 1.25, person('chidi', 'sit', { ...SEATED, gaze: [1, 0] }), LEFT],
      [540, 664, 1.25, person('titi', 'sit', { ...SEATED, gaze: [1, 0] }), LEFT],
      [190, 690, 1.65, CHIKA_BEHIND_BAG],
    ],
  },
  p03: {
    says: 'Teacher bends down with a question; Chika looks at her feet.',
    place: 'hall', scenery: boardAt(150),
    cast: [
      [760, 676, 1.45, person('teacher', 'stand', { face: 'glad', lean: 22, tilt: -8, gaze: [1, 0.7], near: [0, 30, 'rest'], far: [40, 86, 'open'] }), LEFT],
      [330, 684, 1.4, person('chika', 'stand', { face: 'worried', tilt: 16, gaze: [0.2, 1], onBack: BAG_ON_BACK, farInFront: true, near: { to: [0, 86], hand: 'rest' }, far: { to: [14, 84], hand: 'rest' } })],
      [530, 220, 1.6, questionMark()],
    ],
  },
  p04: {
    says: 'Obi sits at one end of a bench and pats the empty half; Chika comes.',
    place: 'hall', scenery: boardAt(520),
    cast: [
      [650, 664, 1.55, bench(340)],
      [810, 670, 1.55, person('obi', 'sit', { face: 'glad', gaze: [1, 0], lean: 12, shadow: false, legs: [[50, -4], [60, 4]], lift: -14, far: { at: [92, -84], hand: 'open', way: 80 } }), LEFT],
      [200, 684, 1.5, person('chika', 'walk', { gaze: [1, 0.3], onBack: BAG_ON_BACK })],
    ],
  },
  p05: {
    says: 'A goat walks in at the door. Chika stares; Teacher writes on the board.',
    place: 'hall', scenery: boardAt(130),
    cast: [
      [830, 600, 1.2, doorway(), LEFT],
      [320, 580, 1.1, person('teacher', 'stand', { turn: 14, gaze: [1, -0.4], far: { at: [108, -322], hand: 'fist' }, holdsFar: chalk() }), LEFT],
      [470, 696, 1.3, bench(180)],
      [470, 700, 1.3, person('chika', 'sit', { ...SEATED, face: 'surprised', gaze: [1, 0] })],
      [790, 630, 1.3, goat('walk', { gaze: [1, 0] }), LEFT],
    ],
  },
  p06: {
    says: 'The goat opens its mouth wide over the new books; Chika watches in alarm.',
    place: 'hall', scenery: boardAt(400),
    cast: [
      [130, 670, 1.35, person('chika', 'coverMouth', { face: 'scared', gaze: [1, 0.2] })],
      [400, 690, 1.4, bench(190)],
      [400, 610, 1.3, bookPile()],
      [750, 684, 1.8, goat('stand', { neck: 140, tilt: 10, gaze: [1, 0.8], onHead: WIDE_MOUTH }), LEFT],
    ],
  },
  p07: {
    says: 'Chika points and shouts, and the goat leaps away to the door.',
    place: 'hall',
    cast: [
      [840, 600, 1.2, doorway(), LEFT],
      [410, 690, 1.1, bench(170)], [410, 626, 1, bookPile()],
      [160, 686, 1.6, person('chika', 'point', { face: 'calling', lean: 6, gaze: [1, 0], far: [76, 84, 'point'] })],
      [270, 290, 1.8, noise(), { rot: -12 }],
      [700, 580, 1.3, goat('run', { eyes: 'wide', gaze: [-1, 0], shadow: false }), { rot: -10 }],
      [530, 440, 1.1, speed()],
    ],
  },
  p08: {
    says: 'Chika beams with a hand on her chest; Teacher holds the books and Obi claps.',
    place: 'hall', scenery: boardAt(790),
    cast: [
      [160, 666, 1.3, person('teacher', 'hold', { face: 'glad', gaze: [1, 0.5], hugs: put(bookPile(), { at: [72, 92], k: 0.7 }) })],
      [810, 676, 1.35, person('obi', 'clap', { face: 'happy' }), LEFT],
      [510, 696, 1.65, person('chika', 'hips', { face: 'glad', gaze: [0, 0], turn: 2, tilt: -5, near: { to: [-8, 46], hand: 'open', way: 120, upper: -34 } })],
    ],
  },
};
