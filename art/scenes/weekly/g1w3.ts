/*
 * Draws four pictures about a tailor's tin of pins, keyed by id, with the words, the place and the
 * cast of each. A cast entry gives x, y, scale and a drawing, plus an optional turn, and the order
 * counts: the tailor comes before the table so that the table stands in front of him. The pins,
 * the lid and the tin are built here once and reused, so a change to one shows in several
 * pictures. The tin's two states carry the story: open in the first three pictures, shut in the
 * last.
 */
import { cat } from '../../kit/animals/cat.ts';
import { box, oval } from '../../kit/form.ts';
import { type Drawing, mark, put, scatter, shape } from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { person } from '../../kit/people/person.ts';
import type { Scenes } from '../../kit/scene.ts';
import { table } from '../../kit/things/furniture.ts';
import { flutter, snores } from '../../kit/things/signs.ts';

/**
 * The point is at (0, 0) and the head is 44 above it, so a turn swings the pin about its point. In
 * the open tin the points lie at heights from -54 to -62, just below the red body's top at -64;
 * the body comes later in that list and hides them, leaving the heads sticking out.
 */
const PIN = [shape('metal', 'M-3-40L3-40L0 0Z', { width: 3 }), shape('blue', oval(0, -44, 8))];

/** 120 wide; `lid` is off when it stands open. */
const tinOfPins = (isShut: boolean): Drawing => [
  !isShut && scatter(PIN, '-30-56 -8-62 14-58 34-54'),
  shape('red', box(-56, -64, 112, 64, 8), { shade: 7, inside: mark('M-40-30L40-30', 4, 'cream') }),
  isShut
    ? [put(LID, { at: [0, -80] }), shape('blue', oval(0, -34, 10))]
    : shape('metal', box(-58, -68, 116, 10, 4)),
];

/**
 * Its top edge is on y = 0 and centred, so the shut tin puts it at -80: it then reaches from -80
 * to -58, overlaps the body's top by 6 and juts out 6 at either side. The tin function reads it
 * only when called, so it may stand below that function but must stay above SCENES, which calls it
 * while the module loads.
 */
const LID = shape('metal', box(-62, 0, 124, 22, 6));

/** Faces left, 250 wide. */
const SEWING_MACHINE = [
  shape('iron', box(-120, -24, 240, 24, 4)),
  shape(
    'iron',
    'M60-24L60-130Q60-160 30-160L-70-160Q-100-160-100-130L-100-96L-66-96L-66-116L14-116L14-24Z',
    { shade: 6 },
  ),
  mark('M-84-96L-84-30', 4, 'metal'),
  mark('M-60-138L20-138', 4, 'gold'),
  shape('metal', oval(84, -110, 26)),
  shape('wood', oval(84, -110, 8)),
  shape('red', box(-20, -186, 22, 26, 3)),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g1w3-p1': {
    says: 'Uncle the tailor sews a cloth; an open tin of pins stands on his table.',
    place: 'hut',
    cast: [
      [350, 560, 1.35, waistUp('man', 'stand', { face: 'smile', gaze: [1, 0.9], tilt: 8, near: { to: [10, 54], hand: 'rest', way: 80 }, far: { to: [62, 40], hand: 'rest', way: 70 } })],
      [470, 712, 1.45, table(560)],
      [540, 534, 1.15, SEWING_MACHINE],
      [430, 536, 1.1, shape('yellow', 'M-150-16Q-80-34 20-20L60-6Q40 30-20 60Q-60 40-100 64Q-150 40-150-16Z')],
      [790, 540, 1.1, tinOfPins(false)],
    ],
  },
  'g1w3-p2': {
    says: 'The cat knocks the tin off the table with its paw, and the pins fall out.',
    place: 'hut',
    cast: [
      [330, 712, 1.7, table(360)],
      [280, 500, 1.6, cat('sit', { eyes: 'wide', gaze: [1, 0.6] })],
      [650, 440, 1.4, tinOfPins(false), { rot: 120 }],
      [660, 330, 1.2, flutter()],
      [700, 580, 1.3, PIN, { rot: 30 }], [800, 540, 1.3, PIN, { rot: -40 }], [630, 670, 1.3, PIN, { rot: 80 }], [760, 680, 1.3, PIN, { rot: 100 }], [860, 650, 1.3, PIN, { rot: 12 }],
    ],
  },
  'g1w3-p3': {
    says: 'Ada kneels and drops the last pin into the tin; her other hand is on the lid, to shut it.',
    place: 'hut',
    cast: [
      [330, 676, 1.75, person('ada', 'kneel', { face: 'glad', gaze: [1, 0.8], lean: 12, near: { at: [142, -118], hand: 'fist' }, holdsNear: put(PIN, { at: [10, 34], k: 1.1 }), far: { at: [196, -170], hand: 'rest', way: 100 } })],
      [594, 690, 1.7, tinOfPins(false)],
      [688, 463, 1.7, LID, { rot: 70 }],
    ],
  },
  'g1w3-p4': {
    says: 'The cat sleeps curled up beside the shut tin.',
    place: 'hut', closeUp: [500, 560, 1.3],
    cast: [
      [330, 680, 2.1, cat('curl', { eyes: 'closed' })],
      [480, 400, 1.6, snores()],
      [760, 686, 1.5, tinOfPins(true)],
    ],
  },
};
