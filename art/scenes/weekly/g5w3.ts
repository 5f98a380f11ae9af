/*
 * Tells how Ada loses her lamp and reads on by moonlight. The first two pictures share their
 * places and reading pose, so that the change shows in the depth of the dark, the lamp and her
 * face. In p3 the window is built from rows at one point: the opening with Ada's head, then the
 * wooden sill, which must come later to cover her lower edge.
 */
import { enyi } from '../../kit/animals/friends.ts';
import { box } from '../../kit/form.ts';
import { type Drawing, put, shape, tint, within } from '../../kit/pen.ts';
import { bust } from '../../kit/people/bust.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bookFromBehind } from '../../kit/things/books.ts';
import { bed, mat, openWindow, stool } from '../../kit/things/furniture.ts';
import { deadLamp, shiningLamp } from '../../kit/things/lamplight.ts';
import { fullMoon, star } from '../../kit/things/outdoors.ts';
import { noise } from '../../kit/things/signs.ts';

const BOOK = put(bookFromBehind(), { at: [0, -4], k: 1.15 });
/**
 * Spread first in a pose, so that what a scene adds after it wins. Hands and book are set for one
 * another: the fists are at x 14 and 104, and the book at 64 lies between them, so they should be
 * moved together. The const keeps words such as fist as exact values and not plain strings.
 */
const READING = {
  near: { to: [14, 48], hand: 'fist' },
  far: { to: [104, 38], hand: 'fist' },
  farInFront: true,
  hugs: put(BOOK, { at: [64, 40] }),
} as const;
/**
 * The window follows the tint and so keeps its own colours. In the cast this row comes before bed,
 * Ada and lamp, which are not dimmed either; at depth 0.62 they stand out from a dark room, while
 * 0.12 leaves the lamplit room nearly as it was. Everything is in scene measures, so it is placed
 * at 0, 0 with scale 1.
 */
const NIGHT = (depth: number): Drawing => [
  tint('navy', box(-10, -10, 980, 740, 0), depth),
  put([openWindow('#2C3A66'), put(star(), { at: [20, -100], k: 0.8 })], { at: [850, 250], k: 0.7 }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g5w3-p1': {
    says: 'Ada sits in bed and reads a book by lamplight.',
    place: 'hut',
    cast: [
      [0, 0, 1, NIGHT(0.12)],
      [390, 690, 1.75, within(bed(), put(person('ada', 'sitUp', { ...READING, face: 'glad', gaze: [0.7, 0.9], shadow: false }), { at: [-90, -78] }))],
      [840, 690, 1.4, [stool(), put(shiningLamp(), { at: [0, -58], k: 0.9 })]],
    ],
  },
  'g5w3-p2': {
    says: 'The lamp has gone out, the room is dark, and Ada cannot read her book.',
    place: 'hut',
    cast: [
      [0, 0, 1, NIGHT(0.62)],
      [390, 690, 1.75, within(bed(), put(person('ada', 'sitUp', { ...READING, face: 'worried', gaze: [1, 0], shadow: false }), { at: [-90, -78] }))],
      [840, 690, 1.4, [stool(), put(deadLamp(), { at: [0, -58], k: 0.9 })]],
    ],
  },
  'g5w3-p3': {
    says: 'From the yard Enyi the elephant calls to Ada at her window and points at the big moon.',
    place: 'dusk',
    cast: [
      [480, 150, 1.7, fullMoon()],
      [740, 0, 1, shape('mud-wall', box(-90, -10, 330, 740, 0), { inside: tint('brown', box(-90, 640, 330, 90, 0), 0.3) })],
      [810, 480, 1.05, [openWindow('moon'), put(bust('ada', { face: 'glad', gaze: [1, -0.8] }), { at: [0, -6], k: 0.94, flip: true })]],
      [810, 480, 1.05, shape('wood', box(-96, -8, 192, 16))],
      [220, 690, 1.65, enyi({ face: 'glad', gaze: [1, -0.6], trunk: [110, -250] })],
      [400, 420, 1.2, noise()],
    ],
  },
  'g5w3-p4': {
    says: 'Ada and Enyi sit on a mat in the moonlight and read the book together.',
    place: 'dusk',
    cast: [
      [690, 130, 1.6, fullMoon()], 
      [480, 706, 1.5, mat(560)],
      [640, 670, 1.6, enyi({ pose: 'sit', face: 'happy', trunk: [40, -100] }), LEFT],
      [310, 664, 1.65, person('ada', 'floor', { ...READING, face: 'happy' })],
    ],
  },
};
