/*
 * Sets out a storyteller's visit in the hall, a goat kept awake by a storm, and a toad who sings
 * for rain. Small drawings are nested into larger ones: the rain cloud goes on to the book cover
 * and into the toad's thought, and a view goes into a window. `inBed` and `onRock` keep an animal
 * and what it rests on together, so a scene only has to say how the animal acts and where the
 * group stands. The constants use one another while the module loads, so a drawing must stay above
 * those that contain it.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import type { FourLegActing } from '../../kit/animals/four-legs.ts';
import { toad } from '../../kit/animals/frog.ts';
import { goat } from '../../kit/animals/goat.ts';
import { snail } from '../../kit/animals/small-animals.ts';
import { box, fluff, join, oval } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { lighter } from '../../kit/paint.ts';
import {
  type Actor,
  arrange,
  cover,
  type Drawing,
  mark,
  mirrored,
  put,
  shape,
  solid,
} from '../../kit/pen.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { dripsAt } from '../../kit/things/brookside.ts';
import { bucket } from '../../kit/things/containers.ts';
import { flatRock } from '../../kit/things/flat-rock.ts';
import { foldedBook } from '../../kit/things/folded-book.ts';
import { doorway, openWindow } from '../../kit/things/furniture.ts';
import { crown } from '../../kit/things/hats.ts';
import { cloud, moon, puddle, rainfall, sun, WATER } from '../../kit/things/outdoors.ts';
import { noise, notes, snores, splash, thought } from '../../kit/things/signs.ts';

/**
 * The rain is listed first, so that the cloud covers the tops of its streaks. Scales multiply on
 * the way out: in the toad's thought the cloud is drawn at 0.8 × 0.85 = 0.68 before the scene's
 * own 1.35.
 */
const RAIN_CLOUD = [
  put(rainfall(110, 70, 28), { at: [-50, 26] }),
  put(cloud('cloud-dark'), { k: 0.8 }),
];
/**
 * Hangs from its top at y 0 and ends in a point at -16 108. Over the river, at 700 130 and scale
 * 3, the point comes to y 130 + 324 = 454, a little above the water's edge at about 480.
 */
const BOLT = shape('yellow', 'M6 0L-22 56L0 52L-16 108L36 36L12 40L34 0Z');
/**
 * The closed book, cover picture and all, is one drawing, so the scenes can scale it to the hands
 * that hold it: 0.85 when hugged, 0.75 when shown and 0.6 in the bow.
 */
const RAIN_BOOK = foldedBook(put(RAIN_CLOUD, { at: [4, -16], k: 0.48 }));
/**
 * The open book as the listeners see it. The red cover is larger than the leaves and shows round
 * them, and also between them, since each leaf starts 1 away from the middle. The writing is on
 * the left leaf only, because the right one has the picture; there the cloud comes after the bolt
 * and hides its top. The small placed list uses the same order as a cast: x, y, scale, drawing.
 */
const STORM_PAGE = [
  shape('red', 'M-66-40L66-40L66 46L0 50L-66 46Z'),
  mirrored(shape('white', 'M1-38Q26-52 60-46L60 38Q26 32 1 44Z')),
  mark('M-50-24L-12-20M-50-6L-12-2M-50 12L-12 16', 2.2),
  arrange([
    [28, -12, 0.38, BOLT],
    [31, -16, 0.28, cloud('cloud-dark')],
  ]),
];
/**
 * The view is simply laid over the window and is not cut to the opening here. A new view must
 * therefore be placed and scaled to fit it, as the two below are.
 */
const windowOn = (outside: Colour, view: Drawing) => [openWindow(outside), view];
const RAINY_WINDOW = windowOn('zinc', [
  put(rainfall(140, 96, 30), { at: [-64, -112] }),
  put(cloud('cloud-dark'), { at: [0, -128], k: 0.68 }),
]);
/**
 * Tells by itself that the rain has passed, in the clapping scene. The sun stands 88 above the
 * window's origin, so at scale 0.9 and y 280 it is drawn at about y 201, with a scale of 0.9 ×
 * 0.95 = 0.855.
 */
const SUNNY_WINDOW = windowOn('sky', put(sun(), { at: [0, -88], k: 0.95 }));
/**
 * Shared by both children, so they listen in the same way; a change here moves both. The gaze goes
 * forward and, being negative in its second number, up. The children are turned with LEFT, which
 * makes forward the side where Titi stands. The near hand is the one at the ear, so the far arm is
 * left to the floor pose.
 */
const LISTENS: Acting = {
  gaze: [1, -0.5],
  near: { toFace: [-68, 34], hand: 'rest', way: 176, upper: -70 },
};

/** Open towards us; its floor is 690 down the page. */
const SHED = [
  shape(lighter('mud-wall', 0.45), box(130, 260, 700, 430, 0)),
  shape(lighter('khaki', 0.3), box(130, 600, 700, 96, 0)),
  shape('wood-dark', join(box(116, 260, 24, 440), box(820, 260, 24, 440))),
  shape('thatch', 'M480 110L900 290Q480 266 60 290Z', {
    inside: mark(times(9, i => `M${440 + i * 10} 150L${120 + i * 90} 290`).join(''), 2),
  }),
];
/** Lies over the window of the room's background. */
const STORM_OUTSIDE: Actor = [850, 250, 0.7, RAINY_WINDOW];
/**
 * The loose stalks are drawn for the right side and mirrored, five strokes giving ten. Some run
 * out to x 172, beyond the heap, so the bed needs more room at the sides than the straw shape
 * alone suggests.
 */
const STRAW_BED = [
  shape('straw', fluff(0, -6, 150, 20, 17, 0.2)),
  mirrored(mark('M116-8L166-26M124 0L172-4M110 6L156 20M70 4L96 22M30 4L42 22', 2, 'wood-dark')),
];
/**
 * The straw comes first and the goat lies 6 higher, on top of it. `shadow: false` stands before
 * the spread, so it is a default that a scene may still override. Turning the result with LEFT
 * turns goat and bed as one.
 */
const inBed = (acting: FourLegActing) => [
  STRAW_BED,
  put(goat('lie', { shadow: false, ...acting }), { at: [0, -6] }),
];

/**
 * Toad and hat are grouped before they are raised on to the rock, so one move and one scale serve
 * both. The hat's place works out as x -8 + 22 × 1.3 = 20.6 and y -78 - 98 × 1.3 = -205.4, at
 * scale 0.55 × 1.3 = 0.715, all before the scene's own scale. That place is fixed and takes no
 * account of `acting`: a toad who tilts his head would leave the crown behind. Without `worn` he
 * sits bareheaded.
 */
const onRock = (acting: AnimalActing, worn?: Drawing) => [
  flatRock(),
  put([toad('sit', { shadow: false, ...acting }), put(worn, { at: [22, -98], k: 0.55 })], {
    at: [-8, -78],
    k: 1.3,
  }),
];
/**
 * The same song before the rain and after the bucket, so the two scenes match. `as const` keeps
 * 'open' and 'happy' as exact values; otherwise their types would widen to plain strings. Under
 * the burning sun he sings with other eyes, and that scene writes its own acting.
 */
const SINGS = { mouth: 'open', eyes: 'happy' } as const;

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb11-storyteller': {
    says: 'Shy Titi holds a little book with a rain cloud on it; rain pours past the window.',
    place: 'hall',
    cast: [
      [700, 400, 1.45, RAINY_WINDOW],
      [290, 700, 1.95, person('titi', 'hold', { face: 'worried', tilt: 8, gaze: [0.6, 0.6], farInFront: false, hugs: put(RAIN_BOOK, { at: [30, 64], k: 0.85 }), near: { to: [-22, 92], hand: 'rest', way: 90 }, far: { to: [72, 84], hand: 'rest', way: 170 } })],
    ],
  },
  'ph-sb11-listen': {
    says: 'Two children sit at Titi’s feet, each with a hand behind one ear.',
    place: 'hall',
    cast: [
      [140, 670, 1.6, person('titi', 'show', { holdsFar: put(RAIN_BOOK, { at: [20, -36], k: 0.75 }) })],
      [510, 690, 1.6, person('obi', 'floor', LISTENS), LEFT],
      [790, 690, 1.6, person('chika', 'floor', LISTENS), LEFT],
    ],
  },
  'ph-sb11-share': {
    says: 'Titi shows a page with a storm cloud and speaks up; the two children laugh.',
    place: 'hall',
    cast: [
      [160, 680, 1.7, person('titi', 'show', { face: 'calling', far: [60, 90, 'fist'], holdsFar: put(STORM_PAGE, { at: [54, -26], k: 1.05 }) })],
      [280, 240, 1.2, noise()],
      [630, 690, 1.4, person('obi', 'floor', { face: 'happy', tilt: -10 }), LEFT],
      [840, 690, 1.4, person('chika', 'floor', { face: 'happy', tilt: -10 }), LEFT],
    ],
  },
  'ph-sb11-clap': {
    says: 'Titi bows with her book while the two children clap; the sun shines in.',
    place: 'hall',
    cast: [
      [560, 280, 0.9, SUNNY_WINDOW],
      [140, 680, 1.65, person('titi', 'bow', { face: 'happy', holdsFar: put(RAIN_BOOK, { at: [26, 10], k: 0.6 }) })],
      [580, 690, 1.55, person('obi', 'floor', { arms: 'clap', face: 'glad' }), LEFT],
      [820, 690, 1.55, person('chika', 'floor', { arms: 'clap', face: 'happy' }), LEFT],
    ],
  },

  'sb-f1-l11-p1': {
    says: 'A goat lies wide awake on his straw at night.',
    place: 'dusk',
    cast: [[790, 190, 1.3, moon()], [420, 660, 2.2, inBed({ eyes: 'wide', mouth: 'shut', gaze: [0, 0] })]],
  },
  'sb-f1-l11-p3': {
    says: 'A storm rages round the hut, and the goat lies wide awake.',
    place: 'storm',
    cast: [[0, 0, 1, SHED], [450, 670, 1.75, inBed({ eyes: 'wide', gaze: [1, -1] })]],
  },
  'sb-f1-l11-p4': {
    says: 'Rain splashes on the roof and drips through it on to the goat’s feet.',
    place: 'storm',
    cast: [
      [0, 0, 1, SHED], [290, 196, 0.8, splash(), { rot: -22 }], [670, 196, 0.8, splash(), { rot: 22 }],
      [590, 670, 1.55, inBed({ eyes: 'wide', gaze: [1, 1], neck: 204, tilt: 24 }), LEFT],
      [0, 0, 1, dripsAt('440 320 440 400 440 480 440 556', 1.6)], [446, 636, 0.6, splash()],
    ],
  },
  'sb-f1-l11-p5': {
    says: 'A snail creeps in at the door and speaks to the goat.',
    place: 'hut',
    cast: [STORM_OUTSIDE, [130, 500, 1, [doorway(), cover('zinc', box(-80, -354, 160, 352, 0)), put(rainfall(140, 320, 46), { at: [-60, -340] })]], [190, 660, 1.7, snail({ gaze: [1, -0.6] })], [320, 570, 1, noise()], [700, 680, 1.7, inBed({ gaze: [1, 0.8] }), LEFT]],
  },
  'sb-f1-l11-p6': {
    says: 'The snail hums, and the goat nods off.',
    place: 'hut',
    cast: [STORM_OUTSIDE, [170, 660, 1.9, snail({ eyes: 'happy' })], [240, 400, 1.7, notes()], [690, 680, 1.75, inBed({ eyes: 'closed', neck: 140 }), LEFT]],
  },
  'sb-f1-l11-p7': {
    says: 'The goat snores, and now the snail is wide awake.',
    place: 'hut', closeUp: [350, 460, 1.5],
    fixed: [STORM_OUTSIDE],
    cast: [
      [700, 680, 1.75, inBed({ eyes: 'closed', mouth: 'open', neck: 130, tilt: -10 }), LEFT],
      [400, 350, 2.6, snores()], [400, 540, 1.5, noise(), LEFT],
      [160, 660, 1.9, [snail({ eyes: 'wide', gaze: [1, 0] }), solid(oval(52, -43, 11, 8), '#5A1E14')], { rot: -8 }],
    ],
  },

  'sb-f2-l11-p1': {
    says: 'A toad with a crown sits on a rock in the rain.',
    place: 'rain',
    cast: [[480, 680, 2.1, onRock({}, crown())]],
  },
  'sb-f2-l11-p3': {
    says: 'A fat toad sits on a rock, sings and thinks of rain.',
    place: 'pond',
    cast: [[290, 670, 2, onRock(SINGS)], [470, 480, 1.2, notes()], [730, 170, 1.35, thought(put(RAIN_CLOUD, { at: [0, -22], k: 0.85 }))]],
  },
  'sb-f2-l11-p4': {
    says: 'The toad sings on and sweats under a burning sun.',
    place: 'warm-high',
    cast: [[846, 104, 2.3, sun()], [360, 680, 2, onRock({ mouth: 'open', gaze: [1, -1] })], [0, 0, 1, dripsAt('290 260 250 320 500 240', 1.6)], [560, 450, 1.2, notes()]],
  },
  'sb-f2-l11-p5': {
    says: 'Ada runs past with a bucket, and water splashes out over the toad.',
    place: 'day-sun',
    cast: [
      [750, 690, 1.4, onRock({ eyes: 'wide', gaze: [1, -1] }), LEFT],
      [0, 0, 1, mark('M560 370Q640 270 730 320M580 400Q630 340 680 360M550 340Q650 200 800 290', 5, 'blue')],
      [0, 0, 1, dripsAt('770 350 830 330 700 380 860 400 620 460 880 480', 2.1)],
      [250, 680, 1.7, person('ada', 'run', { face: 'surprised', far: [70, 90, 'fist'], holdsFar: put(bucket(), { at: [-6, 50], rot: 48, k: 0.95 }) })],
    ],
  },
  'sb-f2-l11-p6': {
    says: 'The dripping toad sings proudly, with a crown on his head.',
    place: 'day-sun', closeUp: [500, 300, 1.7],
    cast: [[440, 670, 3, puddle()], [440, 660, 2.05, onRock(SINGS, crown())], [0, 0, 1, dripsAt('300 330 270 420 600 420 640 500 230 520', 1.6)], [660, 330, 1.6, notes()]],
  },
  'sb-f2-l11-p7': {
    says: 'A storm crashes on the river, and the toad hides in the bucket.',
    place: 'storm',
    cast: [
      [0, 0, 1, shape(WATER, 'M-10 490Q480 470 970 490L970 580Q480 550-10 590Z')], [760, 540, 1.4, splash()], [700, 130, 3, BOLT],
      [360, 690, 3.4, bucket(null)],
      [318, 558, 2.05, toad('sit', { eyes: 'wide', gaze: [1, -0.6], shadow: false })],
      [360, 690, 3.4, shape('bucket', 'M-45-78Q0-60 45-78L33-5Q0 6-33-5Z', { shade: 8, inside: mark('M-42-58Q0-46 42-58', 2) })],
    ],
  },
};
