/*
 * Draws the stream scenes of the lesson: an ant carried off in a tin, Obi's fishing with a cob of
 * corn, and four pictures of a girl and a boy fetching water. Props that hold something are built
 * around their content, so the ant is painted between the two halves of the tin and the sleeping
 * ant goes under the front of the pan. Things held in a hand are drawn with the grip at (0, 0),
 * because that point follows the arm. Whatever floats goes through `afloat` as one finished
 * drawing, so tin and ant ride together. As elsewhere, later actors cover earlier ones.
 */
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { duck } from '../../kit/animals/birds.ts';
import { ant, fish } from '../../kit/animals/small-animals.ts';
import { bone, fluff, oval, ovals } from '../../kit/form.ts';
import {
  arrange,
  type Drawing,
  type Halves,
  mark,
  motif,
  put,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { eyesAt } from '../../kit/people/eyes.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import {
  afloat,
  brookAtRight,
  dripsAt,
  nearBank,
  riverRock,
  rodAndLine,
} from '../../kit/things/brookside.ts';
import { bucket } from '../../kit/things/containers.ts';
import { corn } from '../../kit/things/food.ts';
import { tin } from '../../kit/things/kitchen.ts';
import { reeds } from '../../kit/things/plants.ts';
import {
  bang,
  flutter,
  noise,
  notes,
  questionMark,
  snores,
  splash,
  thought,
} from '../../kit/things/signs.ts';

/** Wide and low, so that the ant is seen in it; its rim is 70 high. */
const OPEN_TIN: Halves = {
  back: [
    shape('zinc', fluff(-84, -122, 22, 54, 12, 0.05), {
      inside: mark(oval(-84, -122, 12, 38), 1.6),
    }),
    shape('cloud-dark', oval(0, -70, 80, 16)),
  ],
  front: shape('metal', 'M-80-70Q0-42 80-70L80 10Q0 34-80 10Z', {
    shade: 6,
    inside: [
      motif('red', 'M-84-56Q0-28 84-56L84-6Q0 20-84-6Z'),
      put(fish({}, 'cream'), { at: [4, -17], k: 0.42 }),
    ],
  }),
};
/**
 * Sets the ant 24 below the rim, at y = -46 against -70, so the front of the tin hides its lower
 * part and it looks out over the edge. The scale of 0.8 multiplies with the scene's own: at 2.5 in
 * the floating scene the ant is drawn at 2. The shadow is off unless acting turns it on. When the
 * ant is tipped out, the scene uses `within(OPEN_TIN)` with nothing in it and casts the ant on its
 * own, since here the two can't be turned or moved apart.
 */
const antInTin = (acting: AnimalActing = {}) =>
  within(OPEN_TIN, put(ant({ shadow: false, ...acting }), { at: [4, -46], k: 0.8 }));
/** Held at (0, 0); its middle is at (130, 0). */
const panWith = (content?: Drawing) => [
  shape('iron', bone([-14, 0], [60, 0], 7, 5)),
  shape('cloud-dark', oval(130, -4, 80, 18)),
  put(content, { at: [130, 14] }),
  shape('stone', 'M50-4Q130 26 210-4L196 26Q130 46 64 26Z', { shade: 6 }),
];
/**
 * Two clumps stand 50 to either side of the origin, and the second is mirrored, a little larger
 * and a little lower so that the pair doesn't look like a copy. The distances grow with the scale:
 * at (760, 660) and 2.1 the clumps stand at x = 655 and 865. Both scenes that use it cast it
 * before the children, so that they are painted in front of the reeds.
 */
const REED_BED = arrange([
  [-50, 0, 1, reeds()],
  [50, 4, 1.1, reeds(), LEFT],
]);
/**
 * Turned upside down so that the cob hangs from its origin instead of standing on it. Turn and
 * size are fixed here, and the scene then wraps it in a second `put` that gives only the position,
 * (124, -100), close to where the string ends at (124, -110). The bow is drawn after the cob so
 * that the knot lies over it. If the cob is moved, the end of the string and the bow have to
 * follow.
 */
const COB = put(corn(), { rot: 180, k: 0.9 });
/**
 * The body is one closed outline that starts at the tail on the left, runs along the back to the
 * head at x = 90 and returns under the belly to the same point. The list for the eyes has a single
 * x because the head is seen from the side. The eye at (62, -14) and the mouth from x = 68 to 88
 * are placed by hand on that head, so a new curve there means moving them too. The shape is
 * centred near x = 0, which lets `thought` take it without a `put`.
 */
const EEL = [
  shape(
    'cloud-dark',
    'M-88 10C-60-40-36-24-16-4C0 10 10 0 24-16C44-38 90-28 90-6C90 12 60 8 46 12C26 20 14 44-16 30C-40 18-50-14-88 10Z',
  ),
  eyesAt('open', [62], -14, [1, 0], 6),
  mark('M68 0L88-3', 2),
];
/**
 * The rust is three small spots laid over the tin, at (-14, -42), (15, -18) and (-12, -16). They
 * are separate drawings after the tin, not part of its `inside`, so they have to be kept within
 * its outline by their own numbers. Tin and spots are handled as one prop: one scene turns it by
 * 14 at the end of the stick, and another puts it under the boy's arm as a drum.
 */
const RUSTY_TIN = [tin('clay'), solid(ovals('-14-42 15-18 -12-16', 4, 3), 'soil')];
/**
 * Hung from the hand: the bucket is moved down by 96 at a scale of 0.75, so the point 128 above
 * its own origin meets the fist at (0, 0). If the scale changes, the 96 must change in step. The
 * null is given on purpose of a different call from `bucket()`, which the later scene uses for the
 * bucket of clear water; null does not set off a default parameter as leaving the argument out
 * would.
 */
const ADAS_BUCKET = put(bucket(null), { at: [0, 96], k: 0.75 });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb02-walk': {
    says: 'A girl with a bucket and a small boy walk down a path to a stream.',
    place: 'day',
    cast: [
      [0, 0, 1, shape('yard', 'M-10 590Q300 580 660 610L660 700Q300 700-10 716Z')], [110, 0, 1, brookAtRight()], [880, 560, 1.2, reeds()],
      [150, 676, 1.3, person('obi', 'walk', { face: 'glad' })],
      [390, 676, 1.6, person('ada', 'walk', { far: [50, 80, 'fist'], holdsFar: ADAS_BUCKET })],
    ],
  },
  'ph-sb02-reeds': {
    says: 'The two children bend down and peep into tall green reeds at the edge of the water.',
    place: 'pond',
    cast: [
      [760, 660, 2.1, REED_BED], [730, 270, 1.2, noise(), { rot: -90 }], [480, 250, 1.6, questionMark()],
      [130, 660, 1.6, person('ada', 'bend', { face: 'thinking', gaze: [1, 0.3], lean: 18, near: [-10, 6, 'rest'], far: [0, 14, 'rest'] })],
      [370, 696, 1.35, person('obi', 'bend', { face: 'surprised', gaze: [1, 0.3], near: [-4, 10, 'rest'], far: [6, 20, 'rest'] })],
    ],
  },
  'ph-sb02-tin': {
    says: 'The boy lifts a rusty, dripping tin out of the stream on the end of a stick.',
    place: 'pond',
    cast: [
      [250, 684, 1.7, person('obi', 'pull', { face: 'glad', gaze: [1, -0.2], holdsFar: shape('wood', bone([-50, 24], [210, -76], 5, 4)) })],
      [690, 430, 2.3, RUSTY_TIN, { rot: 14 }], [0, 0, 1, dripsAt('660 470 716 490 684 540', 1.6)],
    ],
  },
  'ph-sb02-clean': {
    says: 'The girl carries a bucket of clear water away from the stream; the boy drums on the tin.',
    place: 'pond',
    cast: [
      [170, 690, 1.45, person('ada', 'carry', { face: 'glad', onHead: put(bucket(), { at: [0, 8], k: 0.85 }) }), LEFT],
      [540, 700, 1.5, person('obi', 'walk', { face: 'happy', hugs: put(RUSTY_TIN, { at: [62, 96], k: 1.2 }), near: { to: [22, 74], hand: 'rest', way: 90 }, far: { to: [92, -22], hand: 'fist' }, holdsFar: shape('wood', bone([16, -24], [-26, 46], 4)) }), LEFT],
      [380, 230, 1.2, notes()],
    ],
  },

  'sb-f1-l02-p1': {
    says: 'An ant looks out of a tin.',
    place: 'day-sun',
    cast: [[500, 620, 2.9, antInTin()]],
  },
  'sb-f1-l02-p3': {
    says: 'The ant sits in a tin that floats on the stream.',
    place: 'river',
    cast: [[480, 600, 1, afloat(put(antInTin({ eyes: 'happy' }), { at: [0, -20], k: 2.5 }), 600)]],
  },
  'sb-f1-l02-p4': {
    says: 'The tin spins in a whirl of water.',
    place: 'river',
    cast: [
      [0, 0, 1, mark('M250 540C60 590 260 690 500 686C800 680 900 570 700 530M290 570C240 630 420 656 520 650C700 640 760 590 690 566', 5, 'blue')],
      [480, 560, 2.3, antInTin({ eyes: 'wide' }), { flip: true, rot: 8 }],
      [0, 0, 1, mark('M250 350C110 380 130 460 250 470M222 444L254 470L218 490M730 470C870 440 850 360 730 350M762 330L726 350L758 376', 6, 'navy')],
    ],
  },
  'sb-f1-l02-p5': {
    says: 'The tin hits a rock and tips the ant out.',
    place: 'river-rocks',
    cast: [
      [480, 630, 1, afloat(arrange([[110, 10, 1.4, riverRock()], [-210, -110, 1.8, within(OPEN_TIN), { rot: 42 }]]), 720)],
      [450, 560, 1.3, bang()],
      [620, 380, 1.8, ant({ shadow: false, eyes: 'wide' }), { rot: 28 }],
    ],
  },
  'sb-f1-l02-p6': {
    says: 'The ant calls from the water, and Titi holds out her pan.',
    place: 'river-rocks',
    cast: [
      [0, 0, 1, nearBank()],
      [170, 684, 1.6, person('titi', 'bend', { face: 'worried', gaze: [1, 0.6], lean: 26, near: gripAt(76, -120), far: gripAt(110, -124), holdsFar: put(panWith(), { rot: 10, k: 0.85 }) })],
      [790, 640, 1, afloat(put(ant({ shadow: false, eyes: 'wide', mouth: 'open' }), { at: [10, 14], k: 1.4, rot: -12, flip: true }), 300)],
      [700, 440, 1.1, noise(), { flip: true, rot: -30 }],
    ],
  },
  'sb-f1-l02-p7': {
    says: 'The ant sleeps in the pan that Titi holds.',
    place: 'under-tree', closeUp: [640, 400, 1.7],
    cast: [
      [230, 690, 1.85, person('titi', 'stand', { tilt: 8, gaze: [1, 0.4], near: gripAt(30, -116), far: gripAt(56, -120), holdsFar: put(panWith(put(ant({ shadow: false, eyes: 'closed' }), { k: 0.75 })), { k: 1.15 }) })],
      [700, 290, 1.3, snores()],
    ],
  },

  'sb-f2-l02-p1': {
    says: 'Obi holds up a cob of corn beside the reeds.',
    place: 'pond',
    cast: [[780, 660, 1.6, REED_BED], [300, 690, 1.85, person('obi', 'show', { face: 'glad', far: [60, 110, 'fist'], holdsFar: put(corn(), { k: 1.3, rot: 12 }) })]],
  },
  'sb-f2-l02-p3': {
    says: 'Obi ties the corn to the string on his stick.',
    place: 'day',
    cast: [
      [330, 680, 2.2, [
        person('obi', 'floor', { gaze: [1, 0], tilt: 4, near: gripAt(-62, -66), far: gripAt(104, -112), holdsNear: shape('wood', bone([0, 56], [0, -210], 5, 3)) }),
        mark('M-68-268Q130-290 124-110', 2), put(COB, { at: [124, -100] }), mark('M124-102C150-130 160-100 124-102C150-96 152-84 150-80', 2.4),
      ]],
    ],
  },
  'sb-f2-l02-p4': {
    says: 'Obi lies among the reeds, and something tugs at his line.',
    place: 'pond', closeUp: [300, 440, 1.8],
    cast: [
      [110, 560, 1.7, reeds()], [400, 580, 1.7, reeds()],
      [330, 664, 1.5, person('obi', 'sitUp', { face: 'surprised', lean: -52, tilt: 40, gaze: [1, 0.2], near: [-20, 90, 'rest'], far: gripAt(10, -100), holdsFar: rodAndLine([250, -130], [300, 40], 30) })],
      [800, 600, 1.2, splash()], [760, 330, 1.2, flutter(), { rot: -30 }],
    ],
  },
  'sb-f2-l02-p5': {
    says: 'Obi holds the bending stick and thinks of a big eel.',
    place: 'pond',
    cast: [
      [220, 690, 1.6, person('obi', 'pull', { face: 'glad', lean: -6, holdsFar: rodAndLine([240, -20], [270, 100], 22) })],
      [790, 620, 1.1, splash()], [570, 150, 1.55, thought(EEL)],
    ],
  },
  'sb-f2-l02-p6': {
    says: 'Obi tugs, and up comes a duck with the corn in its beak.',
    place: 'pond',
    cast: [
      [200, 690, 1.6, person('obi', 'pull', { face: 'surprised', gaze: [1, -0.3], holdsFar: rodAndLine([150, -160], [176, -70], 20) })],
      [760, 630, 1.7, splash()],
      [760, 520, 1.7, duck('flap', { shadow: false, eyes: 'wide', inMouth: put(corn(), { at: [8, -24], rot: 180, k: 0.75 }) }), LEFT],
    ],
  },
  'sb-f2-l02-p7': {
    says: 'The duck swims off with the corn; Obi is left with his stick.',
    place: 'pond',
    cast: [
      [190, 690, 1.7, person('obi', 'show', { face: 'sad', tears: 0, gaze: [1, 0.3], holdsFar: rodAndLine([50, -150], [64, -96]) })],
      [610, 600, 1, afloat(put(duck('sit', { shadow: false, eyes: 'happy', inMouth: put(corn(), { at: [10, 34], k: 0.75 }) }), { at: [0, 22], k: 1.8 }), 300)],
    ],
  },
};
