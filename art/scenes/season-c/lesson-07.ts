/*
 * Sets out the lesson's evening scenes, in which lamps burn, go out and throw shadows. The shadows
 * are made from the kit's own animals, stripped to an outline, so the cat and its shadow share one
 * shape. Night in the hut is a navy tint with a window, plus an optional round of light at a given
 * point; without that point only the tint and window are drawn. In casts it has to come first, or
 * the tint would lie over the actors. The oil tin, its drops and its spots share one colour and
 * carry the second story.
 */
import type { Point } from '../../../src/rules/media/point.ts';
import { duck } from '../../kit/animals/birds.ts';
import { cat } from '../../kit/animals/cat.ts';
import { dog } from '../../kit/animals/dog.ts';
import { box, join, oval, ovals, type Path } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { darker, lighter } from '../../kit/paint.ts';
import {
  type Actor,
  arrange,
  cover,
  type Drawing,
  mark,
  motif,
  partsOf,
  put,
  scatter,
  shape,
  solid,
  tint,
} from '../../kit/pen.ts';
import { crowd } from '../../kit/people/crowd.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { mat, openWindow } from '../../kit/things/furniture.ts';
import { byItsHandle, deadLamp, shiningLamp } from '../../kit/things/lamplight.ts';
import { moon, star } from '../../kit/things/outdoors.ts';
import { dishOfYam } from '../../kit/things/planting.ts';
import { noise, notes, smell, speed } from '../../kit/things/signs.ts';
import { coin, lamp } from '../../kit/things/tools.ts';

/**
 * The string holds four x y pairs, where a minus sign also parts two numbers: -36 -76, -104 4, 104
 * -36 and 36 40. They lie opposite one another in pairs about a point just above the origin, which
 * makes the round. The 0.62 shrinks the lamps but not the distances between them, so a larger lamp
 * needs wider places.
 */
const RING_OF_LAMPS = scatter(put(lamp(), { k: 0.62 }), '-36-76 -104 4 104-36 36 40');

/** The hut after dark, with a round of lamplight on its wall. */
const nightRoom = (light?: Point) => [
  tint('navy', box(-10, -10, 980, 740, 0), 0.22),
  put([openWindow('navy'), put(star(), { at: [20, -100], k: 0.9 })], { at: [850, 250], k: 0.7 }),
  light && motif(lighter('moon', 0.4), oval(light[0], light[1], 226, 204)),
];
/**
 * Shared by the silhouette, its hatching and the cat's whiskers, so that they read as one shadow.
 * The hatching in shadowOf is 42 slanting lines, 10 apart, each rising 200 while it moves 200 to
 * the right, from y 10 up to -190. Its lower ends run from x -300 to 110 and its upper ends from
 * -100 to 310, so only the stretch from -100 to 110 is hatched at every height. A wider or taller
 * animal would need more lines.
 */
const SHADOW = '#6E6A8C';
/** Hatched in line, where a black cat could be read as an omen. An eye is a hole between the fingers. */
const shadowOf = (animal: Drawing, eye?: Path): Drawing => [
  shape(
    SHADOW,
    join(
      ...partsOf(animal)
        .filter(({ role }) => role === 'shape')
        .map(part => part.form),
    ),
    {
      inside: mark(times(42, i => `M${i * 10 - 300} 10L${i * 10 - 100}-190`).join(''), 1.4, SHADOW),
    },
  ),
  eye !== undefined && shape('moon', eye),
];
/**
 * shadowOf flattens the animal, keeps only the parts whose role is 'shape' and joins their forms
 * into one outline, so lines drawn inside the animal vanish. The eye is painted afterwards in the
 * moon's colour and is given in the duck's own coordinates. At scale 2 and 510, 420 it lands at
 * 596, 164, well inside the round of light that the scene puts at 540, 262. Change the duck's pose
 * and the eye must be placed again.
 */
const DUCK_SHADOW = shadowOf(duck('stand', { mouth: 'open' }), oval(43, -128, 6));
/**
 * Line work is lost in shadowOf, so the whiskers are drawn again here, two strokes to each side,
 * and must match the head of the 'sit' pose. No eye is passed, so that entry is false and draws
 * nothing. In the scene where the trick comes out, the real cat has the same pose at 1.15 and the
 * shadow stands at 2.3, exactly twice as large. Keep the poses alike, or the shadow stops
 * explaining itself.
 */
const CAT_SHADOW = [
  shadowOf(cat('sit')),
  mark('M40-98L72-104M40-92L72-86M-24-102L-56-110M-24-96L-56-92', 2, SHADOW),
];

/**
 * One colour for the sign on the tin, the falling drops and the spots on the ground, so it can be
 * seen that they are the same oil.
 */
const OIL = darker('amber', 0.4);
/**
 * The handle must stay the first part: the scene with the upturned tin drops it with slice(1) and
 * adds a dark opening to show that the tin is empty. Being first, it is also painted behind the
 * body, which hides its ends at y -62, below the top edge at -68. The handle's arch peaks near y
 * -105, and that is why the tin hangs 104 below the hand at full size and 98 at 0.95: either way
 * the peak comes within about 2 of the grip.
 */
const OIL_TIN = [
  mark('M-30-62C-34-120 34-120 30-62', 3.4, 'iron'),
  shape('metal', 'M-34-68L-34-6Q0 8 34-6L34-68Z', {
    shade: 6,
    inside: [
      motif('cream', 'M-36-56Q0-44 36-56L36-14Q0-2-36-14Z'),
      solid('M0-46C14-28 12-16 0-16C-12-16-14-28 0-46Z', OIL),
    ],
  }),
  shape('zinc', oval(0, -68, 34, 8)),
];
/**
 * A drop is 32 high, with its point 20 above the given place. Its one use sits in a cast row at 0,
 * 0 with scale 1, so the places there are scene coordinates: 556, 594 and 560, 646 line up over
 * the first spot at 560, 684. They do not move with Chidi, so shift them when he or the tin is
 * moved.
 */
const oilDrops = (places: string) =>
  scatter(solid('M0-20C15 0 13 12 0 12C-13 12-15 0 0-20Z', OIL), places);
/**
 * Flat ovals, 26 by 8 in radius, look like puddles seen from the side, and one solid holds the
 * whole trail. The places climb from y 684 at x 560 to 650 at x 860, so the trail leads away to
 * the right while Chidi walks left. It comes before him in the cast and so lies behind his feet.
 */
const oilSpots = (places: string) => solid(ovals(places, 26, 8), OIL);

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc07-lamps': {
    says: 'Mama and Ada walk through the dusk, each with a burning lamp.',
    place: 'dusk',
    scenery: arrange([[560, 540, 0.5, crowd(9)], ...[340, 460, 580, 700, 800].map((x): Actor => [x, 500, 0.4, shiningLamp()])]),
    cast: [
      [230, 684, 1.3, person('mama', 'walk', { far: [50, 96, 'fist'], holdsFar: byItsHandle(shiningLamp()) })],
      [630, 690, 1.5, person('ada', 'walk', { face: 'glad', far: { to: [108, 20], hand: 'fist' }, holdsFar: byItsHandle(shiningLamp(), 0.75) })],
    ],
  },
  'ph-sc07-circle': {
    says: 'Mama and Ada sit close together by a ring of lamps; Chidi stands alone behind their backs.',
    place: 'dusk',
    cast: [
      [120, 640, 1.45, person('chidi', 'stand', { face: 'sad', gaze: [1, 0.5], tilt: 6 })],
      [380, 650, 1.25, person('mama', 'floor', { face: 'happy', turn: 13 })],
      [530, 680, 1.35, person('ada', 'floor', { face: 'glad', turn: 13, gaze: [1, 0.6] })],
      [796, 664, 1, RING_OF_LAMPS],
    ],
  },
  'ph-sc07-yams': {
    says: 'Ada makes room on the mat and holds out a plate of roasted yam to Chidi.',
    place: 'dusk',
    cast: [
      [560, 706, 1.1, mat(600, 'mat', 'red')],
      [170, 684, 1.65, person('chidi', 'walk', { face: 'glad', gaze: [1, 0.6], far: [20, 40, 'open'] })],
      [700, 680, 1.8, person('ada', 'kneel', { face: 'glad', gaze: [1, -0.4], far: { to: [92, 50], hand: 'rest', way: 92 }, holdsFar: put(dishOfYam(), { at: [26, -14], k: 0.8, flip: true }) }), LEFT],
      [470, 330, 1, smell()],
      [880, 560, 0.8, shiningLamp()],
    ],
  },
  'ph-sc07-song': {
    says: 'Chidi sings loudly between Ada and Mama in the light of the lamps.',
    place: 'dusk',
    cast: [
      [150, 640, 1.5, person('ada', 'floor', { face: 'happy', arms: 'clap' })],
      [800, 640, 1.3, person('mama', 'floor', { face: 'happy', arms: 'clap' }), LEFT],
      [470, 660, 1.9, person('chidi', 'floor', { face: 'happy', tilt: -8, near: [-30, -130, 'open'], far: [30, 130, 'open'], onFace: [solid('M-13 22Q7 25 27 22C28 54-14 54-13 22Z', '#5A1E14'), cover('#E8747C', oval(7, 40, 8, 3.5))] })],
      [580, 240, 1.4, notes()], [250, 250, 1.2, notes()],
      [290, 708, 0.7, shiningLamp()], [650, 708, 0.7, shiningLamp()],
    ],
  },

  'sc-f1-l07-p1': {
    says: 'Ada laughs beside a burning lamp.',
    place: 'hut', closeUp: [470, 430, 1.35],
    fixed: [[0, 0, 1, nightRoom()]],
    cast: [
      [290, 680, 2.1, person('ada', 'floor', { face: 'happy', arms: 'clap' })],
      [640, 680, 2.1, shiningLamp()],
    ],
  },
  'sc-f1-l07-p3': {
    says: 'Ada sets the lamp on a mat.',
    place: 'hut',
    cast: [
      [0, 0, 1, nightRoom()],
      [590, 700, 1.15, mat(460)],
      [560, 640, 1.4, shiningLamp()],
      [290, 684, 1.8, person('ada', 'stand', { lean: 20, tilt: -10, gaze: [1, 1], far: gripAt(138, -168) })],
    ],
  },
  'sc-f1-l07-p4': {
    says: 'Ada lifts a hand, and its shadow on the wall is a duck.',
    place: 'hut',
    cast: [
      [0, 0, 1, nightRoom([540, 262])],
      [510, 420, 2, DUCK_SHADOW],
      [170, 700, 1.75, person('ada', 'kneel', { face: 'glad', gaze: [1, -0.6], far: { to: [86, 0], hand: 'rest', way: 110 } })],
      [470, 704, 1.05, shiningLamp()],
    ],
  },
  'sc-f1-l07-p5': {
    says: 'Obi lifts both hands, and their shadow on the wall is a dog.',
    place: 'hut',
    cast: [
      [0, 0, 1, nightRoom([400, 262])],
      [420, 400, 1.85, shadowOf(dog('stand'), oval(76, -146, 5)), LEFT],
      [770, 704, 1.75, person('obi', 'kneel', { face: 'glad', gaze: [1, -0.6], near: { to: [66, 30], hand: 'open', way: 120 }, far: { to: [88, -4], hand: 'rest', way: 120 } }), LEFT],
      [450, 704, 1.05, shiningLamp()],
    ],
  },
  'sc-f1-l07-p6': {
    says: 'The shadow of a huge cat rises on the wall, and the children are scared.',
    place: 'hut',
    cast: [
      [0, 0, 1, nightRoom([490, 262])],
      [500, 466, 2.45, CAT_SHADOW],
      [180, 704, 1.35, person('ada', 'recoil', { face: 'scared', gaze: [1, -0.6] })],
      [780, 708, 1.35, person('obi', 'recoil', { face: 'scared', gaze: [1, -0.6] }), LEFT],
    ],
  },
  'sc-f1-l07-p7': {
    says: 'A small, light cat sits at the lamp and throws the big shadow; Ada laughs.',
    place: 'hut',
    cast: [
      [0, 0, 1, nightRoom([520, 262])],
      [540, 450, 2.3, CAT_SHADOW],
      [560, 690, 1.15, cat('sit')],
      [760, 700, 1.15, shiningLamp()],
      [180, 696, 1.6, person('ada', 'point', { face: 'happy', far: [56, 62, 'point'] })],
    ],
  },

  'sc-f2-l07-p1': {
    says: 'Chidi holds a tin of oil beside a lamp.',
    place: 'dusk',
    cast: [
      [720, 680, 2, shiningLamp()],
      [240, 690, 1.8, person('chidi', 'stand', { face: 'glad', gaze: [1, 0.4], far: gripAt(104, -180), holdsFar: put(OIL_TIN, { at: [0, 104] }) })],
    ],
  },
  'sc-f2-l07-p3': {
    says: 'The lamp has gone out; Chidi looks at it sadly.',
    place: 'dusk',
    cast: [
      [280, 690, 1.8, person('chidi', 'shrug', { face: 'worried', gaze: [1, 0.6] })],
      [680, 684, 2, deadLamp()],
    ],
  },
  'sc-f2-l07-p4': {
    says: 'Chidi runs off with a coin.',
    place: 'dusk',
    cast: [
      [130, 640, 1, deadLamp()], [330, 420, 1.6, speed()],
      [520, 690, 1.8, person('chidi', 'run', { face: 'glad', far: [70, 120, 'fist'], holdsFar: put(coin(), { at: [16, -30], k: 1.5 }) })],
    ],
  },
  'sc-f2-l07-p5': {
    says: 'Chidi walks back with the tin, and the oil drips on the ground behind him.',
    place: 'dusk',
    cast: [
      [0, 0, 1, [oilSpots('560 684 660 676 760 664 860 650'), oilDrops('556 594 560 646')]],
      [350, 684, 1.8, person('chidi', 'walk', { face: 'happy', near: { at: [-104, -170], hand: 'fist' }, holdsNear: put(OIL_TIN, { at: [0, 98], k: 0.95 }) }), LEFT],
    ],
  },
  'sc-f2-l07-p6': {
    says: 'Chidi shouts and turns the empty tin upside down over the lamp.',
    place: 'dusk', closeUp: [440, 270, 1.6],
    cast: [
      [620, 690, 1.2, deadLamp()],
      [320, 690, 1.8, person('chidi', 'hips', { face: 'scolding', gaze: [1, -0.3], far: { at: [110, -224], hand: 'rest', way: 110 }, holdsFar: put([OIL_TIN.slice(1), solid(oval(0, -68, 28, 5))], { at: [34, -38], rot: 160 }) })],
      [230, 240, 1.2, noise(), LEFT],
    ],
  },
  'sc-f2-l07-p7': {
    says: 'Ada points up at the moon, which shines above the dark lamp.',
    place: 'dusk',
    cast: [
      [660, 170, 2.1, [tint('#DCE2FF', oval(0, 0, 84), 0.3), moon()]],
      [290, 690, 1.75, person('ada', 'point', { face: 'glad', tilt: -14, gaze: [1, -1], far: [112, 130, 'point'] })],
      [640, 690, 1.1, deadLamp()],
    ],
  },
};
