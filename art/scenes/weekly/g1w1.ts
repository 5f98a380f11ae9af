import { ant } from '../../kit/animals/small-animals.ts';
import { bone, box, oval } from '../../kit/form.ts';
import { type Drawing, mark, put, shape } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bicycle, cyclist } from '../../kit/things/bicycle.ts';
import { spoken } from '../../kit/things/lettering.ts';
import { sun } from '../../kit/things/outdoors.ts';
import { schoolHouse } from '../../kit/things/school.ts';
import { gust, speed } from '../../kit/things/signs.ts';

/** A dressmaker's pin; its point is at (0, 0). */
const PIN = [
  shape('metal', 'M-3-88L3-88L0 0Z', { width: 3 }),
  shape('royal-red', oval(0, -94, 11)),
];

/** Stands on the ground, with its hose at a wheel at the left. */
const PUMP: Drawing = [
  mark('M0-16C-40 10-70-20-72-40', 5, 'iron'),
  shape('iron', box(-30, -10, 60, 10, 4)),
  shape('metal', bone([0, -90], [0, -170], 4)),
  shape('blue', box(-11, -102, 22, 94, 4)),
  shape('iron', bone([-26, -172], [26, -172], 7)),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g1w1-p1': {
    says: 'Ada rides a red bicycle along the road to school under a hot sun.',
    place: 'road',
    cast: [
      [560, 120, 1.3, sun()],
      [800, 560, 0.86, schoolHouse()],
      [60, 470, 1, speed()],
      [330, 676, 1.45, cyclist('ada', { face: 'happy' })],
    ],
  },
  'g1w1-p2': {
    says: 'A pin sticks in the front wheel of the bicycle, and air rushes out.',
    place: 'road',
    cast: [
      [280, 660, 1.85, cyclist('ada', { face: 'surprised', gaze: [1, 1], tilt: 8 })],
      [516, 632, 1.7, PIN, { rot: 84 }],
      [566, 540, 1.6, gust(), { rot: -22 }],
      [800, 330, 1.5, spoken('sss')],
    ],
  },
  'g1w1-p3': {
    says: 'Ada rides slowly on a flat tyre, and an ant runs past her.',
    place: 'road',
    cast: [
      [290, 640, 1.4, cyclist('ada', { face: 'surprised', gaze: [1, 1] }, true)],
      [600, 676, 1.2, speed()],
      [780, 696, 1.35, ant({ eyes: 'happy' })],
      [570, 190, 1.3, spoken('aaa')],
    ],
  },
  'g1w1-p4': {
    says: 'Dad kneels and pumps up the tyre of the bicycle; Ada holds the pin.',
    place: 'road',
    cast: [
      [430, 680, 1.4, bicycle()],
      [688, 700, 1.4, PUMP],
      [850, 676, 1.15, person('papa', 'bend', { face: 'glad', gaze: [1, 0.8], near: { at: [188, -214], hand: 'fist' }, far: { at: [212, -214], hand: 'fist' } }), LEFT],
      [150, 690, 1.4, person('ada', 'show', { face: 'glad', gaze: [1, -0.2], holdsFar: put(PIN, { at: [0, 20], k: 0.7 }) })],
    ],
  },
  'g1w1-p5': {
    says: 'Ada rides fast, with a happy face, past the ant behind her; school is near.',
    place: 'road',
    cast: [
      [870, 548, 0.8, schoolHouse()],
      [90, 690, 0.8, ant({ eyes: 'wide' })],
      [270, 480, 1.4, speed()],
      [500, 670, 1.5, cyclist('ada', { face: 'happy' })],
    ],
  },
};
