/*
 * Draws four pictures about a gift left behind on a bus. The first is seen from within: the
 * drawing of the wall, windows and seat is placed at (0, 0) with scale 1 and is larger than the
 * picture area it fills, so it must come first or it would cover the people. The next two show the
 * bus from outside, with Obi and the gift placed in the bus's own units. The gift stands on (0,
 * 0), so on knees, on a seat or in a hand it is placed by the middle of its bottom edge.
 */
import { box, oval } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { arrange, type Drawing, mark, motif, put, shape, within } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { spoken } from '../../kit/things/lettering.ts';
import { thought } from '../../kit/things/signs.ts';
import { bus } from '../../kit/things/vehicles.ts';

/** A wrapped box with a bow, 90 wide, on (0, 0). */
const GIFT: Drawing = [
  shape('royal-red', box(-45, -70, 90, 70, 3), {
    shade: 6,
    inside: motif('yellow', box(-9, -80, 18, 90, 0)),
  }),
  shape('yellow', 'M0-70C-46-112-54-66 0-70C54-66 46-112 0-70Z'),
];
/**
 * The white band runs from -40 to 40, wider than the ball's radius of 34, so that it reaches the
 * edge on both sides and is cut off there by the round shape. Its curved edges make the ball look
 * round.
 */
const BALL = [
  shape('red', oval(0, 0, 34), {
    shade: 6,
    inside: motif('white', 'M-40-8Q0-24 40-8L40 10Q0-6-40 10Z'),
  }),
];

/** The inside of a bus: wall, windows and a long seat. */
const INSIDE: Drawing = [
  shape('amber', box(-10, -10, 980, 740, 0), {
    inside: [
      times(3, i =>
        shape('sky', box(70 + i * 300, 70, 230, 210, 24), {
          inside: motif('grass', box(60 + i * 300, 220, 260, 80, 0)),
        }),
      ),
      mark('M-10 40L970 40', 8, 'metal'),
    ],
  }),
  shape('navy', box(110, 330, 720, 250, 30)),
  shape('blue', box(90, 520, 760, 90, 22)),
  shape('stone', box(-10, 672, 980, 60, 0)),
];
/**
 * Puts the passengers in the bus, so they move and grow with it. Positions are counted from the
 * bus's own (0, 0): in the second picture Obi at (70, -66) lands at 610 + 70 x 0.9 = 673 across
 * and 640 - 66 x 0.9, about 581, down, and his scale becomes 0.92 x 0.9, about 0.83. Cast-style
 * entries must go through arrange first, as this takes drawings.
 */
const busWith = (...passengers: Drawing[]) => within(bus(), passengers);

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g3w3-p1': {
    says: 'Obi sits in a bus beside a man who has a wrapped gift on his knees.',
    place: 'road',
    cast: [
      [0, 0, 1, INSIDE],
      [270, 690, 1.6, person('obi', 'sit', { face: 'glad', gaze: [1, 0.5], shadow: false, far: [30, 60, 'rest'] })],
      [560, 690, 1.35, person('man', 'sit', { face: 'smile', gaze: [-1, 0], turn: 0, shadow: false, near: { to: [26, 92], hand: 'rest', way: 70 }, far: { to: [78, 92], hand: 'rest', way: 90 }, hugs: put(GIFT, { at: [72, 142], k: 1.1 }) })],
    ],
  },
  'g3w3-p2': {
    says: 'The man hurries away from the bus to the market; the gift is still in the window beside Obi.',
    place: 'market',
    cast: [
      [610, 640, 0.9, busWith(arrange([[70, -66, 0.92, person('obi', 'sit', { face: 'surprised', gaze: [-1, 0.4], turn: 0, shadow: false })], [-92, -196, 1.15, GIFT]]))],
      [180, 700, 1, person('man', 'run', { face: 'smile' }), LEFT],
    ],
  },
  'g3w3-p3': {
    says: 'Obi shouts out of the bus and holds the gift up to the window.',
    place: 'market',
    cast: [
      [660, 700, 1.7, busWith(arrange([[-126, -70, 1, person('obi', 'sit', { face: 'calling', gaze: [1, 0], shadow: false, far: { to: [70, 4], hand: 'fist' }, holdsFar: put(GIFT, { at: [16, 14], k: 0.78 }) })]]))],
      [212, 160, 1.4, spoken('stop', 1)],
    ],
  },
  'g3w3-p4': {
    says: 'Obi gives the man his gift; the man thinks of his son with a ball.',
    place: 'market',
    cast: [
      [250, 690, 1.55, person('obi', 'reach', { face: 'happy', near: { to: [56, 66], hand: 'open' }, far: { to: [78, 58], hand: 'open' }, hugs: put(GIFT, { at: [104, 62], k: 0.95 }) })],
      [690, 690, 1.25, person('man', 'reach', { face: 'happy', gaze: [1, 0.5] }), LEFT],
      [430, 130, 1.25, thought([put(person('chidi', 'stand', { face: 'happy', shadow: false }), { at: [-30, 66], k: 0.46 }), put(BALL, { at: [40, 34], k: 0.9 })]), LEFT],
    ],
  },
};
