/*
 * Follows six eggs from Obi's hungry look to the chicks. The carton stays while its contents
 * change, from eggs to the hen and back to eggs and then chicks, and these are placed in the
 * carton's own measures so that they scale with it. The chicks in p4 must add up to the eggs: two
 * in the carton and four in rows of their own. The pan has its origin at the grip, so it can be
 * put straight into a hand.
 */
import { chick, hen } from '../../kit/animals/birds.ts';
import { ugoTheEagle } from '../../kit/animals/friends.ts';
import { bone, oval } from '../../kit/form.ts';
import { type Drawing, put, scatter, shape, within } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { carton } from '../../kit/things/containers.ts';
import { egg, yam } from '../../kit/things/food.ts';
import { spoken } from '../../kit/things/lettering.ts';
import { flutter, thought } from '../../kit/things/signs.ts';

/**
 * The points are x and y pairs in which a minus sign also parts two numbers, so -44-66 is x -44, y
 * -66. The back three come first and the front three at y -50 after them, so the front eggs
 * overlap the back ones. At scale 2.2 in p1 the middle back egg lies at y 690 - 2.2 * 70 = 536.
 */
const SIX_EGGS = scatter(egg(), '-44-66 0-70 44-66 -30-50 8-50 40-50');
/**
 * The yolk must follow the white or it would be hidden.
 */
const FRIED_EGG = [
  shape('white', 'M-56 4C-60-24-20-30 4-28C40-36 66-10 52 10C40 32-44 34-56 4Z'),
  shape('amber', oval(0, -2, 19, 15)),
];
/** Held by its handle. */
const PAN: Drawing = [
  shape('iron', bone([0, 0], [70, 0], 6)),
  shape('iron', oval(130, 2, 66, 15)),
  shape('stone', oval(130, -2, 54, 9)),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g6w1-p1': {
    says: 'Obi looks at six eggs in a box and licks his lips.',
    place: 'yard',
    cast: [
      [270, 690, 1.75, person('obi', 'bend', { face: 'licking', near: [20, 40, 'open'], far: [60, 80, 'open'] })],
      [660, 690, 2.2, within(carton(), SIX_EGGS)],
    ],
  },
  'g6w1-p2': {
    says: 'Obi comes with a pan and wants to fry the eggs with yam, but the hen sits on the box.',
    place: 'yard',
    cast: [
      [230, 690, 1.65, person('obi', 'stand', { face: 'surprised', gaze: [1, 0.4], far: { to: [66, 60], hand: 'fist' }, holdsFar: put(PAN, { at: [-6, 0], k: 0.9 }), near: [-30, -10, 'fist'] })],
      [480, 140, 1.15, thought([put(FRIED_EGG, { at: [-34, -10], k: 0.8 }), put(yam(), { at: [34, 30], k: 0.5 })])],
      [710, 690, 1.75, within(carton(), put(hen('sit', { eyes: 'open', gaze: [1, 0], shadow: false }), { at: [0, -60], k: 1, flip: true }))],
    ],
  },
  'g6w1-p3': {
    says: 'Ugo the eagle holds up a wing and Obi waits beside the box, in which something taps.',
    place: 'yard',
    cast: [
      [190, 680, 1.6, person('obi', 'floor', { arms: 'think', face: 'surprised', gaze: [1, 0.4] })],
      [510, 690, 1.6, within(carton(), SIX_EGGS)],
      [330, 560, 1.1, flutter(), LEFT], [690, 560, 1.1, flutter()],
      [560, 350, 1.25, spoken('tap')],
      [840, 690, 1.5, ugoTheEagle({ face: 'glad', far: 130 }), LEFT],
    ],
  },
  'g6w1-p4': {
    says: 'Six yellow chicks hop out of the box, and Obi laughs.',
    place: 'yard',
    cast: [
      [200, 690, 1.6, person('obi', 'crouch', { face: 'happy', arms: 'clap' })],
      [600, 640, 1.6, within(carton(), [put(chick('flap', { mouth: 'open' }), { at: [-26, -52], k: 1 }), put(chick('stand'), { at: [30, -54], k: 1 })])],
      [400, 700, 1.6, chick('stand', { mouth: 'open' }), LEFT], [520, 704, 1.6, chick('flap', { mouth: 'open' })], [760, 704, 1.6, chick()], [870, 690, 1.6, chick('flap')],
    ],
  },
};
