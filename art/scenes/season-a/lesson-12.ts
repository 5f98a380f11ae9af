/*
 * Builds the pictures of one lesson as plain data: props are drawn once when the module loads, and
 * the exported SCENES record places them with people and scenery from the kit. In a cast entry the
 * numbers give x, y and scale, then come the drawing and, at times, an option such as LEFT. Later
 * entries cover earlier ones, so the order of a cast is its depth. The props are drawn around
 * their own origin and read while SCENES is being built, so they must stay declared above it. A
 * scene may add closeUp to frame a part of the page.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { bee } from '../../kit/animals/small-animals.ts';
import { bone, box, join, oval, ovals, rays } from '../../kit/form.ts';
import { darker } from '../../kit/paint.ts';
import {
  type Actor,
  arrange,
  mark,
  mirrored,
  motif,
  put,
  scatter,
  shape,
  solid,
} from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { CAST } from '../../kit/people/cast.ts';
import { crowd } from '../../kit/people/crowd.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bookFromBehind, closedBook, flags, openBook } from '../../kit/things/books.ts';
import { doorway, stool, table } from '../../kit/things/furniture.ts';
import { lettering, spoken } from '../../kit/things/lettering.ts';
import { moon, rainfall, twig } from '../../kit/things/outdoors.ts';
import { tree } from '../../kit/things/plants.ts';
import { drop, questionMark, thought } from '../../kit/things/signs.ts';
import { paddle, pen } from '../../kit/things/tools.ts';
import { sail, waves } from '../../kit/things/vehicles.ts';

/**
 * The size comes after the spread so that it wins over whatever CAST.ugo holds, and the copy
 * leaves CAST itself unchanged. The welcome scene hands this record to person in place of a name,
 * while the scene with the sounds asks for 'ugo' by name and so keeps the usual size.
 */
const LITTLE_ONE = { ...CAST.ugo, size: 0.8 };
/**
 * The order matters, because the book table picks by index. The closed books skip index 3 and
 * stand at x = 140, 240, 340, then 620, 720, 820, which leaves the middle free for the girl at
 * 480. The open books take index 2 onwards at 150, 315, 480, 645, 810. An eighth colour would put
 * an open book at 975, beyond the table's edge at 930. `as const` keeps the names as literal
 * types, so each one passes as a paint.
 */
const BOOK_COLOURS = ['red', 'blue', 'leaf', 'purple', 'orange', 'teal', 'pink'] as const;
/**
 * Gives two readers one pose with books of different colours. The hands reach for x = -44 and x =
 * 56, which is 50 to either side of the book at x = 6, so a book that is moved or resized needs
 * both hands moved with it. The positive second number in gaze turns the eyes down to the page.
 */
const reading = (paint: Colour): Acting => ({
  face: 'glad',
  gaze: [0.2, 1],
  turn: 3,
  farInFront: true,
  hugs: put(bookFromBehind(paint), { at: [6, 52], k: 0.9 }),
  near: { to: [-44, 68], hand: 'fist', way: 130, upper: -34 },
  far: { to: [56, 68], hand: 'fist', way: 230, upper: 40 },
});

/** Ten whole goats would weigh as much as three pages, so these have only the signs of a goat. */
const SMALL_GOAT = [
  shape('straw', 'M38-102Q34-124 14-126Q46-138 50-104Z'),
  shape('wood-dark', 'M52-76L56-56L66-76Z'),
  shape(
    'cream',
    'M-44-62L-56-82L-34-70L20-70L32-98Q46-114 58-98L76-84Q78-70 48-76L38-40L36 0L26 0L22-32L-26-32L-32 0L-42 0Z',
    { inside: motif('brown', oval(-12, -64, 18, 15)) },
  ),
  shape('brown', 'M38-96Q20-100 12-86Q30-82 38-96Z'),
  solid(oval(52, -93, 3.4)),
];
/**
 * The string holds x and y pairs in which a minus sign also parts two numbers, so "60-136" is the
 * point (60, -136). The rows have three, four and three goats, 140 apart, and the middle row is
 * shifted by 70 to fill the gaps. They run from the farthest row to the nearest. The scene mirrors
 * the herd with LEFT, so it spreads from about x = 890 back to 478, facing Chika.
 */
const TEN_GOATS = scatter(
  SMALL_GOAT,
  '60-136 200-136 340-136 -10-8 130-8 270-8 410-8 60 120 200 120 340 120',
);
/**
 * The crown hangs below y = 0 because the hat is upside down. The brim is painted over the top of
 * the crown, and the water comes last so that it lies inside the brim. At scale 1.7 and (640, 424)
 * the water reaches about 95 to each side, so the two drops at x = 610 and 670 are falling into
 * it. Move the hat and the drops must be moved too.
 */
const RAIN_HAT = [
  shape('straw', 'M-54 0C-58 88 58 88 54 0Z', {
    shade: 7,
    inside: motif('red', 'M-60 0L60 0L60 30Q0 52-60 30Z'),
  }),
  shape('red', join(oval(46, 36, 7), 'M46 36L70 52L60 62Z', 'M46 36L76 34L74 46Z')),
  shape('straw', oval(0, 0, 106, 27), { inside: mark(oval(0, 0, 84, 20), 1.6, 'wood') }),
  shape('water', oval(0, 0, 56, 13)),
];
/**
 * The point is at x = -12 and the blunt end at x = 66. Placed at (528, 536) with scale 1.7, the
 * point comes to about x = 508 and the thorn sticks out to the right. It is a separate actor
 * painted over Obi, not tied to his foot, so a change to his legs, scale or position means placing
 * it again by hand.
 */
const THORN = [
  put(mark(rays(2, 26, 44, 30, 150), 3), { at: [4, 0] }),
  solid('M-12 0Q34-4 66-15Q60 0 66 11Q34 3-12 0Z', darker('leaf', 0.4)),
];
/**
 * Stands on y = 0, with one leg drawn and mirrored for the other. The legs start at y = -150 and
 * the frame ends at -140, so the frame, painted after them, hides their tops. The green board is
 * 12 smaller than the frame on each side, which leaves an even border. The word is part of the
 * drawing and grows with it: at (680, 676) and scale 1.65 it lands near (696, 310).
 */
const BLACKBOARD = [
  mirrored(shape('wood-dark', bone([70, -150], [96, 0], 6))),
  shape('wood', box(-124, -310, 248, 170, 6)),
  shape('#3F6F58', box(-112, -298, 224, 146)),
  put(lettering('fib', 'white'), { at: [10, -222], k: 1.3 }),
];
/**
 * The sheet has its bottom edge at y = 0, so the scene sets that edge at y = 520 and the paper
 * rises to about 255. The sounds are in two columns and two rows, placed from the same origin as
 * the sheet. They come after the white box, which would otherwise cover them.
 */
const PAGE_OF_SOUNDS = [
  shape('white', box(-150, -230, 300, 230)),
  arrange([
    [-66, -168, 1, lettering('sh')],
    [70, -168, 1, lettering('ou')],
    [-66, -66, 1, lettering('er')],
    [70, -66, 1, lettering('oo')],
  ]),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-l12-welcome': {
    says: 'A little boy, his mother and his grandfather come in through a door hung with flags.',
    place: 'hall',
    cast: [
      [250, 650, 1.45, doorway()], [110, 112, 1, flags(290)],
      [250, 656, 1.1, person('grandpa', 'walk', { face: 'glad' })],
      [520, 686, 1.15, person('mama', 'walk', { face: 'glad', far: [84, 150, 'open'] })],
      [770, 694, 1.4, person(LITTLE_ONE, 'run', { face: 'happy' })],
    ],
  },
  'ph-l12-books': {
    says: 'A girl shows a long table full of little books in all colours.',
    place: 'hall',
    cast: [
      [480, 490, 1.55, waistUp('ada', 'cheer', { face: 'glad', turn: 0, gaze: [0, 0.4] })],
      [480, 690, 1, [
        mirrored(shape('wood-dark', box(380, -110, 28, 110, 0))),
        shape('wood', 'M-400-256L400-256L450-110L450-92L-450-92L-450-110Z', { inside: mark('M-450-110L450-110', 2) }),
      ]],
      ...BOOK_COLOURS.filter((_, i) => i !== 3).map((paint, i): Actor => [(i < 3 ? 140 : 320) + i * 100, 464, 1.45, closedBook(paint)]),
      ...BOOK_COLOURS.slice(2).map((paint, i): Actor => [150 + i * 165, 524, 1.05, openBook(paint)]),
    ],
  },
  'ph-l12-sounds': {
    says: 'One child rows, one hisses like a tyre, one waves.',
    place: 'hall',
    cast: [
      [170, 660, 1.35, person('ada', 'row', { face: 'glad', hugs: put(paddle(), { at: [44, 40], rot: 52, k: 0.85 }) })],
      [430, 650, 1.35, person('chidi', 'hips', { face: 'glad', turn: 2 })],
      [570, 170, 0.95, spoken('sss')],
      [740, 690, 1.35, person('ugo', 'wave', { face: 'calling' })],
    ],
  },
  'ph-l12-show': {
    says: 'Children read aloud from little books; a grandmother holds her mouth shut with both hands.',
    place: 'hall',
    cast: [
      [150, 670, 1.5, person('obi', 'stand', reading('red'))],
      [400, 670, 1.5, person('ada', 'stand', reading('blue'))],
      [810, 686, 1.9, stool()],
      [800, 690, 1.35, person('grandma', 'sit', { arms: 'coverMouth', face: 'surprised', gaze: [1, 0], shadow: false }), LEFT],
      [480, 742, 0.8, crowd(11)],
    ],
  },

  'sa-f1-l12-p1': {
    says: 'Chika jumps for joy.',
    place: 'day-sun',
    cast: [[480, 690, 1.55, person('chika', 'jump', { face: 'happy' })]],
  },
  'sa-f1-l12-p3': {
    says: 'Chika points at a bee in a tree.',
    place: 'day',
    cast: [
      [660, 660, 1.8, tree(false)], [630, 220, 2, bee(), LEFT],
      [220, 684, 1.55, person('chika', 'point', { face: 'glad', gaze: [1, -0.8], tilt: -12, far: [104, 124, 'point'] })],
    ],
  },
  'sa-f1-l12-p4': {
    says: 'Chika holds out leaves to ten goats.',
    place: 'day',
    cast: [
      [880, 590, 0.98, TEN_GOATS, LEFT],
      [110, 690, 1.45, person('chika', 'show', { face: 'glad', gaze: [1, 0.4], far: [44, 74, 'fist'], holdsFar: put(twig(), { at: [-6, 0], k: 0.65, rot: -10 }) })],
    ],
  },
  'sa-f1-l12-p5': {
    says: 'Chika sails on the river in a big cup.',
    place: 'river', closeUp: [460, 330, 1.35],
    cast: [
      [530, 470, 1.1, sail()],
      [460, 430, 1, shape(darker('red', 0.4), oval(0, 0, 160, 30))],
      [420, 460, 1.4, waistUp('chika', 'wave', { face: 'glad', near: [-96, -146, 'open'], far: [50, 110, 'fist'] })],
      [460, 660, 1, [
        shape('red', 'M150-196C290-226 290-30 118-44L124-78C240-70 244-180 148-162Z'),
        shape('red', 'M-160-230C-150-190 150-190 160-230L140-50Q132 0 80 0L-80 0Q-132 0-140-50Z', { shade: 14, inside: motif('white', ovals('-90-140 0-128 90-140 -46-70 46-70', 16)) }),
      ]],
      [470, 644, 1.1, waves(480)],
    ],
  },
  'sa-f1-l12-p6': {
    says: 'Chika holds out a hat upside down, and it fills with rain.',
    place: 'rain',
    cast: [
      [590, 150, 1, rainfall(160, 160, 40)],
      [640, 424, 1.7, RAIN_HAT], [610, 376, 1.5, drop()], [670, 350, 1.5, drop()],
      [300, 684, 1.7, person('chika', 'show', { face: 'glad', gaze: [1, 0.3], far: { to: [86, 50], hand: 'fist', way: 96 } })],
    ],
  },
  'sa-f1-l12-p7': {
    says: 'Chika laughs and writes “fib” on a blackboard.',
    place: 'day',
    cast: [
      [680, 676, 1.65, BLACKBOARD],
      [290, 684, 1.7, person('chika', 'show', { face: 'happy', far: [90, 108, 'fist'], holdsFar: shape('white', bone([0, 0], [30, -12], 4.5)) })],
    ],
  },

  'sa-f2-l12-p1': {
    says: 'Obi stands among four sounds in speech bubbles.',
    place: 'day',
    cast: [
      [480, 690, 1.75, person('obi', 'shrug', { face: 'calling', turn: 0, tilt: 0, gaze: [0, 0] })],
      [250, 120, 1.15, spoken('sh', 1)], [710, 120, 1.15, spoken('ou')],
      [150, 290, 1.15, spoken('oo', 1)], [810, 290, 1.15, spoken('er')],
    ],
  },
  'sa-f2-l12-p3': {
    says: 'Obi lays a finger on his lips and says “sh”; two children fall quiet.',
    place: 'hut',
    cast: [
      [210, 690, 1.8, person('obi', 'hush', { gaze: [1, 0.3] })],
      [450, 170, 1.2, spoken('sh')],
      [600, 676, 1.3, person('ada', 'floor', { gaze: [1, -0.5] }), LEFT],
      [810, 690, 1.3, person('chidi', 'floor', { gaze: [1, -0.5] }), LEFT],
    ],
  },
  'sa-f2-l12-p4': {
    says: 'Obi sits and cries out: a thorn sticks in the sole of his foot.',
    place: 'road', closeUp: [430, 370, 1.4],
    cast: [
      [300, 670, 2.1, person('obi', 'sitUp', { face: 'crying', shoes: ['bare', 'bare'], legs: [[88, 88, -74], [124, 104, -96]], far: [96, 130, 'open'] })],
      [528, 536, 1.7, THORN],
      [570, 200, 1.2, spoken('ou')],
    ],
  },
  'sa-f2-l12-p5': {
    says: 'Obi points at the big moon and says “oo”.',
    place: 'dusk',
    cast: [
      [720, 230, 2.6, moon()],
      [340, 690, 1.65, person('obi', 'point', { face: 'surprised', gaze: [1, -0.8], tilt: -14, far: [104, 122, 'point'] })],
      [150, 200, 1, spoken('oo', 1)],
    ],
  },
  'sa-f2-l12-p6': {
    says: 'Obi stops with a hand under his chin and thinks.',
    place: 'under-tree',
    cast: [
      [350, 690, 1.85, person('obi', 'think', { face: 'thinking' })],
      [690, 160, 1.3, thought([put(lettering('er'), { at: [-26, -4] }), put(questionMark(), { at: [50, 24] })])],
    ],
  },
  'sa-f2-l12-p7': {
    says: 'Obi writes the four sounds with a pen on a big sheet.',
    place: 'hut',
    cast: [
      [640, 686, 1.3, table(300)], [640, 520, 1.15, PAGE_OF_SOUNDS],
      [200, 686, 1.75, person('obi', 'show', { face: 'glad', gaze: [1, 0.4], far: [62, 100, 'fist'], holdsFar: put(pen(), { at: [8, 4], rot: -52, k: 1.3 }) })],
    ],
  },
};
