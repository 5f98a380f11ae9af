/*
 * Draws the five pictures of the introduction, in which the animals welcome two children, hear and
 * make music, and wait for the tortoise. Each scene joins a sentence, a place and a cast, and the
 * sentence has to change whenever the cast does. The same four animals return under changed
 * options for pose, face, gaze and limbs. Depth comes from the numbers in the rows: in p1 the
 * school house stands at y 500, the animals at 560 to 590 with sizes below 1, and the children in
 * front at 690 and 700 with size 1.3.
 */
import { cock } from '../../kit/animals/birds.ts';
import { dez, enyi, odum, ugoTheEagle } from '../../kit/animals/friends.ts';
import { put } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { openBook } from '../../kit/things/books.ts';
import { drum } from '../../kit/things/instruments.ts';
import { schoolHouse } from '../../kit/things/school.ts';
import { noise, notes, questionMark, speed, thought } from '../../kit/things/signs.ts';

/**
 * For the trunk of the elephant in p5. Its size multiplies with that of the elephant, 0.9 by 1.45,
 * or about 1.3. The elephant of p4 holds a larger book of its own, moved 26 along x, so a change
 * here leaves that picture alone.
 */
const BOOK = put(openBook(), { k: 0.9 });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'intro-p1': {
    says: 'Ada and Obi walk up to the club house, where a lion, an elephant, an eagle and a tortoise wave.',
    place: 'under-tree',
    cast: [
      [640, 500, 1.15, schoolHouse()],
      [500, 560, 0.82, ugoTheEagle({ face: 'glad', near: 150 }), LEFT],
      [625, 572, 0.95, odum({ face: 'glad', far: [94, -170] }), LEFT],
      [785, 580, 0.95, enyi({ face: 'glad', trunk: [96, -236] }), LEFT],
      [905, 590, 0.85, dez({ face: 'glad', far: [88, -170] }), LEFT],
      [140, 690, 1.3, person('ada', 'walk', { face: 'glad', far: [84, 150, 'open'] })],
      [320, 700, 1.3, person('obi', 'walk', { face: 'glad' })],
    ],
  },
  'intro-p2': {
    says: 'The eagle flies high, with a wing at his ear, and hears a cock and a drum below.',
    place: 'day',
    cast: [
      [480, 430, 1.55, ugoTheEagle({ pose: 'fly', near: 100, far: 128, face: 'glad', gaze: [0.4, 1] })],
      [150, 690, 0.9, cock('stand', { mouth: 'open' })], [240, 560, 1.1, noise(), { rot: -50 }],
      [790, 700, 0.95, drum()], [760, 540, 1, notes(), LEFT],
    ],
  },
  'intro-p3': {
    says: 'The lion sings with his mouth wide open and beats a drum.',
    place: 'day',
    cast: [
      [400, 690, 2, odum({ face: 'singing', far: [130, -150], near: [-104, -150] })],
      [700, 700, 1.5, drum()],
      [640, 220, 1.7, notes()], [170, 250, 1.3, notes(), LEFT],
    ],
  },
  'intro-p4': {
    says: 'The elephant holds up a book and wonders where the tortoise is.',
    place: 'day',
    cast: [
      [330, 690, 1.75, enyi({ face: 'worried', gaze: [1, -0.6], trunk: [120, -120], inTrunk: put(openBook(), { at: [26, 0], k: 1.1 }) })],
      [730, 200, 1.35, thought([put(dez(), { at: [-22, 58], k: 0.5 }), put(questionMark(), { at: [54, 30], k: 0.9 })])],
    ],
  },
  'intro-p5': {
    says: 'The tortoise arrives at last; the lion, the elephant with the book and the eagle cheer.',
    place: 'day',
    cast: [
      [130, 610, 1.45, ugoTheEagle({ face: 'happy', near: 20, far: 130 })],
      [300, 690, 1.5, odum({ face: 'happy', near: [-70, -60], far: [86, -200] })],
      [520, 650, 1.45, enyi({ face: 'happy', trunk: [74, -90], inTrunk: BOOK })],
      [920, 540, 1, speed(), LEFT],
      [810, 694, 1.5, dez({ pose: 'walk', face: 'glad', far: [92, -170], near: [-60, -70] }), LEFT],
    ],
  },
};
