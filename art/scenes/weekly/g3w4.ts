/*
 * Draws four pictures of a windy, littered yard that gets swept until a lost ball turns up. Leaves
 * and tins are the litter, and their number tells the story: twelve loose leaves at first, seven
 * in the second picture, two on the ground in the third and one in Obi's hand at the end. That
 * last leaf is drawn at 2.4 x 1.6 = 3.84 instead of the usual 1.2, big enough to have hidden the
 * ball.
 */
import { dez } from '../../kit/animals/friends.ts';
import { oval } from '../../kit/form.ts';
import { type Actor, arrange, mark, motif, put, shape, within } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { carton } from '../../kit/things/containers.ts';
import { tin } from '../../kit/things/kitchen.ts';
import { leaf } from '../../kit/things/outdoors.ts';
import { questionMark, thought } from '../../kit/things/signs.ts';
import { broom } from '../../kit/things/tools.ts';

/**
 * Centred on (0, 0), not standing on it, so on the ground it must be placed higher by its radius:
 * at scale 1.5 that is 51, and y = 650 puts its lowest point at 701.
 */
const BALL = shape('red', oval(0, 0, 34), {
  shade: 6,
  inside: motif('white', 'M-40-8Q0-24 40-8L40 10Q0-6-40 10Z'),
});
/**
 * Three open strokes in one path, so a gust is moved and scaled as a whole. The first one curls
 * back at its right end.
 */
const WIND = mark(
  'M0 0Q80-24 150 0Q190 20 200-8Q204-30 180-28M-30 40Q70 20 180 44M40 78Q110 64 190 84Q224 98 226 72',
  5,
  'rain-cloud',
);
/**
 * Made once and shared by the scattered leaves and the ones Obi holds, so a change here alters
 * them all.
 */
const LEAF = leaf();
/**
 * Turns x, y and turn into cast entries of one fixed size: [180, 420, 40] becomes a leaf at (180,
 * 420), scale 1.2, turned by 40. The result is a list, so it has to be spread into a cast. For the
 * box it goes through arrange instead, and there the places are in the box's units and the scale
 * becomes 1.2 x 1.35 = 1.62.
 */
const leavesAt = (places: readonly (readonly [number, number, number])[]): Actor[] =>
  places.map(([x, y, rot]) => [x, y, 1.2, LEAF, { rot }]);
/**
 * A tin lying on its side. The quarter turn is built in, so a cast entry needs only a place and a
 * scale.
 */
const tinDown = put(tin(), { rot: 90 });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g3w4-p1': {
    says: 'A strong wind blows leaves and empty tins all over the yard.',
    place: 'yard',
    cast: [
      [120, 130, 1.5, WIND], [540, 220, 1.3, WIND],
      [300, 660, 1.4, tinDown], [620, 600, 1.3, tinDown], [800, 690, 1.5, tin()], [480, 690, 1.2, tin('blue')],
      ...leavesAt([[180, 420, 40], [330, 360, 110], [470, 440, 20], [600, 380, 70], [760, 430, 130], [160, 620, 80], [420, 580, 100], [560, 680, 60], [700, 690, 120], [880, 600, 90], [240, 560, 100], [720, 560, 80]]),
    ],
  },
  'g3w4-p2': {
    says: 'Obi stands in the mess and cannot find his ball.',
    place: 'yard',
    cast: [
      [360, 690, 1.75, person('obi', 'shrug', { face: 'sad', tears: 0, gaze: [1, 0.6] })],
      [700, 190, 1.35, thought([put(BALL, { at: [-24, 0] }), put(questionMark(), { at: [52, 30], k: 0.8 })])],
      [180, 640, 1.2, tinDown], [700, 650, 1.3, tinDown], [830, 690, 1.3, tin('blue')],
      ...leavesAt([[120, 560, 80], [250, 700, 100], [560, 690, 60], [640, 560, 110], [780, 580, 90], [890, 620, 70], [500, 600, 100]]),
    ],
  },
  'g3w4-p3': {
    says: 'Ada sweeps, Obi throws leaves into a big box, and Dez pushes the tins.',
    place: 'yard',
    cast: [
      [150, 660, 1.4, person('ada', 'reach', { gaze: [1, 1], near: { at: [76, -150], hand: 'fist' }, far: { at: [86, -196], hand: 'fist' } })],
      [262, 420, 1.2, broom(), { rot: -12 }],
      ...leavesAt([[340, 650, 80], [370, 670, 110]]),
      [560, 660, 1.35, within(carton(), arrange(leavesAt([[-30, -76, 10], [0, -80, -20], [26, -78, 30], [46, -74, 60]])))],
      [450, 600, 1.25, person('obi', 'reach', { face: 'glad', gaze: [1, 0.6], holdsFar: put(LEAF, { at: [14, 20], rot: 30 }) })],
      [860, 690, 1.25, dez({ pose: 'walk', face: 'glad', lean: 8, near: [60, -80], far: [92, -70] }), LEFT],
      [720, 690, 1.2, tin()], [672, 694, 1.1, tin('blue')],
    ],
  },
  'g3w4-p4': {
    says: 'At sunset the yard is clean; Obi lifts the last leaf, and there lies his ball.',
    place: 'sunset',
    cast: [
      [290, 690, 1.6, person('obi', 'crouch', { face: 'happy', far: { at: [128, -110], hand: 'fist' }, holdsFar: put(LEAF, { at: [2, 0], rot: 100, k: 2.4 }) })],
      [620, 650, 1.5, BALL],
      [830, 670, 1.35, person('ada', 'clap', { face: 'happy' }), LEFT],
    ],
  },
};
