/*
 * Tells of a quarrel over a swing and a plan to take turns. The swing paints its ropes, then the
 * rider, then the board, so the rider hides the ropes and the board hides the edge of the rider.
 * Because the rider is part of the swing, one turn of -8 in p4 tilts both together, and in p3 one
 * scale of 0.3 shrinks both into the thought. The curved arrow there leads from Ada on the swing
 * to Obi, who is next.
 */
import { dez } from '../../kit/animals/friends.ts';
import { box } from '../../kit/form.ts';
import { type Drawing, mark, put, shape, within } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { basket } from '../../kit/things/containers.ts';
import { mat } from '../../kit/things/furniture.ts';
import { cup } from '../../kit/things/kitchen.ts';
import { fruitHeaps } from '../../kit/things/market.ts';
import { tree } from '../../kit/things/plants.ts';
import { notes, thought } from '../../kit/things/signs.ts';

/** Its seat, 120 wide, hangs on (0, 0); the ropes go up 420. */
const swing = (onSeat?: Drawing): Drawing => [
  mark('M-54 0L-48-420M54 0L48-420', 7, 'straw'),
  onSeat,
  shape('wood', box(-70, -8, 140, 16, 4)),
];
/**
 * Already 2.3 times its size, so the cast rows use scale 1. The swing is not part of it: each
 * scene sets the two apart, tree first, and they must be moved together to keep the ropes among
 * the branches. The ropes end at y 470 - 0.8 * 420 = 134 in p1 and at 510 - 420 = 90 in p2. In p2
 * the children at x 230 and 730 are also set evenly about the swing at 480, so that their mirrored
 * hands reach its two ends.
 */
const OLD_TREE = put(tree(), { k: 2.3 });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g5w4-p1': {
    says: 'Ada, Obi and Dez eat on a mat and see a swing that hangs from a tree.',
    place: 'day',
    cast: [
      [760, 560, 1, OLD_TREE], [640, 470, 0.8, swing()],
      [280, 706, 1.25, mat(440)],
      [110, 650, 1.25, person('obi', 'floor', { face: 'glad', gaze: [1, -0.2] })],
      [300, 660, 1.25, person('ada', 'floor', { face: 'glad', far: [94, 110, 'point'] })],
      [480, 690, 1.15, dez({ pose: 'sit', face: 'happy' })],
      [200, 704, 0.75, within(basket(), put(fruitHeaps(), { at: [0, -60], k: 0.7 }))], [392, 704, 0.9, cup('red')],
    ],
  },
  'g5w4-p2': {
    says: 'Ada and Obi both pull at the swing and shout at each other; nobody sits on it.',
    place: 'day',
    cast: [
      [480, 520, 1, OLD_TREE], [480, 510, 1, swing()],
      [230, 690, 1.6, person('ada', 'pull', { face: 'scolding', gaze: [1, 0], lean: -12, near: { at: [92, -118], hand: 'fist' }, far: { at: [112, -130], hand: 'fist' } })],
      [730, 690, 1.6, person('obi', 'pull', { face: 'scolding', gaze: [1, 0], lean: -12, near: { at: [92, -118], hand: 'fist' }, far: { at: [112, -130], hand: 'fist' } }), LEFT],
    ],
  },
  'g5w4-p3': {
    says: 'Dez explains his plan to Ada and Obi: sing one song on the swing, then the next child has a turn.',
    place: 'day',
    cast: [
      [130, 690, 1.4, person('ada', 'think', { face: 'glad', gaze: [1, 0] })],
      [310, 700, 1.4, person('obi', 'stand', { face: 'glad', gaze: [1, 0] })],
      [540, 690, 1.6, dez({ face: 'glad', far: [84, -190] }), LEFT],
      [790, 160, 1.5, thought([
        put(swing(put(person('ada', 'sit', { face: 'singing', shadow: false }), { at: [-14, 44] })), { at: [-44, 40], k: 0.3 }),
        put(notes(), { at: [-10, -24], k: 0.36 }),
        mark('M14 10Q30-10 44 8M48-4L45 10L32 7', 4),
        put(person('obi', 'stand', { face: 'glad', shadow: false }), { at: [72, 52], k: 0.3 }),
      ])],
    ],
  },
  'g5w4-p4': {
    says: 'Dez swings and sings on and on, while Ada and Obi wait and wait.',
    place: 'day',
    cast: [
      [340, 520, 1, OLD_TREE],
      [360, 540, 1.05, swing(put(dez({ pose: 'sit', face: 'singing', near: [-56, -120], far: [62, -120], shadow: false }), { at: [0, -8], k: 1.15 })), { rot: -8 }],
      [120, 230, 1.2, notes(), LEFT], [540, 200, 1.3, notes()], [700, 120, 1.2, notes()], [830, 230, 1.1, notes()],
      [660, 690, 1.3, person('ada', 'hips', { face: 'cross', gaze: [1, -0.2] }), LEFT],
      [840, 690, 1.3, person('obi', 'think', { face: 'worried', gaze: [1, -0.2] }), LEFT],
    ],
  },
};
