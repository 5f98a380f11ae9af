/*
 * Shows a fish seller with goods, without them, mending his net and with a full net. The shore is
 * painted after the ship and before the people, so it hides what reaches below the water's edge
 * and they stand on it. The hole in the net is no real opening but a patch in the shore's colour
 * laid over the mesh. In p3 the thread and needle are in scene measures, so they must be moved if
 * the net moves.
 */
import { dez } from '../../kit/animals/friends.ts';
import { fish } from '../../kit/animals/small-animals.ts';
import { bone, box, fluff } from '../../kit/form.ts';
import { type Drawing, mark, put, scatter, shape, solid, within } from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { netting } from '../../kit/things/brookside.ts';
import { stall, table } from '../../kit/things/furniture.ts';
import { shipHull } from '../../kit/things/ships.ts';
import { thought } from '../../kit/things/signs.ts';

/**
 * In scene measures, with 10 to spare at the sides and bottom.
 */
const SHORE: Drawing = shape('#EBD3A4', 'M-10 590Q480 560 970 596L970 730L-10 730Z');
/**
 * The hull comes last to cover the foot of the cabin.
 */
const SHIP = put(
  [shape('white', box(-60, -250, 200, 110, 4)), shape('red', box(30, -330, 60, 84, 2)), shipHull()],
  { k: 0.7 },
);
/**
 * Turned and scaled before scattering, so the fish tilt one by one and the row stays level, with
 * 70 between them.
 */
const FISH_IN_A_ROW = scatter(put(fish(), { rot: -8, k: 0.66 }), '-104-150 -34-150 36-150 106-150');
/**
 * Goods follow the seller and so lie in front of him. An empty list leaves the stall bare, as in
 * p2.
 */
const shopWith = (seller: Drawing, goods: Drawing) => [
  within(stall('blue'), put(seller, { at: [0, -136], k: 0.98 })),
  goods,
];
/**
 * The acting is spread last and replaces a whole hand, not parts of it. In p1 the raised far hand
 * takes the place of the resting one, while the near hand still rests.
 */
const chidi = (acting: Acting) =>
  waistUp('chidi', 'stand', {
    near: { to: [-14, 66], hand: 'rest', way: 60 },
    far: { to: [44, 66], hand: 'rest', way: 40 },
    ...acting,
  });

/** Spread between two people, 380 wide, about its middle. */
const net = (hole: boolean, caught?: Drawing): Drawing => [
  shape('net', 'M-190-90Q0-40 190-90Q210 20 120 84Q0 130-120 84Q-210 20-190-90Z', {
    inside: [caught, netting(220, 38)],
  }),
  hole && shape('#EBD3A4', fluff(10, 20, 66, 50, 9, 0.3)),
];
/**
 * The origin is inside the handle, where the fist holds it. In p4 that fist is at x 210 + 1.35 *
 * 80 = 318, above the fish at 316, and the turn of 68 points the blade down at it.
 */
const KNIFE = [
  solid(box(-30, -8, 62, 16, 6), 'brown'),
  shape('metal', 'M28-14L132-14Q136 16 116 32L28 26Z', { inside: mark('M24 16L120 20', 2) }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g6w2-p1': {
    says: 'Chidi sells fresh fish at his stall beside a big ship.',
    place: 'river',
    cast: [
      [620, 560, 1, SHIP], [0, 0, 1, SHORE],
      [330, 700, 1.35, shopWith(chidi({ face: 'happy', far: [84, 150, 'open'] }), FISH_IN_A_ROW)],
      [800, 700, 1.15, person('mama', 'point', { face: 'glad', gaze: [1, 0.4] }), LEFT],
    ],
  },
  'g6w2-p2': {
    says: 'The stall is empty; Chidi is sad and wishes for fish.',
    place: 'river',
    cast: [
      [620, 560, 1, SHIP], [0, 0, 1, SHORE],
      [330, 700, 1.35, shopWith(chidi({ face: 'sad', gaze: [1, 0] }), [])],
      [780, 230, 1.2, thought(put(fish(), { k: 0.9 }))],
    ],
  },
  'g6w2-p3': {
    says: 'Chidi and Dez hold up the net, which has a big hole, and sew it with a needle.',
    place: 'river',
    cast: [
      [0, 0, 1, SHORE],
      [480, 510, 1.15, net(true)],
      [170, 690, 1.55, person('chidi', 'reach', { gaze: [1, 0.6], near: { at: [60, -166], hand: 'fist' }, far: { at: [150, -130], hand: 'fist' } })],
      [0, 0, 1, [mark('M444 560L466 500L486 566L510 494L532 562L556 498', 6, 'red'), shape('metal', bone([556, 498], [664, 446], 4, 6))]],
      [810, 690, 1.55, dez({ face: 'glad', gaze: [1, 0.4], far: [88, -160] }), LEFT],
    ],
  },
  'g6w2-p4': {
    says: 'The net is full of fish; Chidi cuts one on the table, and Dez is glad.',
    place: 'river',
    cast: [
      [0, 0, 1, SHORE],
      [790, 600, 0.95, net(false, scatter(put(fish(), { k: 0.9 }), '-90-20 20-30 110-10 -50 40 60 44 0 86'))],
      [500, 690, 1.2, dez({ face: 'happy', far: [96, -150], near: [-50, -64] })],
      [210, 610, 1.35, person('chidi', 'stand', { face: 'glad', gaze: [0.6, 1], near: { at: [20, -96], hand: 'rest', way: 60 }, far: { at: [80, -164], hand: 'fist' }, holdsFar: put(KNIFE, { at: [0, 6], rot: 68, k: 0.8 }) })],
      [230, 712, 1.35, table(300)],
      [316, 522, 1.15, fish({ eyes: 'closed' })],
    ],
  },
};
