/*
 * Sets out the scenes of one lesson as data: the four pictures whose ids begin with ph-, and the
 * pages of two little books. The id decides what sceneFiles makes of a scene: a ph- picture is
 * drawn with its place, while a book page keeps only the place's name beside its drawn actors.
 * Each cast entry gives x, y, scale and drawing, then perhaps LEFT or a turn, and later entries
 * lie over earlier ones. The first book is tied together by the tyre's air, which falls page by
 * page through 1, 0.9, 0.7 and 0.45 to 0.
 */
import { goat } from '../../kit/animals/goat.ts';
import { put, solid } from '../../kit/pen.ts';
import { CAST } from '../../kit/people/cast.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { schoolBag } from '../../kit/things/containers.ts';
import { doorway, mat } from '../../kit/things/furniture.ts';
import { JAM, jugOfJam } from '../../kit/things/kitchen.ts';
import { puddle } from '../../kit/things/outdoors.ts';
import { darkBlob, drop, gust, speed } from '../../kit/things/signs.ts';
import { tyre } from '../../kit/things/vehicles.ts';

/**
 * Obi wears this in the door and the mat pictures, so moving it here moves it in both. The offset
 * counts in the figure's own units, not the page's, and the bag therefore grows and shrinks with
 * him: its 1.1 is multiplied by the scale of the cast entry, which makes 1.595 at the door, where
 * he stands at 1.45, and 1.265 by the mat, where he stands at 1.15.
 */
const BAG = put(schoolBag(), { at: [-48, 46], k: 1.1 });
/**
 * The offset is for a jug held in the far hand; jugs that stand or lie on the ground call jugOfJam
 * directly. Both pages that use this one wrap it in a second put, which acts on the offset as well
 * as on the jug. On the walking page a k of 1.15 gives a jug of 0.9 * 1.15 = 1.035 and moves it
 * from (48, 12) to (55.2, 13.8). On the running page the turn of 12 also swings it about the hand.
 */
const JAM_JUG = put(jugOfJam(), { at: [48, 12], k: 0.9 });
/**
 * A copy of Obi with jam on his chest, for the pages after the jug has spilt. It has to be a copy:
 * writing onChest into CAST.obi would stain him in every other picture too. The new field comes
 * after the spread, so it would win over an onChest of his own. It is passed to person in place of
 * the name 'obi', so a page that uses the plain name shows him without the stain.
 */
const JAMMY_OBI = { ...CAST.obi, onChest: put(darkBlob(JAM), { at: [2, 44], k: 0.9 }) };
/**
 * Jam over the goat's back, for the last two pages of the second book. The upper edge is straight
 * at y -170, and the lower one returns from right to left in five drips of uneven length, the
 * longest reaching about y -76. The numbers are in the goat's own units, so the coat follows its
 * scale of 2.1 on one page and 1.35, facing left, on the other. They are fixed to the standing
 * pose, the only one that wears it here, and would not follow a change in the goat's outline.
 */
const JAM_COAT = solid(
  'M-100-170L60-170L64-112C62-84 44-84 42-104C38-70 14-70 12-100C8-80-12-80-16-102C-20-68-46-68-48-100C-54-82-72-84-74-104L-100-100Z',
  JAM,
);

/** On the tyre, with both hands on the knees. */
const ON_TYRE: Acting = { far: [20, 56, 'rest', 20], shadow: false };

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-l01-door': {
    says: 'A small boy with a big school bag stands in an open door and looks in.',
    place: 'hall',
    cast: [
      [340, 660, 1.45, doorway()],
      [360, 664, 1.45, person('obi', 'stand', { face: 'worried', gaze: [1, 0.3], tilt: 5, onBack: BAG, near: { to: [-4, 44], hand: 'fist' } })],
      [900, 690, 1.1, mat(600)],
      [820, 650, 1.15, person('ada', 'floor', { gaze: [1, -0.4] }), LEFT],
    ],
  },
  'ph-l01-mat': {
    says: 'A girl on a red mat full of children waves to the boy at the door.',
    place: 'hall',
    cast: [
      [180, 600, 1.15, doorway()],
      [196, 604, 1.15, person('obi', 'stand', { gaze: [1, 0.3], onBack: BAG })],
      [650, 704, 1.15, mat(510)],
      [664, 650, 1.2, person('chidi', 'floor', { gaze: [1, 0] }), LEFT],
      [820, 674, 1.2, person('chika', 'floor', { face: 'glad', gaze: [1, 0] }), LEFT],
      [496, 680, 1.25, person('ada', 'floor', { face: 'glad', gaze: [1, -0.3], far: [104, 150, 'open'] }), LEFT],
    ],
  },
  'ph-l01-friends': {
    says: 'Laughing children slide along the mat, and a gap opens in the middle.',
    place: 'hall',
    cast: [
      [480, 700, 1.3, mat(690)],
      [220, 660, 1.45, person('ada', 'floor', { face: 'happy', lean: -13, far: [64, 96, 'open'] })],
      [810, 650, 1.4, person('chika', 'floor', { face: 'happy', lean: -10 }), LEFT],
      [650, 676, 1.45, person('chidi', 'floor', { face: 'happy', lean: -9 }), LEFT],
      [350, 610, 0.9, speed(), LEFT], [550, 620, 0.8, speed()],
    ],
  },
  'ph-l01-together': {
    says: 'The children sit close together on the mat; the boy beckons to a girl at the door.',
    place: 'hall',
    cast: [
      [180, 600, 1.15, doorway()],
      [184, 604, 1.15, person('titi', 'stand', { face: 'glad', gaze: [1, 0.3] })],
      [650, 704, 1.15, mat(510)],
      [826, 670, 1.2, person('chidi', 'floor', { face: 'happy' }), LEFT],
      [668, 660, 1.2, person('ada', 'floor', { face: 'glad', gaze: [1, 0] }), LEFT],
      [510, 682, 1.25, person('obi', 'floor', { face: 'glad', gaze: [1, -0.3], lean: 5, far: [76, 140, 'open'] }), LEFT],
    ],
  },

  'sa-f1-l01-p1': {
    says: 'Ada sits on a big tyre and waves.',
    place: 'back-yard',
    cast: [
      [440, 660, 1.6, tyre()],
      [590, 668, 1.75, person('ada', 'sit', { ...ON_TYRE, face: 'glad', gaze: [0, 0], turn: 2, far: [84, 150, 'open'] })],
    ],
  },
  'sa-f1-l01-p3': {
    says: 'Ada sits alone on the tyre.',
    place: 'yard', closeUp: [360, 340, 1.75],
    cast: [
      [500, 660, 1.6, tyre()],
      [340, 668, 1.65, person('ada', 'sit', { ...ON_TYRE, face: 'happy' }), LEFT],
    ],
  },
  'sa-f1-l01-p4': {
    says: 'Obi sits down on the tyre too.',
    place: 'yard',
    cast: [
      [480, 660, 1.6, tyre(0.9)],
      [300, 650, 1.35, person('ada', 'sit', ON_TYRE), LEFT],
      [650, 680, 1.7, person('obi', 'sit', { ...ON_TYRE, face: 'glad', far: [84, 150, 'open'] })],
    ],
  },
  'sa-f1-l01-p5': {
    says: 'Titi sits down between Ada and Obi, and the tyre sinks.',
    place: 'yard',
    cast: [
      [480, 660, 1.85, tyre(0.7)],
      [236, 650, 1.3, person('ada', 'sit', ON_TYRE), LEFT],
      [726, 650, 1.3, person('obi', 'sit', { ...ON_TYRE, gaze: [-1, 0], turn: 0 })],
      [460, 700, 1.6, person('titi', 'sit', { ...ON_TYRE, face: 'happy' })],
    ],
  },
  'sa-f1-l01-p6': {
    says: 'Ugo sits down on the tyre between Titi and Obi, who look worried.',
    place: 'back-yard',
    cast: [
      [480, 660, 1.85, tyre(0.45)],
      [236, 662, 1.3, person('titi', 'sit', { ...ON_TYRE, face: 'worried', gaze: [-1, 0], turn: 0 }), LEFT],
      [726, 662, 1.3, person('obi', 'sit', { ...ON_TYRE, face: 'surprised', gaze: [-1, 0], turn: 0 })],
      [460, 704, 1.6, person('ugo', 'sit', { ...ON_TYRE, face: 'happy' })],
    ],
  },
  'sa-f1-l01-p7': {
    says: 'Air hisses out of the flat tyre, and Ada and Ugo tumble back.',
    place: 'back-yard',
    cast: [
      [410, 680, 1.7, tyre(0)],
      [250, 632, 1.4, person('ada', 'slide', { face: 'surprised', lean: -6, near: [-30, -20, 'open'], shadow: false }), LEFT],
      [540, 616, 1.4, person('ugo', 'slide', { face: 'surprised', lean: -6, near: [-30, -20, 'open'], gaze: [1, 0.8], shadow: false })],
      [720, 630, 1.7, gust(), { rot: -14 }],
    ],
  },

  'sa-f2-l01-p1': {
    says: 'A goat looks at a big jug of jam and licks its lips.',
    place: 'day',
    cast: [
      [330, 670, 1.9, goat('stand', { gaze: [1, 0.8], tilt: 12, mouth: 'lick' })],
      [760, 572, 2.2, jugOfJam(), LEFT],
    ],
  },
  'sa-f2-l01-p3': {
    says: 'Obi walks along the road with a big jug of jam.',
    place: 'road',
    cast: [
      [400, 676, 1.8, person('obi', 'walk', { face: 'glad', gaze: [1, 0.3], far: { to: [78, 40], hand: 'fist' }, holdsFar: put(JAM_JUG, { k: 1.15 }) })],
    ],
  },
  'sa-f2-l01-p4': {
    says: 'Obi runs through the rain with his jug and bumps into a goat.',
    place: 'rain',
    cast: [
      [800, 664, 1.3, goat('startled', { eyes: 'wide', gaze: [1, 0] }), LEFT],
      [140, 504, 0.9, speed()],
      [290, 660, 1.55, person('obi', 'run', { face: 'surprised', gaze: [1, 0], far: { to: [80, 30], hand: 'fist' }, holdsFar: put(JAM_JUG, { rot: 12 }) })],
      
      [630, 290, 1.1, drop(JAM), { rot: -130 }], [580, 274, 0.9, drop(JAM), { rot: -170 }],
    ],
  },
  'sa-f2-l01-p5': {
    says: 'Obi sits on the road with jam on his head and shirt; the goat looks back at the jam on its tail.',
    place: 'road',
    cast: [
      [200, 660, 1.5, person(JAMMY_OBI, 'sitUp', { face: 'surprised', gaze: [1, 0], arms: 'shrug', onHead: put(darkBlob(JAM), { at: [0, 4], k: 1.4 }) })],
      [720, 640, 1.45, goat('stand', { eyes: 'wide', gaze: [1, 0.4], looksBack: true, tail: JAM })],
      [576, 410, 1.2, darkBlob(JAM)], [566, 476, 1.2, drop(JAM)],
      [600, 690, 1, puddle(JAM)],
      [490, 656, 1.1, jugOfJam(), { rot: 80 }],
    ],
  },
  'sa-f2-l01-p6': {
    says: 'The goat has jam all over its back, and turns round to lick it.',
    place: 'road',
    cast: [
      [490, 672, 2.1, goat('stand', { eyes: 'happy', looksBack: true, tilt: 18, mouth: 'lick', tail: JAM, onCoat: JAM_COAT })],
      [440, 580, 1.4, drop(JAM)], [520, 604, 1.2, drop(JAM)],
      [800, 640, 1.1, jugOfJam(), { rot: 80 }],
    ],
  },
  'sa-f2-l01-p7': {
    says: 'Obi licks the jam off his hand, and the goat looks on.',
    place: 'road', closeUp: [285, 300, 1.9],
    cast: [
      [310, 680, 1.8, person(JAMMY_OBI, 'stand', { face: 'licking', farInFront: true, far: { toFace: [58, 72], hand: 'open', way: 196 } })],
      [430, 340, 0.9, darkBlob(JAM)],
      [740, 664, 1.35, goat('stand', { mouth: 'lick', gaze: [1, -0.4], tail: JAM, onCoat: JAM_COAT }), LEFT],
    ],
  },
};
