import { duck } from '../../kit/animals/birds.ts';
import { enyi } from '../../kit/animals/friends.ts';
import { mark, put, within } from '../../kit/pen.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { byItsHandle, shiningLamp } from '../../kit/things/lamplight.ts';
import { wallow } from '../../kit/things/outdoors.ts';
import { drop, questionMark, speed } from '../../kit/things/signs.ts';

const stuckDuck = (acting = {}) =>
  within(
    wallow(),
    put(duck('sit', { eyes: 'wide', mouth: 'open', shadow: false, ...acting }), {
      at: [0, 22],
      k: 1.15,
    }),
  );

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g3w2-p1': {
    says: 'A little white duck runs along alone past the hills and looks about, lost.',
    place: 'under-tree',
    cast: [
      [400, 470, 1, speed()],
      [560, 680, 1.8, duck('run', { eyes: 'wide', gaze: [-1, 0] })],
      [790, 330, 1.7, questionMark()],
    ],
  },
  'g3w2-p2': {
    says: 'The sun sets, and the duck is stuck in the mud.',
    place: 'sunset', closeUp: [470, 560, 1.7],
    cast: [
      [430, 680, 1.5, stuckDuck()],
      [610, 400, 1.5, drop()], [650, 440, 1.3, drop()],
    ],
  },
  'g3w2-p3': {
    says: 'It is dark. Enyi the elephant lifts a lamp and sees something white in the mud.',
    place: 'dusk',
    cast: [
      [290, 690, 1.8, enyi({ face: 'surprised', gaze: [1, 0.3], trunk: [130, -236], inTrunk: byItsHandle(shiningLamp(), 0.75) })],
      [800, 640, 0.62, stuckDuck(), LEFT],
    ],
  },
  'g3w2-p4': {
    says: 'Enyi carries the muddy duck to the pond with her trunk.',
    place: 'pond',
    cast: [
      [250, 680, 1.75, enyi({ face: 'happy', trunk: [124, -110], inTrunk: put(duck('sit', { eyes: 'happy', shadow: false }), { at: [56, 60], k: 0.75 }) })],
      [0, 0, 1, mark('M420 640Q440 650 460 640Q480 650 500 640Q520 650 540 640Q560 650 580 640', 4, 'blue')],
    ],
  },
};
