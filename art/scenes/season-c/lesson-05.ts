/*
 * Builds the picture table for one lesson: scene ids lead to a spoken description, a place and a
 * cast of drawings set out by x, y and scale. The constants above the table compose kit shapes
 * into props that several scenes share, such as the cup, the coconut and the gift boxes, and small
 * functions pose a person around such a prop. Painting follows list order, in a drawing as in a
 * cast, so later parts cover earlier ones. The constants are evaluated as the module loads, so a
 * prop must stand above whatever is built from it.
 */
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { chick } from '../../kit/animals/birds.ts';
import { pig } from '../../kit/animals/pig.ts';
import { fitInto } from '../../kit/fit-into.ts';
import { bone, box, join, oval, ovals } from '../../kit/form.ts';
import { darker } from '../../kit/paint.ts';
import {
  arrange,
  type Drawing,
  mark,
  motif,
  partsOf,
  put,
  scatter,
  shape,
  solid,
} from '../../kit/pen.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { yam } from '../../kit/things/food.ts';
import { bench, mat, stool } from '../../kit/things/furniture.ts';
import { cup, spoon } from '../../kit/things/kitchen.ts';
import { sun } from '../../kit/things/outdoors.ts';
import { hairyCoconut, plantingHole } from '../../kit/things/planting.ts';
import { bang, drop, flutter, noise, speed } from '../../kit/things/signs.ts';

/**
 * The front runs from y -80 down to 0, so a box stands on the point where it is put. The top face
 * adds 18 more, from -80 to -98. The pile in the sun scene relies on this: its rows are 90 apart,
 * which lands the upper boxes on the top faces of the lower ones, and centres at -74 and 74 leave
 * a gap of 8 between boxes 140 wide.
 */
const FOOD_BOX = [
  shape('sack', box(-70, -80, 140, 80, 2), {
    shade: 8,
    inside: motif('sack-rim', box(-10, -84, 20, 34, 0)),
  }),
  shape('sack-rim', 'M-70-80L-56-98L56-98L70-80Z', { inside: mark('M0-98L0-80', 2) }),
];
/**
 * A positive sink moves the box down from the head's own point, and the two callers need different
 * depths: 32 for Chika and 14 for Ugo. The far hand's point is fixed and does not follow sink, so
 * check the hand against the box after changing either.
 */
const carrying = (who: 'chika' | 'ugo', sink: number) =>
  person(who, 'carry', {
    face: 'glad',
    onHead: put(FOOD_BOX, { at: [0, sink] }),
    far: { toFace: [76, -44], hand: 'rest', way: 190 },
  });

/** About its middle; the mouth is 72 above it. */
const clayPot = (crack?: Drawing): Drawing => [
  shape('clay', 'M-36-72Q-24-54-34-46C-92-20-76 62 0 62C76 62 92-20 34-46Q24-54 36-72Z', {
    shade: 10,
    inside: [motif('cream', ovals('-54-14 -28-8 0-6 28-8 54-14', 6)), crack],
  }),
  shape('clay', oval(0, -72, 40, 11), { inside: solid(oval(0, -71, 30, 6), darker('clay', 0.6)) }),
];
/**
 * Drawn in the pot's own coordinates: it starts just under the neck at y -50 and ends at 62, the
 * very bottom of the belly. clayPot paints it after the cream band, so the crack runs across the
 * band. The pouring scene leaves it out and gets a whole pot.
 */
const CRACK = solid('M-34-50L-8-48L-18-24L6-4L-8 18L10 40L0 62L-2 40L-24 18L-12-2L-38-22Z');
/**
 * One colour for the drink in the cups and for the stream that Grandma pours, so the two match.
 */
const ZOBO = darker('magenta', 0.35);
/**
 * The shift of 34, 24 is measured from the hand, as the cup is used only as holdsFar. The poured
 * stream is drawn straight in scene coordinates and ends between x 516 and 532, so moving this
 * cup, Ugo or Grandma means redrawing the stream as well.
 */
const CUP = put(cup('white', ZOBO), { flip: true, at: [34, 24], k: 0.8 });

/**
 * This scale multiplies with the one in the cast: 1.8 in the rock scene gives 1.53 of the
 * coconut's natural size. The scenes where Ugo holds up or squeezes the nut call hairyCoconut
 * directly and set their own size.
 */
const NUT = put(hairyCoconut(), { k: 0.85 });
/**
 * The shell is a bowl with its rim at y -40 and its lowest point close to 0, so a half rests on
 * the point where it is put. The jagged white flesh comes second to cover the straight rim. The
 * last scene uses the drawing twice, tilted by 22 degrees in opposite directions.
 */
const NUT_HALF = [
  shape('brown', 'M-46-40C-46 14 46 14 46-40Z', {
    inside: mark('M-28-22L-20-8M-4-18L-2-4M24-22L18-8', 1.8),
  }),
  shape('white', 'M-46-40L-36-54L-20-52L-8-60L8-54L24-58L46-42L32-28L16-28L2-22L-14-28L-30-26Z'),
  mark(oval(0, -41, 26, 8), 1.8),
];
/**
 * Flattened into single parts so that the head can be cut off and used again on the sitting pig.
 * The cut looks for the last part painted 'iron' and keeps what follows. It therefore depends on
 * the part order inside pig: with no iron part, lastIndexOf gives -1, the slice starts at 0 and
 * the whole pig is kept.
 */
const STANDING_PIG = partsOf(pig('stand', { eyes: 'wide' }));
/** The head is all that is drawn after the last hoof. */
const PIG_HEAD = STANDING_PIG.slice(STANDING_PIG.map(({ paint }) => paint).lastIndexOf('iron') + 1);
/**
 * Goes from back to front: tail, darker far foreleg, body, near limbs, hooves, and the borrowed
 * head last so that it covers the neck. The hooves are placed by the ends of the legs: the far leg
 * ends at x 66 and its hoof spans 55 to 78, the near one ends at 36 and its hoof spans 25 to 48.
 * Move a leg and its hoof must move too.
 */
const SITTING_PIG = [
  mark('M-80-34C-116-30-116-66-100-62C-88-56-104-40-122-56', 4),
  shape(darker('icing', 0.08), bone([50, -80], [66, -6], 15, 10)),
  shape('icing', 'M-84-30C-90-90-30-150 24-150C70-140 68-70 40-24Q20 2-40 0Q-80 0-84-30Z', {
    shade: 8,
  }),
  shape(
    'icing',
    join(
      bone([26, -74], [36, -4], 16, 10),
      oval(-40, -30, 36, 29),
      bone([-30, -10], [0, -8], 11, 9),
    ),
  ),
  shape('iron', join(box(25, -6, 23, 13), box(55, -8, 23, 13), box(0, -18, 13, 20))),
  fitInto(PIG_HEAD, [40, -156], 130, 130),
];
/**
 * Lies roughly about its own middle, from -58 to 56 across and -44 to 36 down, so the shift given
 * in the digging scene sets how it sits in Ugo's hand.
 */
const ROCK = shape('stone', 'M-52 20L-58-12L-28-40L22-44L56-16L50 24L4 36Z', {
  shade: 8,
  inside: mark('M-28-40L-18-12L-34 6M56-16L26-4L22 16', 2),
});

/** Ugo's and Chika's are alike; (0, 0) is the middle of the foot. */
const BOX_SIDE = shape('royal-red', box(-66, -66, 132, 66, 4), {
  shade: 7,
  inside: motif('white', ovals('-38-30 0-30 38-30', 10)),
});
/**
 * Centred on its own origin, unlike the box, so it can lie on the road by itself and turn about
 * its middle. At 144 wide it juts out 6 beyond the box on either side.
 */
const BOX_LID = shape('white', box(-72, -10, 144, 20, 4));
/**
 * With its middle at -72 the lid reaches from -82 to -62, so it overlaps the top 4 of the box,
 * whose edge is at -66, and leaves no gap.
 */
const SHUT_BOX = [BOX_SIDE, put(BOX_LID, { at: [0, -72] })];
/**
 * The order makes the depth: first the dark inside, which narrows towards the back, then the
 * content, then the front. The front hides whatever part of the content hangs below y -66, so a
 * thing only has to be placed with its upper part above that edge to look as if it sits in the
 * box. Content is given in the box's coordinates.
 */
const openBox = (content: Drawing) => [
  shape(darker('royal-red', 0.5), 'M-66-66L-54-82L54-82L66-66Z'),
  content,
  BOX_SIDE,
];
/**
 * Shared by the scene where Ugo holds the box and the one where Chika finds it, so the same yam is
 * seen both times.
 */
const YAM_BOX = openBox(put(yam(), { at: [4, -92], k: 0.8, rot: -22 }));
/**
 * The chick's own origin lands at y -70, 4 above the front's edge. Acting goes straight on to the
 * chick: the quiet scene passes nothing, and the last one opens its mouth to cheep.
 */
const chickBox = (acting: AnimalActing = {}) =>
  openBox(put(chick('flap', acting), { at: [-6, -70], k: 1.3 }));
/**
 * Acting is spread last, so a scene can replace single defaults: { face: 'licking' } changes the
 * face and keeps the gaze and both hands. The replacement is shallow, so a new near or far must be
 * given whole. The hand points are fixed to suit a box at 122, 74 and do not follow a thing of
 * another size. The thing is shrunk by 0.9 before the actor's scale, so 1.6 on the road draws a
 * box at 1.44.
 */
const offering = (who: 'ugo' | 'chika', thing: Drawing, acting: Acting = {}) =>
  person(who, 'stand', {
    face: 'glad',
    gaze: [1, 0.5],
    hugs: put(thing, { at: [122, 74], k: 0.9 }),
    near: { to: [50, 62], hand: 'rest', way: 96 },
    far: { to: [96, 80], hand: 'rest', way: 96 },
    ...acting,
  });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc05-sun': {
    says: 'Grandma wipes her brow under a hot sun, beside a pile of boxes.',
    place: 'day',
    cast: [
      [560, 130, 1.6, sun()],
      [680, 680, 1.25, scatter(FOOD_BOX, '-74 0 74 0 -60-90 84-90 10-180')],
      [270, 690, 1.45, person('grandma', 'stand', { face: 'worried', gaze: [1, 0.4], farInFront: true, near: [-50, 36, 'fist'], far: { toFace: [66, -8], hand: 'rest', way: 220 }, holdsFar: shape('white', 'M-30-22L14-26L30 40L-2 30L-16 4Z'), onFace: arrange([[-70, 0, 1.1, drop(), { rot: 20 }], [-76, 40, 1.1, drop(), { rot: 20 }]]) })],
    ],
  },
  'ph-sc05-boxes': {
    says: 'Chika and Ugo carry boxes on their heads while Grandma rests on a stool.',
    place: 'day-sun',
    cast: [
      [170, 680, 1.3, [put(stool(), { k: 1.55 }), person('grandma', 'sit', { face: 'happy' })]],
      [510, 684, 1.45, carrying('chika', 32)],
      [770, 684, 1.45, carrying('ugo', 14)],
    ],
  },
  'ph-sc05-pot': {
    says: 'Grandma pours zobo from a clay pot into the cups of the two seated children.',
    place: 'day-sun',
    cast: [
      [240, 684, 1.35, bench(320)],
      [110, 684, 1.35, person('chika', 'sit', { face: 'licking', gaze: [1, -0.3], far: gripAt(66, -128), holdsFar: CUP })],
      [360, 684, 1.35, person('ugo', 'sit', { face: 'glad', gaze: [1, -0.3], far: gripAt(78, -125), holdsFar: CUP })],
      [810, 684, 1.3, person('grandma', 'stand', { gaze: [1, 0.8], near: { at: [74, -232], hand: 'rest', way: 110 }, far: { at: [130, -200], hand: 'rest', way: 100 }, hugs: put(clayPot(), { at: [124, 52], rot: 76, k: 0.95 }) }), LEFT],
      [0, 0, 1, solid('M558 336Q512 370 516 490L532 490Q530 400 566 366Z', ZOBO)],
    ],
  },
  'ph-sc05-joy': {
    says: 'The children jump with their cups held high, and Grandma laughs.',
    place: 'day',
    cast: [
      [170, 680, 1.45, person('chika', 'jump', { face: 'happy', lift: 50, near: [-60, -90, 'open'], far: [112, 150, 'fist'], holdsFar: CUP })],
      [480, 670, 1.45, person('ugo', 'jump', { face: 'happy', lift: 84, near: [-30, -50, 'open'], far: [112, 150, 'fist'], holdsFar: CUP })],
      [820, 684, 1.3, person('grandma', 'clap', { face: 'happy', lean: -8 }), LEFT],
    ],
  },

  'sc-f1-l05-p1': {
    says: 'Ugo holds up a big nut.',
    place: 'yard',
    cast: [[400, 690, 1.9, person('ugo', 'stand', { face: 'licking', gaze: [1, 0], near: [-48, 32, 'fist'], far: { to: [96, 40], hand: 'rest', way: 100 }, holdsFar: put(hairyCoconut(), { at: [10, -50], k: 1.1 }) })]],
  },
  'sc-f1-l05-p3': {
    says: 'Ugo squeezes the nut with both hands as hard as he can.',
    place: 'yard', closeUp: [450, 285, 1.6],
    cast: [
      [370, 690, 1.95, person('ugo', 'hips', { face: 'cross', gaze: [1, 1], tilt: 4, farInFront: true, hugs: put(hairyCoconut(), { at: [94, 52] }), near: { to: [62, 90], hand: 'rest', way: 96 }, far: { to: [82, 6], hand: 'rest', way: 76 }, onFace: arrange([[-72, -10, 1, drop(), { rot: 30 }], [74, -16, 1, drop(), { rot: -30 }]]) })],
      [680, 400, 1.6, flutter()],
    ],
  },
  'sc-f1-l05-p4': {
    says: 'Ugo taps the nut on a pot, and the pot cracks.',
    place: 'yard',
    cast: [
      [640, 560, 2, clayPot(CRACK)],
      [590, 410, 1.3, bang()],
      [290, 690, 1.75, person('ugo', 'stand', { face: 'surprised', lean: 8, gaze: [1, 1], far: { at: [104, -190], hand: 'rest', way: 90 }, holdsFar: put(NUT, { at: [34, -6] }) })],
    ],
  },
  'sc-f1-l05-p5': {
    says: 'Ugo hits the nut with a rock that he has dug up.',
    place: 'back-yard',
    cast: [
      [780, 640, 1.3, plantingHole()],
      [530, 616, 1.8, NUT],
      [530, 500, 1.2, speed(), { rot: 90 }],
      [270, 690, 1.95, person('ugo', 'kneel', { face: 'cross', lean: 10, gaze: [1, 1], far: { at: [104, -190], hand: 'rest', way: 110 }, holdsFar: put(ROCK, { at: [30, 14], k: 0.9 }) })],
    ],
  },
  'sc-f1-l05-p6': {
    says: 'Sad Ugo lets the nut fall on a mat.',
    place: 'back-yard',
    cast: [
      [600, 700, 1.15, mat(460, 'green')],
      [560, 580, 1.55, NUT], [560, 490, 1.1, speed(), { rot: 90 }],
      [290, 680, 1.8, person('ugo', 'stand', { face: 'sad', lean: 8, tilt: 8, gaze: [1, 1], near: [-4, 0, 'rest'], far: [60, 70, 'open'] })],
    ],
  },
  'sc-f1-l05-p7': {
    says: 'The pig sits down on the nut, which cracks in two; Ugo grins.',
    place: 'back-yard',
    cast: [
      [610, 704, 1.25, mat(500, 'green')],
      [670, 606, 1.75, SITTING_PIG, LEFT],
      [730, 644, 1.3, bang()],
      [630, 696, 1.35, NUT_HALF, { rot: -22 }], [826, 696, 1.35, NUT_HALF, { rot: 22 }],
      [200, 684, 1.7, person('ugo', 'cheer', { face: 'glad', gaze: [1, 0.6] })],
    ],
  },

  'sc-f2-l05-p1': {
    says: 'Ugo and Chika each hold a box, and the two are alike.',
    place: 'road',
    cast: [
      [150, 684, 1.6, offering('ugo', SHUT_BOX)],
      [810, 684, 1.6, offering('chika', SHUT_BOX), LEFT],
    ],
  },
  'sc-f2-l05-p3': {
    says: 'Ugo licks his lips at the yam in his box.',
    place: 'road',
    cast: [[330, 694, 2, offering('ugo', YAM_BOX, { face: 'licking' })]],
  },
  'sc-f2-l05-p4': {
    says: 'Chika smiles at the chick in her box.',
    place: 'road',
    cast: [[640, 700, 1.85, offering('chika', put(chickBox(), { flip: true })), LEFT]],
  },
  'sc-f2-l05-p5': {
    says: 'Ugo and Chika bump into each other, and both boxes drop.',
    place: 'road',
    cast: [
      [480, 290, 2.2, bang()],
      [250, 670, 1.6, person('ugo', 'recoil', { face: 'surprised', gaze: [1, 0.5] })],
      [720, 670, 1.6, person('chika', 'recoil', { face: 'surprised', gaze: [1, 0.5] }), LEFT],
      [410, 560, 1.1, SHUT_BOX, { rot: 24 }], [560, 680, 1.1, SHUT_BOX, { rot: -20 }],
      [550, 540, 1, speed(), { rot: 90 }], [440, 440, 1, speed(), { rot: 90 }],
    ],
  },
  'sc-f2-l05-p6': {
    says: 'Chika has taken off the lid and finds yam.',
    place: 'road',
    cast: [
      [360, 660, 1.7, YAM_BOX], [150, 670, 1.4, BOX_LID, { rot: -8 }],
      [730, 690, 2, person('chika', 'kneel', { face: 'licking', lean: 8, gaze: [1, 1], near: { to: [-6, 60], hand: 'rest', way: 90 }, far: [50, 120, 'open'] }), LEFT],
    ],
  },
  'sc-f2-l05-p7': {
    says: 'Ugo, spoon in hand, yells as a chick cheeps out of his box.',
    place: 'road', closeUp: [510, 340, 1.35],
    cast: [
      [730, 670, 2, chickBox({ mouth: 'open' }), LEFT], [630, 390, 1.2, noise(), LEFT],
      [320, 690, 1.8, person('ugo', 'recoil', { face: 'scared', gaze: [1, 0.5], near: [-72, -140, 'fist'], holdsNear: put(spoon(), { k: 0.8, rot: -20 }) })],
    ],
  },
};
