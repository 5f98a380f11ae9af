/*
 * Draws four pictures in which a lost duck gets stuck in mud and an elephant carries her out. The
 * stuck duck is one drawing used twice, large at 2.1 and then small at 0.8 and turned left, so
 * both pictures show the same pose. What Enyi holds is placed from the tip of her trunk and goes
 * with it, while the ripples of the pond are in picture coordinates and stay put.
 */
import { duck } from '../../kit/animals/birds.ts';
import { enyi } from '../../kit/animals/friends.ts';
import { darker } from '../../kit/paint.ts';
import { type Drawing, mark, put, solid } from '../../kit/pen.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { byItsHandle, shiningLamp } from '../../kit/things/lamplight.ts';
import { mudPatch, mudSplats } from '../../kit/things/mud-patch.ts';
import { drop, questionMark, speed } from '../../kit/things/signs.ts';

/**
 * A little darker than the plain mud colour, for the wave in front of the duck. That wave comes
 * after her in the list and covers her from about y = 0 down, which is what makes her look sunk;
 * put before her, it would leave her standing on top.
 */
const MUD = darker('mud', 0.12);

/** Up to her belly in black mud, 400 wide. */
const STUCK_DUCK: Drawing = [
  mudPatch(200, 46),
  put(duck('flap', { eyes: 'wide', mouth: 'open', shadow: false }), { at: [0, 34], k: 1.15 }),
  solid('M-104 0Q-84-26-56-6Q-30-24-4-4Q24-26 50-6Q78-24 104 0Q70 56 0 56Q-70 56-104 0Z', MUD),
  mudSplats('-20-40 30-62', 0.4),
  put(drop(), { at: [46, -84], k: 0.7 }),
];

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
    place: 'sunset',
    cast: [[440, 620, 2.1, STUCK_DUCK]],
  },
  'g3w2-p3': {
    says: 'It is dark. Enyi the elephant lifts a lamp and sees something white in the mud.',
    place: 'dusk',
    cast: [
      [290, 690, 1.8, enyi({ face: 'surprised', gaze: [1, 0.3], trunk: [130, -236], inTrunk: byItsHandle(shiningLamp(), 0.75) })],
      [780, 640, 0.8, STUCK_DUCK, LEFT],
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
