/*
 * Defines the scenes of one lesson as a table from scene id to a caption, a place and a cast list.
 * Each cast entry gives x, y, scale and a drawing, sometimes followed by a placement such as
 * `LEFT` or a rotation. Order matters within a list, because later items overlap earlier ones.
 * Drawings that several scenes need are built once above the table, so an edit to one changes all
 * its users. `napping` and `tapping` are functions because the person varies; `tapping` spreads
 * `acting` last, so 'sa-f1-l02-p7' replaces the face 'glad' with 'happy' and keeps the other
 * settings.
 */
import { cock } from '../../kit/animals/birds.ts';
import { frog } from '../../kit/animals/frog.ts';
import { ant } from '../../kit/animals/small-animals.ts';
import { box, fluff, join, oval, ovals, rays } from '../../kit/form.ts';
import { arrange, mark, mirrored, motif, put, scatter, shape } from '../../kit/pen.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { sock } from '../../kit/things/clothing.ts';
import { bucket } from '../../kit/things/containers.ts';
import { corn } from '../../kit/things/food.ts';
import { bed, blanket, doorway, mat, openWindow, stool } from '../../kit/things/furniture.ts';
import { fire, tin } from '../../kit/things/kitchen.ts';
import { bang, drop, noise, questionMark, smell, snores, thought } from '../../kit/things/signs.ts';
import { broom, stick, tap } from '../../kit/things/tools.ts';

/**
 * Just the `back` of the bed is kept. What covers the sleeper comes from `blanket()` or `HEAP`,
 * listed after the bed, while 'sa-f2-l02-p7' uses the bed uncovered so that the seated boy stays
 * in full view.
 */
const BED = bed().back;
/**
 * Lifts a lying person from the floor line of the bed to its surface; negative y is up. The 78 is
 * in the bed's own units, so at scale 1.7 it becomes about 133 in the scene. `as const` keeps `at`
 * a pair instead of widening it to `number[]`.
 */
const ON_BED = { at: [0, -78] } as const;
/**
 * Person and blanket share one `put`, so they move together when `ON_BED` changes, and the blanket
 * comes second so that it lies over him. Three scenes use this at different scales. Their drops,
 * broom and snores have scene coordinates of their own, so a change of pose or offset here means
 * aiming those again.
 */
const CHIDI_ASLEEP = [
  BED,
  put([person('chidi', 'lie', { face: 'asleep', tilt: 24, shadow: false }), blanket()], ON_BED),
];

/** The end of the handle is at (0, 0), the head 280 below. */
const LONG_BROOM = put(broom(), { at: [0, 90] });

/**
 * Just the right-hand stone is written out, from x 56 to 110, and `mirrored` supplies its partner
 * on the left. The stones top out at y -84 and the bar runs from -94 to -85, so it rests on them.
 * It is 224 wide from x -112, which keeps it centred and reaches just past both stones. The corn
 * comes last, turned nearly on its side, so that it lies over the bar.
 */
const ROASTING_CORN = [
  put(fire(), { k: 1.1 }),
  mirrored(shape('stone', 'M56 6C50-40 56-84 78-84C102-82 114-30 110 6Z', { shade: 8 })),
  shape('iron', box(-112, -94, 224, 9)),
  put(corn(), { at: [-52, -114], rot: 86, k: 1.15 }),
];

/**
 * The origin belongs to the sleeper: the mat is shifted 36 down to lie under the body, and the
 * snores are placed up and to the left, near the head. The mat must come first or it would cover
 * the person. Everything scales together, so at 1.9 the mat sits about 68 below the y of the cast
 * entry.
 */
const napping = (who: 'obi' | 'titi') => [
  put(mat(440, 'mat', 'red'), { at: [-30, 36] }),
  person(who, 'lie', { face: 'asleep', tilt: 26, shadow: false }),
  put(snores(), { at: [-110, -130], k: 0.8 }),
];

/** The tin stands on the ground, under the end of the stick. */
const tapping = (who: 'obi' | 'titi', acting: Acting = {}) => [
  put(tin(), { at: [170, 0], k: 1.5 }),
  person(who, 'kneel', {
    face: 'glad',
    gaze: [1, 0.4],
    lean: 6,
    far: { at: [88, -126], hand: 'fist' },
    holdsFar: put(stick(), { rot: 114 }),
    ...acting,
  }),
  put(mark(rays(3, 30, 54, 100, 176), 3.4), { at: [182, -112] }),
];

/**
 * Sized and shifted to fit over a foot, for use in the `shoes` of a person. One entry there stands
 * for one foot, so 'sa-f2-l02-p6' pairs it with 'bare' and the next scene passes it twice. Socks
 * held in a hand are placed separately, at scale 1.6.
 */
const GREEN_SOCK = put(sock(), { at: [-1, 2], k: 1.15 });
/**
 * Turned by -84 degrees about its own origin, so the points given later by `scatter` or `put` say
 * where that origin lands. Scales multiply: inside a bed drawn at 2, this sock comes out at 3.8.
 */
const SOCK_STICKING_UP = put(sock(), { rot: -84, k: 1.9 });
/**
 * The cloth over the bed, whose right edge runs from about x 66 to 75. Feet placed further right
 * therefore stick out of it. The gold spots go through `inside`, as part of the shape, and their
 * centres all lie within its outline. In the point strings a minus sign also separates numbers, so
 * '-150-130' is the point (-150, -130).
 */
const HEAP = shape(
  'teal',
  'M-196-70C-214-170-120-196-70-164C-30-180 30-168 66-150Q80-100 72-48Q-60-34-196-48Z',
  {
    shade: 8,
    inside: motif('gold', ovals('-150-130 -90-116 -24-132 36-112 -130-76 -40-76 30-70', 9)),
  },
);
/**
 * The cloth has to stay last, so that it overlaps whatever part of the socks reaches back under
 * it. The string holds two points, (128, -142) and (150, -104), which gives one sock at each.
 * 'sa-f2-l02-p5' writes out its own list with one sock and a bare foot, so changes to these points
 * don't reach it.
 */
const FEET_IN_BED = [BED, scatter(SOCK_STICKING_UP, '128-142 150-104'), HEAP];
/**
 * Sole, big toe and smaller toes are joined into one path so that they fill as a single shape. The
 * short lines fall in the gaps between toes: the big toe is centred at x -11 with radius 7, so the
 * first line stands at -4. Move a toe and its line must follow. The open ankle starts at x -60;
 * 'sa-f2-l02-p5' scales it by 1.2 from x 128, which puts it near 56, close to the edge of the
 * cloth.
 */
const BARE_FOOT = shape(
  'skin',
  join(
    'M-60-10L-18-10Q-12-26-16-44L14-38Q6-16 8 4Q6 16-8 14L-60 16Z',
    oval(-11, -51, 7, 9),
    ovals('0-50 7-46 13-41', 4, 6),
  ),
  { inside: mark('M-4-54L-4-44M4-50L3-42M10-46L9-39', 1.6) },
);

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-l02-wake': {
    says: 'A boy sleeps under a cloth while a cock crows at the window.',
    place: 'hut',
    cast: [
      [770, 340, 1.4, openWindow()],
      [760, 334, 1.35, cock('stand', { mouth: 'open', shadow: false }), LEFT],
      [570, 180, 1.3, noise(), LEFT],
      [420, 680, 1.7, CHIDI_ASLEEP],
      [240, 330, 1.2, snores()],
    ],
  },
  'ph-l02-tap': {
    says: 'A girl with a full bucket drips water on the bare foot of the sleeping boy; the tap is outside the door.',
    place: 'hut',
    cast: [
      [850, 580, 1.3, doorway(), LEFT],
      [840, 560, 0.95, tap(), LEFT], [781, 446, 1.3, drop()],
      [310, 690, 1.35, CHIDI_ASLEEP],
      [630, 670, 1.6, person('ada', 'stand', { face: 'glad', gaze: [1, 0.9], tilt: 6, far: { at: [92, -206], hand: 'open', way: 60 }, near: [-44, -60, 'fist'], holdsNear: put(bucket(), { at: [0, 104], k: 0.82 }) }), LEFT],
      [456, 400, 1.3, drop()], [440, 436, 1.3, drop()], [460, 462, 1.3, drop()],
      [150, 410, 1, snores()],
    ],
  },
  'ph-l02-sweep': {
    says: 'A boy sweeps the floor, and the end of his long broom touches the nose of the sleeping boy.',
    place: 'hut',
    cast: [
      [450, 570, 1.55, CHIDI_ASLEEP],
      [276, 370, 1.2, LONG_BROOM, { rot: -12 }],
      [510, 708, 1.4, person('ugo', 'stand', { face: 'glad', gaze: [1, 0], lean: 8, tilt: -8, near: { at: [112, -118], hand: 'fist' }, far: { at: [138, -170], hand: 'fist' } }), LEFT],
      [220, 680, 1, shape('sack', fluff(0, 0, 44, 20, 8, 0.25))],
      [270, 250, 1, snores()],
    ],
  },
  'ph-l02-corn': {
    says: 'The boy sits wide awake at the fire and holds out both hands for the roasted corn.',
    place: 'yard',
    cast: [
      [810, 670, 2, stool()],
      [800, 672, 1.25, person('mama', 'sit', { face: 'glad', gaze: [1, 0.4], far: { to: [88, 26], hand: 'fist' }, holdsFar: put(corn(), { k: 1.2, rot: 20, at: [2, -10] }) }), LEFT],
      [490, 680, 1.2, ROASTING_CORN],
      [180, 680, 1.7, person('chidi', 'floor', { face: 'glad', gaze: [1, -0.5], lean: 8, tilt: -12, farInFront: false, near: { to: [54, 46], hand: 'open', way: 110 }, far: { to: [92, 14], hand: 'open', way: 120 } })],
      [490, 500, 1.1, smell()],
    ],
  },

  'sa-f1-l02-p1': {
    says: 'Titi taps a big tin with a stick.',
    place: 'back-yard',
    cast: [[330, 680, 2.1, tapping('titi')]],
  },
  'sa-f1-l02-p3': {
    says: 'Obi sleeps on a mat.',
    place: 'yard',
    cast: [[540, 620, 1.9, napping('obi')]],
  },
  'sa-f1-l02-p4': {
    says: 'Titi taps a tin beside the sleeping Obi.',
    place: 'yard',
    cast: [
      [280, 570, 1.15, napping('obi')],
      [800, 700, 1.55, tapping('titi'), LEFT],
    ],
  },
  'sa-f1-l02-p5': {
    says: 'Obi sits up on his mat and wonders whether an ant taps.',
    place: 'yard',
    cast: [
      [320, 700, 1.3, mat(420, 'mat', 'red')],
      [290, 660, 1.95, person('obi', 'floor', { face: 'thinking', gaze: [1, -0.6], tilt: 6, lean: 6, far: { toFace: [66, -4], hand: 'rest', way: 200 }, farInFront: false, shadow: false })],
      [680, 200, 1.7, thought([put(ant(), { at: [-20, 42], k: 0.75 }), put(questionMark(), { at: [72, 28], k: 0.8 })])],
    ],
  },
  'sa-f1-l02-p6': {
    says: 'Titi sleeps on the mat; her tin stands beside her.',
    place: 'back-yard', closeUp: [340, 470, 1.8],
    cast: [
      [480, 620, 1.75, napping('titi')],
      [870, 680, 1.8, tin()],
    ],
  },
  'sa-f1-l02-p7': {
    says: 'Obi laughs and taps the tin, and Titi starts up from the mat.',
    place: 'back-yard',
    cast: [
      [750, 690, 1.1, mat(360, 'mat', 'red')],
      [760, 640, 1.45, person('titi', 'sitUp', { face: 'surprised', gaze: [1, 0.3], near: [-100, -140, 'open'], far: [100, 140, 'open'], shadow: false }), LEFT],
      [170, 690, 1.6, tapping('obi', { face: 'happy' })],
    ],
  },

  'sa-f2-l02-p1': {
    says: 'Two green feet stick out from under the cloth on a bed.',
    place: 'hut',
    cast: [[500, 680, 2, FEET_IN_BED]],
  },
  'sa-f2-l02-p3': {
    says: 'Ada yawns; two green feet stick up in her bed.',
    place: 'hut',
    cast: [
      [330, 670, 1.4, FEET_IN_BED],
      [750, 700, 1.45, person('ada', 'stand', { face: 'singing', tilt: -8, farInFront: true, near: [-116, -160, 'fist'], far: { toFace: [44, 62], hand: 'rest', way: 200, upper: 44 } }), LEFT],
    ],
  },
  'sa-f2-l02-p4': {
    says: 'Ada looks at the green feet and thinks of a frog and of green corn.',
    place: 'hut',
    cast: [
      [300, 696, 1.2, FEET_IN_BED],
      [380, 190, 1.75, thought(arrange([[-42, 44, 0.85, frog('sit', { shadow: false })], [52, 48, 1, corn('green'), { rot: 8 }]])), LEFT],
      [730, 690, 1.45, person('ada', 'hips', { face: 'thinking', gaze: [1, 0.5], near: { toFace: [-62, 6], hand: 'rest', way: 160, bend: -1 } }), LEFT],
    ],
  },
  'sa-f2-l02-p5': {
    says: 'Ada tugs a green sock off a bare foot.',
    place: 'hut',
    cast: [
      [290, 670, 1.25, [BED, put(SOCK_STICKING_UP, { at: [110, -100] }), put(BARE_FOOT, { at: [128, -168], k: 1.2, rot: -16 }), HEAP]],
      [516, 380, 0.9, bang()],
      [790, 700, 1.4, person('ada', 'pull', { face: 'surprised', gaze: [1, 0.2], near: [-30, -10, 'open'], far: { to: [96, 2], hand: 'fist' }, holdsFar: put(sock(), { at: [4, 76], k: 1.6 }) }), LEFT],
    ],
  },
  'sa-f2-l02-p6': {
    says: 'Ugo lies in the bed and grins; Ada holds up his sock.',
    place: 'hut', closeUp: [230, 420, 2],
    cast: [
      [340, 680, 1.45, [BED, put([person('ugo', 'lie', { face: 'glad', gaze: [0, 0.8], tilt: 44, legs: [[-6, -4, 8], [18, 20, 0]], shoes: [GREEN_SOCK, 'bare'], shadow: false }), put(blanket(), { k: 0.9, at: [-8, 0] })], ON_BED)]],
      [830, 690, 1.45, person('ada', 'hips', { face: 'glad', gaze: [1, 0.6], far: { to: [84, -14], hand: 'fist' }, holdsFar: put(sock(), { at: [4, 74], k: 1.6 }) }), LEFT],
    ],
  },
  'sa-f2-l02-p7': {
    says: 'Ugo sits on the bed and happily shows the green socks on his feet.',
    place: 'hut',
    cast: [
      [500, 630, 1.9, BED],
      [440, 666, 1.9, person('ugo', 'sit', { face: 'happy', lift: 10, lean: -6, legs: [[70, 6], [96, 66, -40]], near: [-90, -140, 'open'], far: [84, 130, 'open'], shoes: [GREEN_SOCK, GREEN_SOCK], shadow: false })],
      [730, 440, 1.2, mark('M-20 0C-34-20-6-34-20-58M4-6C-10-26 18-40 4-64M28 0C14-20 42-34 28-58', 3.4, 'fire')],
    ],
  },
};
