/*
 * Follows one seed from the hole to tall corn in four pictures. Things that stand in the soil are
 * painted before the mound, which then hides their lower ends: in p1 the fork's prongs reach y 430
 * + 1.75 * 150 = 692, and the mound placed at y 700 comes after them. The shoot in p3 needs the
 * same order. In p4 the corn plants come first so that Ada and the elephant stand before them.
 */
import { enyi } from '../../kit/animals/friends.ts';
import { bone, join } from '../../kit/form.ts';
import { type Drawing, mark, put, shape } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { corn } from '../../kit/things/food.ts';
import { mound } from '../../kit/things/outdoors.ts';
import { cornShoot, sowing } from '../../kit/things/planting.ts';
import { cornPlant } from '../../kit/things/plants.ts';
import { snores, thought } from '../../kit/things/signs.ts';

/** A garden fork, held at (0, 0), with its prongs 150 below. */
const FORK: Drawing = [
  shape('wood', bone([0, -40], [0, 80], 5)),
  shape(
    'metal',
    join(bone([-24, 88], [24, 88], 5), ...[-24, 0, 24].map(x => bone([x, 88], [x, 150], 4, 2))),
  ),
];
/**
 * Drawn about its middle, from about y -28 to 28, so that it can be placed and scaled by its
 * centre. In p2 the two closed eyes are marks laid on it inside the same put, so the 1.4 there
 * enlarges seed and face together and the eyes stay in place.
 */
const SEED = shape('yellow', 'M-16 22C-42-44 42-44 16 22Q0 34-16 22Z');

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g4w3-p1': {
    says: 'Ada drops a big seed into a deep hole; her fork stands in the soil.',
    place: 'farm',
    cast: [
      [170, 690, 1.75, sowing('ada', put(SEED, { at: [16, 26], k: 0.8 }), { face: 'glad' })],
      [800, 430, 1.75, FORK, { rot: 8 }], [812, 700, 0.8, mound()],
    ],
  },
  'g4w3-p2': {
    says: 'Ada lies before the bare mound and thinks that the seed is asleep.',
    place: 'farm',
    cast: [
      [660, 690, 1.7, mound()],
      [280, 690, 1.75, person('ada', 'floor', { arms: 'think', face: 'worried', gaze: [1, 0.7] })],
      [620, 190, 1.4, thought([put([SEED, mark('M-9-4Q-6 1-2-4M4-4Q8 1 11-4', 3)], { at: [-24, 12], k: 1.4 }), put(snores(), { at: [10, -10], k: 0.7 })])],
    ],
  },
  'g4w3-p3': {
    says: 'In a storm a green shoot comes out of the mound, and Ada is delighted.',
    place: 'storm', closeUp: [450, 430, 1.25],
    cast: [
      [620, 620, 2, cornShoot()], [620, 700, 1.7, mound()],
      [270, 690, 1.65, person('ada', 'clap', { face: 'happy' })],
    ],
  },
  'g4w3-p4': {
    says: 'The corn is taller than Ada; she gives Enyi the elephant a cob.',
    place: 'farm',
    cast: [
      [440, 620, 2, cornPlant()], [560, 600, 1.9, cornPlant(), LEFT], [50, 640, 1.9, cornPlant()],
      [220, 690, 1.5, person('ada', 'reach', { face: 'glad', near: [0, 40, 'fist'], holdsNear: put(corn(), { rot: -10 }), far: { at: [104, -170], hand: 'fist' }, holdsFar: put(corn(), { rot: 20 }) })],
      [750, 690, 1.55, enyi({ face: 'happy', trunk: [120, -160] }), LEFT],
    ],
  },
};
