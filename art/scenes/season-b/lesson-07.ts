/*
 * Builds a table of pictures keyed by scene id, each with a caption, a named place and a cast. A
 * cast entry gives x, y, scale, a drawing and an optional turn, and later entries paint over
 * earlier ones, which is why the table in the meal scene follows the two people sitting behind it.
 * The drawings above the table are shared by scenes or too long for a cast line. `leak` spaces its
 * drops 84 apart from y 110: `leak(600, 470)` gives floor(440 / 84) = 5 drops, the last at 446,
 * and an `end` under 114 gives none.
 */
import { duck, hen } from '../../kit/animals/birds.ts';
import { oval } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { darker } from '../../kit/paint.ts';
import { type Actor, arrange, mark, mirrored, put, shape, solid, within } from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { eyesAt } from '../../kit/people/eyes.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { person } from '../../kit/people/person.ts';
import { ground } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { dripsAt } from '../../kit/things/brookside.ts';
import { tub } from '../../kit/things/containers.ts';
import { yam } from '../../kit/things/food.ts';
import { crown } from '../../kit/things/hats.ts';
import { cup, plate, pot } from '../../kit/things/kitchen.ts';
import { cloud, puddle, sun, wallow } from '../../kit/things/outdoors.ts';
import { darkBlob, drop, notes, thought } from '../../kit/things/signs.ts';
import { yamRound, yamVine } from '../../kit/things/yam-farm.ts';

/**
 * The points are in picture coordinates, so the cast places this at 0, 0 with scale 1. Three side
 * cracks start on a corner of a longer one (80 580, 470 660 and 820 600); move such a corner in
 * both places or the branch comes loose.
 */
const CRACKS = mark(
  'M20 560L80 580L60 620L130 650M80 580L150 566M420 700L470 660L450 620L520 590M470 660L540 690M760 570L820 600L800 650L880 690M820 600L920 590M200 700L260 690L290 716',
  3.4,
  'soil',
);
/** A hole in the thatch of the hut, and the drops that fall from it as far as `end`. */
const leak = (x: number, end: number): Actor => [
  x,
  0,
  1,
  [
    shape('rain-cloud', 'M-50 20L-24 4L0 14L30 2L52 26L30 54L4 44L-26 56Z'),
    dripsAt(times(Math.floor((end - 30) / 84), i => `0 ${110 + i * 84}`).join(' '), 2.1),
  ],
];
/**
 * Water running over both sides of a rim whose middle is at 0, 0 and which reaches `half` to
 * either side. With `half` 24 the right stream starts inside the rim at x 10, bulges to x 38 and
 * hangs 32 below it. Just the x values depend on `half`, so the streams are equally thick on a cup
 * and a tub unless `put` scales them. The -4 and -14 need no space before them because the minus
 * sign separates the numbers; a positive value there would need one.
 */
const overflow = (half: number) =>
  mirrored(
    shape(
      'water',
      `M${half - 14}-4Q${half + 12}-14 ${half + 14} 16Q${half + 16} 34 ${half + 6} 32Q${half - 2} 28 ${half - 2} 10Z`,
    ),
  );
/**
 * The rim is 54 above the cup's origin. Scaling by 0.8 narrows the half width from 24 to 19.2 and
 * makes the streams thinner to suit a small cup.
 */
const FULL_CUP = [cup('pink'), put(overflow(24), { at: [0, -54], k: 0.8 })];
/**
 * The overflow sits at the rim, 100 above the pot's foot, so a scene can find the rim from its own
 * scale: at y 684 and scale 1.9 it is at 684 - 190 = 494, and the leak over that pot stops at 470,
 * just above it.
 */
const FULL_POT = [within(pot('water')), put(overflow(72), { at: [0, -100] })];

/**
 * Placed in the hen's own coordinates, so it must be grouped with a hen at her origin, as in
 * `[hen(), HEN_CROWN]`. The offset fits the standing hen without a turn; to tilt her, turn the
 * whole group and the crown goes with her.
 */
const HEN_CROWN = put(crown(), { at: [34, -140], k: 0.5 });
/**
 * The wing runs from its root near -14 -60 to a tip at 112 -150. The two inner lines start at 84
 * -108 and 72 -92, which are the notches between the feathers in the outline, so a change to a
 * notch must be made in both paths. Scenes list the wing before the hen so that her body covers
 * the root.
 */
const POINTING_WING = shape(
  'cat',
  'M-14-60Q-20-96 40-112L112-150Q122-140 104-124L84-108Q92-96 72-92Q74-78 54-78Q40-52-14-60Z',
  { inside: mark('M84-108L44-94M72-92L40-82', 2) },
);
/**
 * One blob lies on the body and two at the feet, measured from the hen's origin. It belongs after
 * the hen in the same group: listed earlier it would be hidden behind her, and outside the group
 * it would not follow her turn or scale.
 */
const MUD_ON_HEN = arrange([
  [-14, -72, 0.9, darkBlob(darker('soil', 0.4))],
  [-16, -6, 0.7, darkBlob(darker('soil', 0.4))],
  [22, -6, 0.7, darkBlob(darker('soil', 0.4))],
]);
/**
 * The bolt comes first so that the cloud covers its upper end. The brows drop from y -35 at the
 * outside to -29 near the middle, which makes the face angry. The eyes look down and to the left,
 * where the storm scene puts the hen, so the gaze has to change if she moves to the other side.
 */
const LOUD_CLOUD = [
  shape('yellow', 'M30 10L6 66L26 62L10 116L58 46L38 48L58 10Z'),
  cloud('cloud-dark'),
  eyesAt('open', [-14, 16], -20, [-0.6, 0.6], 8),
  mark('M-26-35L-8-29M28-35L10-29', 3),
  solid(oval(0, 5, 14, 9), '#5A1E14'),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb07-soil': {
    says: 'A girl kneels on dry, cracked soil beside a yam plant with hanging leaves.',
    place: 'warm-high',
    cast: [[0, 0, 1, CRACKS], [630, 670, 1.9, yamVine(true)], [290, 676, 1.8, person('chika', 'kneel', { face: 'sad', gaze: [1, 0.2], far: [56, 92, 'open'] })]],
  },
  'ph-sb07-cloud': {
    says: 'The girl sings with her arms stretched up to one big grey cloud over the farm.',
    place: 'day',
    cast: [
      [0, 0, 1, ground('straw')], [680, 170, 2.8, cloud('rain-cloud')], [650, 660, 1.1, yamVine(true)], [860, 620, 0.9, yamVine(true)],
      [260, 690, 1.6, person('chika', 'cheer', { face: 'singing', tilt: -14, gaze: [1, -1] })], [450, 350, 1.2, notes()],
    ],
  },
  'ph-sb07-pot': {
    says: 'Rain pours into a big pot; the girl and her mother laugh, and the yam leaves stand up.',
    place: 'rain',
    cast: [
      [890, 620, 1.1, yamVine()], [440, 690, 1.6, FULL_POT], [0, 0, 1, dripsAt('400 470 470 440 420 370 480 330 430 260', 1.7)],
      [170, 690, 1.3, person('chika', 'cheer', { face: 'happy' })],
      [700, 684, 1.25, person('mama', 'clap', { face: 'happy' }), LEFT],
    ],
  },
  'ph-sb07-meal': {
    says: 'The mother and the father eat yam; the girl waves to the cloud with her piece in her hand.',
    place: 'day',
    cast: [
      [800, 120, 1.6, cloud('rain-cloud')],
      [130, 630, 1.3, waistUp('mama', 'eat', { face: 'happy', holdsFar: put(yamRound(), { at: [0, 6], k: 0.6 }) })],
      [420, 630, 1.25, waistUp('papa', 'eat', { face: 'glad', holdsFar: put(yamRound(), { at: [0, 6], k: 0.6 }) }), LEFT],
      [0, 0, 1, shape('teal', 'M30 590L520 590L540 630L540 710L10 710L10 630Z', { inside: mark('M10 630L540 630') })],
      [275, 622, 1.3, [plate(), put(yam(), { at: [-8, -30], k: 0.62 })]],
      [700, 690, 1.4, person('chika', 'wave', { face: 'glad', tilt: -12, gaze: [1, -1], near: [-30, -100, 'fist'], holdsNear: put(yamRound(), { at: [-6, 0], k: 0.7 }) })],
    ],
  },

  'sb-f1-l07-p1': {
    says: 'One very big drop falls from the roof towards a cup.',
    place: 'hut',
    cast: [leak(480, 130), [480, 350, 10, drop()], [480, 690, 3, cup('pink')]],
  },
  'sb-f1-l07-p3': {
    says: 'Ada looks up at water that drips through the roof of her hut.',
    place: 'hut',
    cast: [leak(590, 630), [590, 664, 1.8, puddle('water')], [300, 684, 1.7, person('ada', 'point', { face: 'surprised', tilt: -12, gaze: [1, -1], far: [100, 136, 'point'] })]],
  },
  'sb-f1-l07-p4': {
    says: 'Ada holds a cup under the drip, and it runs over.',
    place: 'hut',
    cast: [leak(560, 330), [290, 684, 1.7, person('ada', 'reach', { face: 'worried', gaze: [1, 0], near: [-19, -8, 'rest'], far: gripAt(84, -140), holdsFar: put(FULL_CUP, { at: [60, 42], k: 1.4, flip: true }) })]],
  },
  'sb-f1-l07-p5': {
    says: 'A pot stands under the drip, and it runs over.',
    place: 'hut',
    cast: [leak(600, 470), [600, 684, 1.9, FULL_POT], [240, 684, 1.7, person('ada', 'coverMouth', { face: 'worried', gaze: [1, 0.6] })]],
  },
  'sb-f1-l07-p6': {
    says: 'The big tub stands under the drip, and it runs over too.',
    place: 'hut',
    cast: [leak(650, 470), [650, 684, 2.1, [within(tub()), put(overflow(100), { at: [0, -82] })]], [230, 684, 1.6, person('ada', 'recoil', { face: 'surprised', gaze: [1, 0.5] })]],
  },
  'sb-f1-l07-p7': {
    says: 'A happy duck swims in the tub, and Ada laughs.',
    place: 'hut', closeUp: [430, 350, 1.35],
    cast: [
      leak(680, 330), [630, 690, 2.2, within(tub(), put(duck('sit', { eyes: 'happy', mouth: 'open', shadow: false }), { at: [0, -60], k: 0.95, flip: true }))],
      [180, 684, 1.65, person('ada', 'clap', { face: 'happy' })],
    ],
  },

  'sb-f2-l07-p1': {
    says: 'A hen wears a crown.',
    place: 'yard',
    cast: [[460, 690, 3.3, [hen(), HEN_CROWN]]],
  },
  'sb-f2-l07-p3': {
    says: 'The hen struts and sees herself in a crown.',
    place: 'yard',
    cast: [[280, 690, 2.3, hen('stand', { eyes: 'closed' }), { rot: -10 }], [680, 200, 2, thought(put([hen('stand', { shadow: false }), HEN_CROWN], { at: [0, 72], k: 0.8 }))]],
  },
  'sb-f2-l07-p4': {
    says: 'The hen points her wing at a rain cloud and shouts.',
    place: 'day',
    cast: [
      [720, 150, 2.2, cloud('rain-cloud')], [0, 0, 1, dripsAt('640 260 740 270 830 250 700 350 800 360', 1.8)],
      [280, 690, 2.5, [put(POINTING_WING, { at: [30, 14] }), hen('stand', { mouth: 'open', gaze: [1, -1] })], { rot: -8 }],
    ],
  },
  'sb-f2-l07-p5': {
    says: 'The cloud thunders and pours rain on the hen.',
    place: 'storm',
    cast: [[560, 170, 2.9, LOUD_CLOUD], [0, 0, 1, dripsAt('330 290 440 300 250 390 520 420 170 500 500 560', 2)], [320, 690, 1.8, hen('flap', { eyes: 'wide', gaze: [1, -1] })]],
  },
  'sb-f2-l07-p6': {
    says: 'The hen stands in the rain with wet soil on her wings and feet.',
    place: 'rain', closeUp: [560, 330, 1.7],
    cast: [[480, 680, 1.3, wallow().back], [470, 650, 3, [hen('stand', { eyes: 'wide', gaze: [0, 1], shadow: false }), MUD_ON_HEN]]],
  },
  'sb-f2-l07-p7': {
    says: 'The sun peeps out behind the cloud, and the muddy hen points at it proudly.',
    place: 'under-tree',
    cast: [
      [690, 150, 1.8, sun()], [770, 256, 1.9, cloud()], [700, 660, 2, puddle()],
      [280, 680, 2.5, [put(POINTING_WING, { at: [30, 14] }), hen('stand', { eyes: 'happy', mouth: 'open' }), MUD_ON_HEN], { rot: -8 }],
    ],
  },
};
