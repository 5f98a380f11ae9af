import { cat } from '../../kit/animals/cat.ts';
import { dog } from '../../kit/animals/dog.ts';
import { dez } from '../../kit/animals/friends.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { mat } from '../../kit/things/furniture.ts';
import { questionMark, speed } from '../../kit/things/signs.ts';

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g1w2-p1': {
    says: 'Ada sits on a red mat in the house, and Obi sits down beside her.',
    place: 'hut',
    cast: [
      [470, 700, 1.5, mat(540)],
      [330, 664, 1.55, person('ada', 'floor', { face: 'glad', gaze: [1, -0.2] })],
      [680, 676, 1.5, person('obi', 'crouch', { face: 'glad', gaze: [0.6, 0.6] }), LEFT],
    ],
  },
  'g1w2-p2': {
    says: 'A cat and a dog come and sit down on the mat with Ada and Obi.',
    place: 'hut',
    cast: [
      [480, 700, 1.5, mat(580)],
      [350, 640, 1.3, person('ada', 'floor', { face: 'glad', gaze: [-1, 0.4] })],
      [600, 640, 1.3, person('obi', 'floor', { face: 'glad', gaze: [1, 0.4] })],
      [180, 690, 1.15, cat('sit')],
      [810, 690, 1.1, dog('stand', { mouth: 'lick' }), LEFT],
    ],
  },
  'g1w2-p3': {
    says: 'The mat is full; Dez stands beside it and asks whether he may sit.',
    place: 'hut',
    cast: [
      [610, 700, 1.35, mat(500)],
      [500, 634, 1.2, person('ada', 'floor', { face: 'worried', gaze: [-1, 0] })],
      [700, 634, 1.2, person('obi', 'floor', { face: 'worried', gaze: [-1, 0] })],
      [410, 696, 0.95, cat('sit', { gaze: [-1, 0] })],
      [850, 690, 0.95, dog('lie', { gaze: [1, 0] }), LEFT],
      [150, 690, 1.6, dez({ face: 'worried', gaze: [1, 0], far: [96, -110] })],
      [270, 250, 1.3, questionMark()],
    ],
  },
  'g1w2-p4': {
    says: 'Everybody has moved along, and Dez sits in the middle of the mat, happy.',
    place: 'hut',
    cast: [
      [480, 706, 1.6, mat(590)],
      [250, 646, 1.25, person('ada', 'floor', { face: 'happy', lean: -8 })],
      [710, 646, 1.25, person('obi', 'floor', { face: 'happy', lean: 8 })],
      [480, 676, 1.5, dez({ pose: 'sit', face: 'happy', near: [-70, -150], far: [84, -150] })],
      [110, 696, 0.95, cat('sit', { eyes: 'happy' })],
      [860, 696, 0.95, dog('lie', { eyes: 'happy' }), LEFT],
      [330, 690, 0.8, speed(), LEFT], [630, 690, 0.8, speed()],
    ],
  },
};
