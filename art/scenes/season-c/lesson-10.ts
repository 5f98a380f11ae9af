/*
 * Stages a festival and two short tales about corn and yam, using costumes, props and poses shared
 * between scenes. Where someone must be partly inside a thing, the thing is split: the torn drum's
 * back comes before the drummer and its front after him, at the same place and scale, so that his
 * arm goes into the hole. Loose grains are listed in page positions rather than tied to a figure,
 * so they must be moved along with the sack or tin they fall from.
 */
import { hen } from '../../kit/animals/birds.ts';
import { goat } from '../../kit/animals/goat.ts';
import { box, fluff, oval } from '../../kit/form.ts';
import { arrange, mark, mirrored, partsOf, put, shape, solid, within } from '../../kit/pen.ts';
import { CAST, type Who } from '../../kit/people/cast.ts';
import { crowd } from '../../kit/people/crowd.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { head } from '../../kit/people/head.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import type { PoseName } from '../../kit/people/poses.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { flags } from '../../kit/things/books.ts';
import { sack, tiedSack } from '../../kit/things/containers.ts';
import { tornDrum } from '../../kit/things/drums.ts';
import { corn } from '../../kit/things/food.ts';
import { drum } from '../../kit/things/instruments.ts';
import { tin } from '../../kit/things/kitchen.ts';
import { wallow } from '../../kit/things/outdoors.ts';
import { dishOfYam, grainsAt, pileOfYams } from '../../kit/things/planting.ts';
import { tree } from '../../kit/things/plants.ts';
import { bang, flutter, questionMark, smell, thought } from '../../kit/things/signs.ts';
import { stick } from '../../kit/things/tools.ts';

/**
 * A full Who can stand where a cast name would. The spread comes first so that the costume
 * replaces titi's own clothes, and it makes a new object, which leaves the entry in CAST as it
 * was.
 */
const DANCER: Who = {
  ...CAST.titi,
  wears: 'skirt',
  top: 'royal-red',
  bottom: 'straw',
  print: 'zigzag',
  beads: true,
};
/**
 * Repeats DANCER's costume, so a change to one belongs in both. The explicit undefined overrides
 * anything the ugo entry sets there; dropping the line would let it come back through the spread.
 */
const BOY_DANCER: Who = {
  ...CAST.ugo,
  wears: 'skirt',
  top: 'royal-red',
  bottom: 'straw',
  print: 'zigzag',
  beads: true,
  onChest: undefined,
};
/**
 * The width is that of the floor's back edge, and the front is 26 wider on each side: 680 gives a
 * back from -340 to 340 and a front from -366 to 366. The floor lies between y -110 and -60 and is
 * drawn after the posts to cover their feet. At 700 with scale 1.15 that is about 574 to 631 on
 * the page, so dancers at 610 stand on the boards.
 */
const stage = (width: number) => [
  mirrored(shape('wood-dark', box(width / 2 - 16, -560, 14, 500, 0))),
  put(flags(width - 20), { at: [10 - width / 2, -550] }),
  shape(
    'wood-light',
    `M${-width / 2}-110L${width / 2}-110L${width / 2 + 26}-60L${-width / 2 - 26}-60Z`,
  ),
  shape('wood', box(-width / 2 - 26, -60, width + 52, 60, 0), {
    inside: mark(`M${-width}-30L${width}-30`, 2),
  }),
];
/**
 * A positive y in the gaze looks down, here almost straight at the feet. `as const` keeps the hand
 * entries as fixed tuples instead of loose arrays.
 */
const STILL = {
  face: 'worried',
  tilt: 14,
  gaze: [0.2, 1],
  near: [-8, -2, 'rest'],
  far: [8, 2, 'rest'],
} as const;
/**
 * The tin is hugged, not held by a hand, so nothing ties the two together: its place at (84, 84)
 * and the hands at (42, 54) and (112, 70) were set to match and must change together. They serve
 * both the 'hips' and the 'hop' pose. The dark oval is grouped with the tin, so it tilts and
 * scales with it.
 */
const shakingTin = (pose: PoseName, acting: Acting = {}) =>
  person('nkechi', pose, {
    face: 'glad',
    farInFront: false,
    hugs: put([tin('blue'), solid(oval(0, -64, 21, 5))], { at: [84, 84], k: 1.4, rot: 12 }),
    near: { to: [42, 54], hand: 'rest', way: 110 },
    far: { to: [112, 70], hand: 'rest', way: 150 },
    ...acting,
  });

/**
 * Drawn in the sack's own space, low on its left side. It has to be grouped with a sack before any
 * scaling or turning, as on Ada's back and in the empty-sack scene, to stay on the cloth.
 */
const TEAR = solid('M-86-44L-62-52L-56-36L-38-34L-46-18L-34-4L-60-8L-76 0L-76-18L-92-24Z');
/**
 * The loose corn comes after the two cobs and is centred at the same height, -136, so it buries
 * their lower parts and they seem to stick out of the heap.
 */
const CORN_SACK = within(
  sack(),
  arrange([
    [-30, -136, 0.9, corn(), { rot: -20 }],
    [38, -136, 0.9, corn(), { rot: 22 }],
  ]),
  shape('yellow', fluff(4, -136, 58, 20, 12, 0.2), {
    inside: mark('M-30-140L-24-138M-6-146L0-144M20-138L26-140M0-130L6-130', 2),
  }),
);
/** On Ada's back, measured from her neck. */
const SACK_ON_BACK = put([partsOf(tiedSack()).filter(({ role }) => role !== 'tint'), TEAR], {
  at: [-104, 104],
  k: 0.78,
  rot: 26,
});
/**
 * The falling seeds aren't included. Both scenes list them separately, starting near the tear: at
 * 360 470 when she stands at (660, 684), and at 590 490 when she is at (810, 630).
 */
const adaCarrying = () =>
  person('ada', 'walk', {
    face: 'happy',
    lean: 10,
    onBack: SACK_ON_BACK,
    near: { to: [-22, 16], hand: 'fist', upper: 20 },
  });

/**
 * The small shift and turn seat the cob in a fist. Scenes where it is flying or in the goat's
 * mouth use corn() directly.
 */
const HOT_CORN = put(corn(), { at: [4, -4], k: 1.15, rot: 14 });
/**
 * The dish is placed from the far hand, 30 out and 14 up, so it goes along if a scene moves that
 * arm. Both callers pass nothing and share one pose.
 */
const holdingDish = (acting: Acting = {}) =>
  person('ada', 'stand', {
    face: 'glad',
    far: { to: [84, 56], hand: 'rest', way: 92 },
    holdsFar: put(dishOfYam(), { at: [30, -14], k: 0.8, flip: true }),
    ...acting,
  });
/**
 * The cream is smaller and set 3 right and 2 up, so the skin shows thicker at the left (8) than at
 * the right (2), like a cut piece seen at a slant.
 */
const SLICE = [shape('yam-skin', oval(0, 0, 25, 22)), shape('cream', oval(3, -2, 20, 17))];
/**
 * One pose for both eaters, so they match when Chidi is turned to face Ada across the dish. The
 * slice is set from the hand, which is aimed by toFace so that it comes up to the mouth.
 */
const eatingYam = (who: 'ada' | 'chidi') =>
  person(who, 'floor', {
    face: 'happy',
    far: { toFace: [66, 60], hand: 'fist', way: 190, upper: 50 },
    holdsFar: put(SLICE, { at: [-4, -22] }),
  });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc10-drums': {
    says: 'Beside a heap of yams the drummer puts his hand into the hole in his big drum.',
    place: 'day',
    cast: [
      [0, 20, 1, flags(960)],
      [790, 640, 0.95, pileOfYams()],
      [450, 700, 1.35, tornDrum().back],
      [190, 690, 1.35, person('man', 'stand', { face: 'surprised', lean: 18, tilt: -4, gaze: [1, 1], near: { toFace: [-62, 0], hand: 'rest', way: 160, bend: -1 }, far: { at: [184, -186], hand: 'rest', way: 20, bend: -1 } })],
      [450, 700, 1.35, tornDrum().front],
    ],
  },
  'ph-sc10-stage': {
    says: 'Two dancers stand still on the stage and look at their feet.',
    place: 'day',
    cast: [
      [480, 700, 1.15, stage(680)],
      [340, 610, 1.5, person(DANCER, 'stand', STILL)],
      [620, 610, 1.5, person(BOY_DANCER, 'stand', STILL), LEFT],
      [480, 742, 0.8, crowd(11)],
    ],
  },
  'ph-sc10-corn': {
    says: 'Before the stage Nkechi shakes a big tin, and grains of corn jump out.',
    place: 'day',
    cast: [
      [480, 600, 1, stage(820)],
      [340, 700, 1.85, shakingTin('hips')],
      [0, 0, 1, grainsAt('520 270 570 240 600 290 640 230 560 190 670 280 620 170', 1.5)],
      [640, 420, 1.7, flutter()],
    ],
  },
  'ph-sc10-tree': {
    says: 'The Igwe dances round a big tree with a dancer and Nkechi with her tin.',
    place: 'day',
    cast: [
      [590, 610, 1.7, tree()],
      [800, 680, 1.15, person(DANCER, 'jump', { face: 'happy' }), LEFT],
      [100, 690, 1.2, shakingTin('hop', { face: 'happy' })],
      [430, 704, 1.15, person('igwe', 'dance', { face: 'happy' })],
    ],
  },

  'sc-f1-l10-p1': {
    says: 'The Igwe stands beside a sack of corn.',
    place: 'yard',
    cast: [[310, 684, 1.9, CORN_SACK], [730, 704, 1.28, person('igwe', 'stand', { face: 'glad', gaze: [1, 0.6], far: [40, 80, 'open'] }), LEFT]],
  },
  'sc-f1-l10-p3': {
    says: 'Ada has a sack of corn and thinks of the Igwe.',
    place: 'yard',
    cast: [
      [480, 690, 1.55, CORN_SACK],
      [220, 690, 1.7, person('ada', 'stand', { face: 'glad', gaze: [1, -0.4], far: gripAt(100, -134) })],
      [700, 190, 1.75, thought(put(head(CAST.igwe), { at: [4, 22], k: 0.76 }))],
    ],
  },
  'sc-f1-l10-p4': {
    says: 'Seeds drop from the torn sack on Ada’s back.',
    place: 'road',
    cast: [
      [660, 684, 1.8, adaCarrying()],
      [0, 0, 1, grainsAt('360 470 376 520 350 570 366 620 350 668 290 672 230 664 170 674 110 664 50 672', 1.5)],
    ],
  },
  'sc-f1-l10-p5': {
    says: 'Hen pecks up the seeds behind Ada.',
    place: 'road',
    cast: [
      [810, 630, 1.3, adaCarrying()],
      [0, 0, 1, grainsAt('590 490 600 540 586 590 570 630 520 650 470 664 420 676', 1.4)],
      [180, 640, 2.2, hen('stand', { mouth: 'open', gaze: [1, 0], shadow: false }), { rot: 48 }],
    ],
  },
  'sc-f1-l10-p6': {
    says: 'The Igwe peeps into the empty, torn sack.',
    place: 'yard', closeUp: [440, 290, 1.45],
    cast: [
      [330, 690, 1.65, [within(sack()), TEAR]],
      [660, 694, 1.4, person('igwe', 'bend', { face: 'surprised', tilt: -14, gaze: [1, 1], near: [-10, 20, 'rest'], far: gripAt(160, -176) }), LEFT],
      [270, 290, 1.6, questionMark()],
    ],
  },
  'sc-f1-l10-p7': {
    says: 'Ada hands the well-fed hen to the Igwe.',
    place: 'yard',
    cast: [
      [220, 690, 1.6, person('ada', 'reach', { face: 'glad', gaze: [1, -0.5], hugs: put(hen('sit', { eyes: 'happy', shadow: false }), { at: [146, 62], k: 1.05 }), near: { to: [66, 58], hand: 'rest', way: 100 }, far: { to: [116, 60], hand: 'rest', way: 96 } })],
      [790, 704, 1.28, person('igwe', 'stand', { face: 'surprised', gaze: [1, 0.6], far: [36, 80, 'open'] }), LEFT],
    ],
  },

  'sc-f2-l10-p1': {
    says: 'Ada holds out a dish of yam.',
    place: 'market',
    cast: [[370, 696, 2, holdingDish()], [590, 240, 1.3, smell()]],
  },
  'sc-f2-l10-p3': {
    says: 'Ada has a dish of yam, and Chidi a cob of hot corn.',
    place: 'market',
    cast: [
      [180, 690, 1.65, holdingDish()],
      [780, 690, 1.65, person('chidi', 'show', { face: 'licking', gaze: [1, 0], far: [56, 100, 'fist'], holdsFar: HOT_CORN }), LEFT], [590, 230, 1.1, smell()],
    ],
  },
  'sc-f2-l10-p4': {
    says: 'A big drummer runs past and bumps Chidi, whose corn flies from his hand.',
    place: 'market', closeUp: [340, 320, 1.55],
    cast: [
      [290, 690, 1.5, person('chidi', 'recoil', { face: 'surprised', lean: -18, gaze: [1, -0.4] })],
      [420, 200, 1.4, corn(), { rot: 40 }], [440, 360, 1.6, bang()],
      [640, 690, 1.3, person('man', 'run', { face: 'happy', hugs: put(drum(), { at: [50, 190], k: 0.85, rot: 16 }), far: [70, 140, 'fist'], holdsFar: put(stick(), { rot: 60, k: 0.8 }) })],
    ],
  },
  'sc-f2-l10-p5': {
    says: 'A goat takes the corn out of the mud, and Chidi cries out.',
    place: 'market',
    cast: [
      [470, 690, 0.7, within(wallow())],
      [750, 680, 1.65, goat('stand', { neck: 96, tilt: 14, eyes: 'happy', inMouth: put(corn(), { at: [-14, 0], rot: 104 }) }), LEFT],
      [170, 690, 1.65, person('chidi', 'reach', { face: 'worried', gaze: [1, 0.8], far: [56, 66, 'open'] })],
    ],
  },
  'sc-f2-l10-p6': {
    says: 'Chidi sits sadly, and Ada slides her dish to him.',
    place: 'market',
    cast: [
      [790, 680, 1.85, person('chidi', 'floor', { face: 'sad', tilt: 8, gaze: [1, 1] }), LEFT],
      [540, 670, 1.3, dishOfYam(), LEFT],
      [200, 684, 1.8, person('ada', 'kneel', { lean: 30, tilt: -24, gaze: [1, 0], near: [10, 20, 'rest'], far: { at: [104, -50], hand: 'open', way: 60 } })],
    ],
  },
  'sc-f2-l10-p7': {
    says: 'Ada and Chidi eat yam together; the goat is far away.',
    place: 'day',
    cast: [
      [860, 500, 0.55, goat('stand'), LEFT],
      [160, 684, 1.8, eatingYam('ada')],
      [410, 684, 1.2, dishOfYam()],
      [660, 684, 1.8, eatingYam('chidi'), LEFT],
    ],
  },
};
