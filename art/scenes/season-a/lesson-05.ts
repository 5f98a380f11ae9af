/*
 * Builds the pictures for three sets of scenes: a hot bus ride with a crying baby, a digging dog
 * and its mud bath, and a box of chicks. Props and costumes that recur are made first, and SCENES
 * then places them on a page by x, y, scale, drawing and an optional turn or mirroring. The cast
 * is painted in list order, so OPEN_BUS.back comes first and OPEN_BUS.front last, with the
 * passengers between them. Coordinates grow downwards, so a negative y inside a prop lies above
 * its own ground line.
 */
import { chick, duck } from '../../kit/animals/birds.ts';
import { dog } from '../../kit/animals/dog.ts';
import { pig } from '../../kit/animals/pig.ts';
import { box, fluff, join, oval, ovals } from '../../kit/form.ts';
import { darker } from '../../kit/paint.ts';
import {
  type Actor,
  arrange,
  type Drawing,
  groundShadow,
  type Halves,
  mark,
  motif,
  put,
  scatter,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { baby } from '../../kit/people/baby.ts';
import { bust, waistUp } from '../../kit/people/bust.ts';
import { CAST } from '../../kit/people/cast.ts';
import type { Expression } from '../../kit/people/faces.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { openBook } from '../../kit/things/books.ts';
import { basket, carton } from '../../kit/things/containers.ts';
import { yam } from '../../kit/things/food.ts';
import { stool } from '../../kit/things/furniture.ts';
import { brimmedHat } from '../../kit/things/hats.ts';
import { mound, wallow } from '../../kit/things/outdoors.ts';
import { blob, drop, flutter, noise, notes, questionMark, snores } from '../../kit/things/signs.ts';
import { keys } from '../../kit/things/tools.ts';
import { bus, wheel } from '../../kit/things/vehicles.ts';

/** Fills the page, with its near side cut away: the floor is at y 620, and the side hides everything below 574. */
const OPEN_BUS: Halves = {
  back: [
    shape('yellow', 'M14 130Q14 60 84 60L800 60Q860 60 876 120L946 400L946 640L14 640Z'),
    shape('cream', 'M44 140Q44 104 80 104L800 104Q832 104 840 136L908 410L908 620L44 620Z', {
      inside: scatter(motif('glass', box(0, 122, 164, 110, 16)), '72 0 262 0 452 0 642 0'),
    }),
  ],
  front: [
    shape('yellow', box(8, 574, 944, 96, 18), {
      inside: solid(join(box(0, 594, 960, 9, 0), box(0, 614, 960, 9, 0)), 'tyre'),
    }),
    shape('white', oval(936, 540, 15, 22)),
    scatter(put(wheel(), { k: 1.3 }), '180 654 780 654'),
  ],
};
/** For somebody who sits at (0, 0), facing right. */
const seat = (height: number) =>
  shape(
    'navy',
    join(box(-76, -height - 130, 30, height + 130, 12), box(-70, -height, 140, 26, 12)),
  );
/**
 * The cushion spans y -104 to -78 and the back rises to -234, which suits a grown-up. The girl's
 * seat in the fanning scene is made with 58 instead, so its cushion is 46 units lower while the
 * back keeps its 130 units above the cushion.
 */
const ADULT_SEAT = seat(104);
/**
 * One drop on each side of the face, turned 24 degrees in opposite directions. The left one sits 8
 * units lower, so the pair is not a perfect mirror image.
 */
const SWEAT = arrange([
  [-66, -14, 0.9, drop(), { rot: 24 }],
  [68, -22, 0.9, drop(), { rot: -24 }],
]);
/**
 * Shared by three of the four heads in the bus window; papa is drawn without it. `as const` keeps
 * 'worried' as a literal type, which would otherwise widen to string and no longer match a named
 * face.
 */
const HOT = { face: 'worried', onFace: SWEAT } as const;
/**
 * Goes into the far hand through holdsFar, so the offset and turn are relative to that hand and
 * not to the page. The scene with the sleeping baby wraps it in a second put of 0.95, which brings
 * the book to 0.85 x 0.95, about 0.81 of its own size, before the girl's scale applies.
 */
const BOOK_AS_FAN = put(openBook(), { at: [22, -40], rot: 20, k: 0.85 });
/**
 * The seat comes first so that the sitter is painted over it. `acting` is spread last, so whatever
 * a caller passes wins over the pose given here; the spread is shallow, so a new `near` replaces
 * the whole arm setting and not just one of its values. The one call adds only a gaze and keeps
 * both arms round the baby.
 */
const nursing = (little: Drawing, acting: Acting) => [
  ADULT_SEAT,
  person('teacher', 'sit', {
    near: { to: [22, 74], hand: 'rest', way: 90 },
    far: [10, 50, 'rest'],
    hugs: little,
    shadow: false,
    ...acting,
  }),
];
/**
 * Supplies the `little` that nursing hugs. The place on the lap is settled here, so nursing needs
 * to know nothing about the baby's size; a change to the sitter's pose or to the 1.1 scale means
 * checking this offset as well.
 */
const onLap = (expression: Expression) => put(baby('sit', expression), { at: [84, 122], k: 1.1 });

/** The soil flies out of the hole: behind the dog it would be taken for droppings. */
const DIGGING = [
  put(mound(), { at: [224, 14], k: 0.8 }),
  shape('soil', oval(66, 8, 84, 22), { inside: solid(oval(66, 14, 70, 16), darker('soil', 0.5)) }),
  put(dog('dig', { shadow: false, gaze: [1, 1], neck: 150, tilt: 4 }), { at: [0, 4] }),
  scatter(shape('soil', fluff(0, 0, 8, 6, 5, 0.3)), '96-14 124-30 154-40 184-66 218-78'),
];
/**
 * A copy of the cast member with a mud stain added, so CAST.man himself stays as he was for other
 * pictures. All four mud bath scenes use it, which keeps the stain in the same spot while his pose
 * and face change.
 */
const MUDDY_MAN = { ...CAST.man, onChest: put(blob(), { at: [22, 30], k: 0.8 }) };
/**
 * A finished drawing and not a function, so its happy eyes and stain are the same wherever it
 * appears. Scenes can change only its place, size and direction; with LEFT the stain is mirrored
 * along with the pig.
 */
const MUDDY_PIG = pig('lie', {
  eyes: 'happy',
  shadow: false,
  onCoat: put(blob(), { at: [-26, -104], k: 1.3 }),
});
/**
 * Bathers are placed in the wallow's own units and then scaled with it. In sa-f1-l05-p4 the man at
 * [10, -18, 0.8] inside a wallow at [480, 660, 1.75] ends up at x 480 + 17.5 = 497.5, y 660 - 31.5
 * = 628.5 and scale 1.4. Later bathers are painted over earlier ones, which is why the man is
 * listed before the pig and the duck. The near edge of the wallow goes over them all, so they seem
 * to sit in the mud.
 */
const inMud = (...bathers: Actor[]) => within(wallow(), arrange(bathers));

/**
 * Kept apart from the man because it is also a prop: in sa-f2-l05-p7 it lies upside down, turned
 * 180 degrees, and is painted after the six chicks so that it hides their lower halves.
 */
const STRAW_HAT = brimmedHat('straw', 'red');
/**
 * Wears the hat while he searches and while he yells. The last chick scene uses plain 'man'
 * instead, since by then the hat stands beside him full of chicks; dressing him in this copy there
 * would show the hat twice.
 */
const YAM_MAN = { ...CAST.man, hat: STRAW_HAT };
/**
 * The yams are turned 70 and -64 degrees, so they lean in opposite directions and read as two.
 * Going through `within` lets the front of the basket cover their lower ends; painted after the
 * basket they would float in front of it.
 */
const YAMS = within(
  basket(),
  arrange([
    [-30, -100, 0.75, yam(), { rot: 70 }],
    [34, -98, 0.75, yam(), { rot: -64 }],
  ]),
);
/**
 * The body is 140 wide and reaches up to y -80; the lid narrows from that width to 112 at y -98,
 * which gives it a slanted top. The strip down the middle covers x -10 to 10, and the four dots,
 * two on each side, start at x 26 and so stay clear of it. The strip begins at -84, above the
 * body's edge, so no gap shows under the lid, which is painted afterwards.
 */
const SHUT_BOX = [
  shape('sack', box(-70, -80, 140, 80, 2), {
    shade: 8,
    inside: [
      motif('sack-rim', box(-10, -84, 20, 34, 0)),
      solid(ovals('-50-62 -30-62 30-62 50-62', 4)),
    ],
  }),
  shape('sack-rim', 'M-70-80L-56-98L56-98L70-80Z', { inside: mark('M0-98L0-80', 2) }),
];
/** Two rows of three, so that each can be counted. */
const sixOf = (one: Drawing) => scatter(one, '-58-46 0-50 58-46 -62 0 -2 0 58 0');
/**
 * One sleeping chick repeated six times, so all six are identical. The positions in sixOf list the
 * upper row first, at y -46 and -50, and the lower row at 0 after it, so the nearer chicks overlap
 * those behind.
 */
const SLEEPING_CHICKS = sixOf(chick('sit', { eyes: 'closed' }));
/**
 * Does by hand what `within` does elsewhere: far side, contents, near side. Both halves must keep
 * the same 1.3 scale or the carton would come apart. The chicks are sized separately: with an
 * offset of -96 and a scale of 0.95 the lower row stands at y -96 and the middle chick of the
 * upper row at -96 - 47.5 = -143.5, while the near side hides their feet.
 */
const boxOf = (chicks: Drawing) => [
  put(carton().back, { k: 1.3 }),
  put(chicks, { at: [0, -96], k: 0.95 }),
  put(carton().front, { k: 1.3 }),
];
/**
 * The stool goes behind him, and whatever lies on his knees is hung from the body through `hugs`,
 * so it follows the figure. `acting` comes last and may replace both arms: sa-f2-l05-p6 passes
 * false for the knees and gives new `near` and `far` hands, because there is no box left to hold.
 */
const chidiWith = (onKnees: Drawing, acting: Acting) => [
  put(stool(), { at: [6, 0] }),
  person('chidi', 'sit', {
    far: [20, 70, 'rest'],
    near: { at: [16, -100], hand: 'rest', way: 90 },
    hugs: put(onKnees, { at: [82, 72] }),
    ...acting,
  }),
];
/**
 * At 0.8 the box is 112 wide. Its own shift of -8 adds to the 82 that chidiWith applies, so it
 * rests at x 74, a little closer to his body than the open carton of sa-f2-l05-p5, which stays at
 * 82.
 */
const LAP_BOX = put(SHUT_BOX, { k: 0.8, at: [-8, 0] });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-L05-story-1': {
    says: 'A girl and her grandmother sweat in a full yellow bus under a burning sun.',
    place: 'warm-high',
    cast: [
      [474, 700, 1.18, within(bus(), arrange([
        [-275, -170, 0.9, bust('man', HOT)], [-90, -166, 1, bust('grandma', HOT)], [90, -160, 1, bust('ada', HOT)], [262, -170, 0.9, bust('papa')],
      ]))],
    ],
  },
  'ph-L05-story-2': {
    says: 'A baby cries in the bus while a man sings to it and a woman shakes her keys.',
    place: 'warm-high',
    cast: [
      [0, 0, 1, OPEN_BUS.back],
      [170, 574, 1.35, waistUp('man', 'stand', { face: 'singing', lean: 6, tilt: -10, near: { to: [0, 44], hand: 'rest', way: 110 }, far: [4, 30, 'rest'] })],
      [280, 330, 1, notes()],
      [440, 574, 1, shape('navy', box(-120, -36, 240, 50, 14))],
      [440, 544, 1.6, baby('sit', { face: 'crying' })],
      [810, 590, 1.3, waistUp('trader', 'stand', { face: 'glad', gaze: [1, 0.6], far: { to: [80, -44], hand: 'fist' }, holdsFar: put(keys(), { k: 1.25, at: [10, 10] }) }), LEFT],
      [580, 310, 1, flutter(), { flip: true, rot: -20 }],
      [0, 0, 1, OPEN_BUS.front],
    ],
  },
  'ph-L05-story-3': {
    says: 'The girl fans the baby with her open book, and the baby looks up.',
    place: 'warm-high',
    cast: [
      [0, 0, 1, OPEN_BUS.back],
      [770, 620, 1.3, nursing(onLap({ face: 'surprised', gaze: [1, -0.7], tears: 1 }), { gaze: [1, 0.5] }), LEFT],
      [190, 620, 1.5, [seat(58), person('ada', 'sit', { face: 'glad', gaze: [1, 0], far: { to: [88, 10], hand: 'fist' }, holdsFar: BOOK_AS_FAN, shadow: false })]],
      [0, 0, 1, mark('M480 320Q510 310 540 334M470 360Q506 350 540 374M456 400Q494 392 530 414', 4, 'blue')],
      [0, 0, 1, OPEN_BUS.front],
    ],
  },
  'ph-L05-story-4': {
    says: 'The baby sleeps, and the passengers lean towards the girl and her book.',
    place: 'warm-high',
    cast: [
      [0, 0, 1, OPEN_BUS.back],
      [850, 560, 1.25, waistUp('man', 'stand', { face: 'happy', lean: 12, tilt: -10, far: [0, 0, 'rest'], near: [-4, 0, 'rest'] }), LEFT],
      [710, 596, 1.2, bust('grandma', { face: 'happy' }), { flip: true, rot: 8 }],
      [130, 560, 1.2, waistUp('teacher', 'hold', { face: 'happy', lean: 6, farInFront: false, hugs: put(baby('wrapped', { face: 'asleep' }), { at: [26, 116], k: 1.2, flip: true }), near: { to: [10, 80], hand: 'rest', way: 90 }, far: [0, 0, 'rest'] })],
      [370, 570, 1.4, waistUp('ada', 'stand', { face: 'puffing', gaze: [1, 0], far: { to: [84, 30], hand: 'fist' }, holdsFar: put(BOOK_AS_FAN, { k: 0.95 }) })],
      [540, 330, 1.1, flutter(), { rot: -70 }],
      [215, 400, 0.8, snores()],
      [0, 0, 1, OPEN_BUS.front],
    ],
  },

  'sa-f1-l05-p1': {
    says: 'A dog digs a hole.',
    place: 'day-sun',
    cast: [[320, 630, 2, DIGGING]],
  },
  'sa-f1-l05-p3': {
    says: 'The dog digs and sweats under the hot sun.',
    place: 'warm-high',
    cast: [
      [620, 640, 1.9, DIGGING, LEFT],
      [420, 310, 1.4, drop(), { rot: 150 }], [480, 286, 1.4, drop(), { rot: 180 }],
    ],
  },
  'sa-f1-l05-p4': {
    says: 'A pig, a man and a duck sit happily in the mud.',
    place: 'warm-high',
    cast: [
      [480, 660, 1.75, inMud([10, -18, 0.8, waistUp(MUDDY_MAN, 'cheer', { face: 'happy' })], [-146, -14, 0.72, MUDDY_PIG], [156, -22, 0.75, duck('sit', { eyes: 'happy', shadow: false }), LEFT])],
    ],
  },
  'sa-f1-l05-p5': {
    says: 'The mud is full, and the dog is left standing beside it.',
    place: 'warm-high',
    cast: [
      [650, 570, 1.2, inMud([0, -18, 0.95, waistUp(MUDDY_MAN, 'stand', { face: 'happy', near: [-110, -150, 'open'], far: [110, 150, 'open'] })], [146, -14, 0.75, MUDDY_PIG, LEFT], [-140, -22, 0.8, duck('sit', { eyes: 'happy', shadow: false })])],
      [170, 706, 1.45, dog('stand', { neck: 130, tilt: 6, gaze: [1, -0.8], mouth: 'open' })],
      [270, 450, 1.2, questionMark()],
    ],
  },
  'sa-f1-l05-p6': {
    says: 'The man in the mud calls and pats his head, and the dog jumps.',
    place: 'warm-high',
    cast: [
      [640, 660, 1.25, inMud([-20, -18, 1.1, waistUp(MUDDY_MAN, 'stand', { face: 'calling', gaze: [1, -0.3], near: { toFace: [-66, -20], hand: 'rest', way: 140, bend: -1 }, far: [70, 130, 'open'] }), LEFT])],
      [250, 500, 1.55, dog('run', { shadow: false, mouth: 'open' }), { rot: -32 }],
      [220, 660, 1, groundShadow(0, 110)],
    ],
  },
  'sa-f1-l05-p7': {
    says: 'The dog sleeps on the head of the man, who sits in the mud.',
    place: 'warm-high', closeUp: [450, 290, 1.7],
    cast: [
      [480, 670, 1.65, inMud([0, -18, 0.85, waistUp(MUDDY_MAN, 'hips', { face: 'surprised', tilt: 0, gaze: [0, -1], onHead: put(dog('lie', { eyes: 'closed', shadow: false }), { at: [-14, 8], k: 1.1 }) })], [-166, -14, 0.6, MUDDY_PIG], [170, -22, 0.65, duck('sit', { shadow: false, gaze: [1, -1] }), LEFT])],
      [600, 136, 0.9, snores()],
    ],
  },

  'sa-f2-l05-p1': {
    says: 'Six chicks look out of a box.',
    place: 'road',
    cast: [[480, 684, 2.6, boxOf(sixOf(chick()))]],
  },
  'sa-f2-l05-p3': {
    says: 'Chidi sits with a shut box on his lap.',
    place: 'road', closeUp: [450, 330, 1.6],
    cast: [[400, 684, 2.1, chidiWith(LAP_BOX, { gaze: [1, 0.6] })]],
  },
  'sa-f2-l05-p4': {
    says: 'A noise comes from the box; a man bends over his yams to look for it.',
    place: 'road',
    cast: [
      [140, 684, 1.5, chidiWith(LAP_BOX, { gaze: [1, -0.2] })],
      [350, 490, 1, noise()],
      [560, 690, 1.3, YAMS],
      [820, 684, 1.25, person(YAM_MAN, 'bend', { face: 'thinking', gaze: [1, 1], far: { at: [170, -210], hand: 'fist' }, holdsFar: put(yam(), { rot: -30, k: 0.8, at: [30, -14] }) }), LEFT],
      [490, 250, 1.4, questionMark()],
    ],
  },
  'sa-f2-l05-p5': {
    says: 'Six chicks jump out of the box, and the man yells.',
    place: 'road',
    cast: [
      [130, 684, 1.5, chidiWith(put(within(carton()), { k: 0.65, at: [0, 0] }), { face: 'surprised', gaze: [1, -0.8] })],
      [0, 0, 1.3, scatter(chick('flap', { mouth: 'open' }), '220 330 240 230 310 300 330 190 400 270 390 380')],
      [770, 684, 1.2, person(YAM_MAN, 'recoil', { face: 'calling', gaze: [1, 0], near: [-20, -10, 'open'] }), LEFT],
    ],
  },
  'sa-f2-l05-p6': {
    says: 'Chidi sings, and the six chicks sleep in the box.',
    place: 'road',
    cast: [
      [220, 684, 1.85, chidiWith(false, { face: 'singing', tilt: -8, near: [-14, 62, 'rest'], far: [30, 130, 'open'] })],
      [370, 280, 1.4, notes()],
      [660, 684, 1.75, boxOf(SLEEPING_CHICKS), LEFT],
      [760, 300, 1.1, snores()],
    ],
  },
  'sa-f2-l05-p7': {
    says: 'The man sleeps against his yams; the six chicks sit in his hat.',
    place: 'road',
    cast: [
      [110, 660, 1.3, YAMS],
      [260, 660, 1.35, person('man', 'sitUp', { face: 'asleep', lean: -16, tilt: -8, near: { to: [22, 76], hand: 'rest', way: 90 }, far: [10, 60, 'rest'] })],
      [300, 290, 1.2, snores()],
      [740, 690, 1.5, [groundShadow(0, 100), put(sixOf(chick('sit')), { at: [0, -90], k: 0.9 }), put(STRAW_HAT, { at: [0, -88], rot: 180, k: 1.35 })], LEFT],
    ],
  },
};
