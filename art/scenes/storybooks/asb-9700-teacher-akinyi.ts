// No Chalk Today. Pages 5 and 6 are sung and have no picture.

import { box, chain, fluff, join, rays } from '../../kit/form.ts';
import { go, times } from '../../kit/geometry.ts';
import { lighter } from '../../kit/paint.ts';
import { arrange, groundShadow, mark, put, shape, tint } from '../../kit/pen.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { hills, sky } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bench } from '../../kit/things/furniture.ts';
import { bush } from '../../kit/things/plants.ts';
import { questionMark } from '../../kit/things/signs.ts';
import { stepsAlong } from './props/curves.ts';
import { blackboard, chalk, chalkedAbc, emptyChalkBox, schoolHouse } from './props/school.ts';

/** Seen from higher up, so that a letter on the ground can be read. */
const SCHOOL_YARD = [
  sky(),
  put(hills(lighter('grass', 0.45)), { at: [0, -250] }),
  shape(lighter('yard', 0.3), box(-10, 200, 980, 540, 0)),
  arrange([
    [820, 214, 0.52, schoolHouse()],
    [40, 212, 0.8, bush()],
  ]),
];

// The letters are 300 high, about their middles.
const STONE_O = times(14, i => {
  // A step of length 1 gives a bare direction, which is then stretched to 96 across and 132 down,
  // making an oval and not a circle. The first stone is at -96, 0, the far left, and the eighth is
  // opposite at 96, 0. On p07 the first lies at y 470, level with Ada's hand at 640 - 100 * 1.7.
  const [x, y] = go([0, 0], -90 + i * (360 / 14), 1);
  // One lumpy stone serves for all fourteen. Turns of 50 degrees would come round to the same
  // position after 36 stones, so no two here look alike. With the stone's own 21 added to the 132,
  // the letter is about 306 high.
  return put(shape('stone-dark', fluff(0, 0, 23, 21, 5, 0.08), { shade: 5 }), {
    at: [x * 96, y * 132],
    rot: i * 50,
  });
});
/**
 * Upright and crossbar are separate shapes, so the bar has an outline of its own and lies on top;
 * joined into one, they would no longer read as two sticks. The bar's left end has to meet Obi's
 * hand on p08: it lands at 620 - 104 * 1.35 = 480 and 490 - 134 * 1.35 = 309, and his hand is at
 * 476, 312.
 */
const STICK_T = [
  shape('wood-dark', join(chain('0-130 3 0 -2 146', 12, 10), chain('2 40 20 22', 6, 4)), {
    shade: 4,
  }),
  shape(
    'wood-dark',
    join(chain('-104-134 0-139 104-135', 12, 10), chain('-50-138 -36-156', 6, 4)),
    { shade: 4 },
  ),
  mark('M0-90L1-50M2 60L0 104M20-138L64-137', 2.4, 'wood-light'),
];
/**
 * Runs from the upper right to the lower left. Both strokes of the rope and its twists are taken
 * from this one line, so a change here moves them together. The lower end is the one Titi pulls on
 * p09.
 */
const S_LINE = 'M76-100C44-164-78-150-74-70C-70-4 76-4 78 70C80 152-48 166-82 100';
/**
 * Makes a stroke of 26 across the rope at each step, 13 to either side and slanted at 55 degrees
 * to its course. Measured straight across, that reaches 13 * sin 55, about 10.6, so the ends stay
 * inside the coloured half width of 11.5. A point written into the text becomes its x and y with a
 * comma between, which a path accepts.
 */
const TWISTS = stepsAlong(S_LINE, 12).map(
  ({ at, way }) => `M${go(at, way + 55, 13)}L${go(at, way + 55, -13)}`,
);
/**
 * The order makes the outline: the clay stroke of 23 lies over a stroke of 30 and leaves 3.5
 * showing along both edges. The twists come last, or the clay would hide them.
 */
const ROPE_S = [mark(S_LINE, 30), mark(S_LINE, 23, 'clay'), mark(TWISTS.join(''), 2.4)];

/** The arms are stretched, or the head would be larger than the letter's fork. */
const AS_Y: Acting = {
  face: 'glad',
  turn: 0,
  gaze: [0, 0],
  legs: [
    [1, 1],
    [-1, -1],
  ],
  near: { at: [-104, -280], hand: 'open', bend: -1 },
  far: { at: [104, -280], hand: 'open' },
};
/** The pale letter behind him has no outline: with one he seems tied to a board. */
const CHIDI_AS_Y = [
  tint('white', 'M-150-290L-92-340L0-240L92-340L150-290L48-170L48 6L-48 6L-48-170Z', 0.85),
  person('chidi', 'stand', { ...AS_Y, shadow: false }),
];
/**
 * The cover uses this as it stands. On p02 it is spread in first and what follows wins: the near
 * hand is thrown open and the box grows from 1.05 to 1.2. Keys written before the spread would be
 * lost wherever both set them.
 */
const SHOWS_BOX: Acting = {
  face: 'surprised',
  gaze: [1, 0.6],
  far: { to: [62, 58], hand: 'rest', way: 90 },
  holdsFar: put(emptyChalkBox(), { at: [4, -20], k: 1.05 }),
};
/**
 * For the two children on the bench on p01, who come after it in the cast and so are painted in
 * front. The negative second number of the gaze looks upwards, to the board; the page adds a
 * backward tilt of 8 to match.
 */
const SEATED: Acting = { far: [20, 56, 'rest', 20], shadow: false, gaze: [1, -0.6] };

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  cover: {
    says: 'Teacher shows the empty chalk box; Ada and Obi stare at it.',
    place: 'hall', scenery: put(blackboard(), { at: [730, 200], k: 0.8 }),
    cast: [
      [190, 686, 1.4, person('teacher', 'stand', SHOWS_BOX)],
      [650, 690, 1.35, person('ada', 'coverMouth', { face: 'surprised', gaze: [1, -0.3] }), LEFT],
      [840, 690, 1.35, person('obi', 'stand', { face: 'surprised', gaze: [1, -0.3] }), LEFT],
    ],
  },
  p01: {
    says: 'Teacher writes A B C on the board; Ada and Obi watch from a bench.',
    place: 'hall', scenery: put(blackboard(chalkedAbc()), { at: [450, 210], k: 1.1 }),
    cast: [
      [780, 660, 1.3, person('teacher', 'stand', { gaze: [1, -0.4], far: { at: [112, -352], hand: 'fist' }, holdsFar: put(chalk(), { k: 1.2 }) }), LEFT],
      [200, 696, 1.2, bench(290)],
      [110, 700, 1.2, person('ada', 'sit', { ...SEATED, tilt: -8 })],
      [280, 700, 1.2, person('obi', 'sit', { ...SEATED, tilt: -8 })],
    ],
  },
  p02: {
    says: 'Teacher opens the chalk box, and it is empty.',
    place: 'hall', scenery: put(blackboard(), { at: [810, 230], k: 0.7 }),
    cast: [
      [260, 700, 1.5, person('teacher', 'stand', { ...SHOWS_BOX, near: [-50, -140, 'open'], holdsFar: put(emptyChalkBox(), { at: [4, -20], k: 1.2 }) })],
      [540, 180, 1.6, questionMark()],
    ],
  },
  p03: {
    says: 'Obi crawls on the floor and looks under a bench.',
    place: 'hall', scenery: put(blackboard(), { at: [640, 220], k: 0.8 }),
    cast: [
      [690, 660, 2.2, [groundShadow(0, 110), bench(230)]],
      [270, 696, 1.35, person('obi', 'kneel', { face: 'worried', lean: 100, tilt: -62, gaze: [1, 0.2], near: { at: [74, -12], hand: 'rest', way: 90 }, far: { at: [170, -12], hand: 'rest', way: 90 } })],
      [290, 420, 1.7, questionMark()],
    ],
  },
  p04: {
    says: 'Ada shrugs sadly at the blank board; Teacher has an idea.',
    place: 'hall', scenery: put(blackboard(), { at: [250, 190], k: 0.85 }),
    cast: [
      [270, 690, 1.45, person('ada', 'shrug', { face: 'sad', gaze: [1, -0.5] })],
      [740, 690, 1.35, person('teacher', 'stand', { face: 'glad', gaze: [1, -0.6], near: [-52, 36, 'fist'], far: [66, 130, 'open'] }), LEFT],
      [570, 130, 1.2, [mark(rays(7, 44, 62, 70, 290), 4, 'amber'), shape('metal', box(-13, 30, 26, 26, 6)), shape('yellow', 'M-14 36C-14 20-32 16-32-4C-32-46 32-46 32-4C32 16 14 20 14 36Z')]],
    ],
  },
  p07: {
    says: 'Ada lays the last stone of a round O.',
    place: 'yard', scenery: SCHOOL_YARD,
    cast: [
      [640, 470, 1.35, STONE_O],
      [250, 640, 1.7, person('ada', 'kneel', { face: 'glad', lean: 16, gaze: [1, 0.6], far: { at: [112, -100], hand: 'rest', way: 80 } })],
    ],
  },
  p08: {
    says: 'Obi lays one stick across the top of another: a T.',
    place: 'yard', scenery: SCHOOL_YARD,
    cast: [
      [620, 490, 1.35, STICK_T],
      [310, 590, 1.6, person('obi', 'stand', { face: 'glad', lean: 10, gaze: [1, 0.4], far: { at: [104, -174], hand: 'fist' } })],
    ],
  },
  p09: {
    says: 'Titi pulls the end of a rope that lies in an S.',
    place: 'yard', scenery: SCHOOL_YARD,
    cast: [
      [600, 470, 1.35, ROPE_S],
      [270, 684, 1.7, person('titi', 'kneel', { face: 'glad', lean: 24, tilt: -16, gaze: [1, 0.4], far: { at: [118, -64], hand: 'fist' } })],
    ],
  },
  p10: {
    says: 'Chidi stands alone and looks at his empty hands.',
    place: 'yard', scenery: SCHOOL_YARD,
    cast: [
      [460, 684, 1.85, person('chidi', 'shrug', { face: 'sad', tilt: 8, turn: 2, gaze: [0.4, 1], near: [-24, -90, 'open'], far: [24, 90, 'open'] })],
    ],
  },
  p11: {
    says: 'Chidi lifts both arms and is a Y; Teacher claps.',
    place: 'yard', scenery: SCHOOL_YARD,
    cast: [
      [350, 684, 1.75, CHIDI_AS_Y],
      [790, 690, 1.2, person('teacher', 'clap', { face: 'happy' }), LEFT],
    ],
  },
  p12: {
    says: 'The T of sticks, the O of stones, Chidi as the Y and the S of rope spell TOYS.',
    place: 'yard', scenery: SCHOOL_YARD,
    cast: [
      [300, 366, 0.78, person('teacher', 'point', { face: 'glad', gaze: [1, 1], far: [56, 50, 'point'] })],
      [116, 540, 0.92, STICK_T], [340, 540, 0.92, STONE_O],
      [600, 684, 0.88, CHIDI_AS_Y],
      [850, 540, 0.92, ROPE_S],
    ],
  },
};
