/*
 * Draws four pictures of a family sharing out the housework, from a yard full of chores to a meal
 * together. People, animals and tools come from the kit; the washing, the shaken mat, the dust and
 * the yam slice are made here. Some entries must agree though nothing ties them together: in the
 * third picture Dad's fists come out near (410, 358) and (599, 299), and the mat is placed at
 * (506, 338) with a turn of -10 so that its top corners meet them. Move or scale Dad, and the mat
 * and dust must follow.
 */
import { hen } from '../../kit/animals/birds.ts';
import { cat } from '../../kit/animals/cat.ts';
import { fish } from '../../kit/animals/small-animals.ts';
import { fluff, oval } from '../../kit/form.ts';
import { type Drawing, mark, motif, put, shape, within } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { basket, bucket } from '../../kit/things/containers.ts';
import { table } from '../../kit/things/furniture.ts';
import { bowl, plate, pot } from '../../kit/things/kitchen.ts';
import { dishOfYam, grainsAt } from '../../kit/things/planting.ts';
import { drop, flutter, questionMark } from '../../kit/things/signs.ts';
import { broom, tap } from '../../kit/things/tools.ts';

/**
 * Three soft lumps of cloth in the basket's own units. The yellow one is the highest and comes
 * last, so it lies over the gap between the pink and the teal and makes one heap of them.
 */
const WASHING = within(basket(), [
  shape('pink', fluff(-26, -86, 40, 26, 9, 0.2)),
  shape('teal', fluff(26, -92, 38, 28, 9, 0.2)),
  shape('yellow', fluff(2, -110, 32, 20, 8, 0.2)),
]);

/** Hangs from two hands 150 apart; (0, 0) is between them. */
const SHAKEN_MAT: Drawing = shape(
  'red',
  'M-76-8Q0 6 76-8Q70 50 84 96Q50 84 24 104Q-10 86-36 104Q-60 86-90 96Q-70 50-76-8Z',
  {
    inside: [
      motif('gold', 'M-90 14Q0 26 90 14L90 26Q0 38-90 26Z'),
      motif('gold', 'M-90 66Q0 78 90 66L90 78Q0 90-90 78Z'),
    ],
  },
);
/**
 * Eight flecks, made as strokes that go only 3 across and 2 down. They are shorter than their
 * width of 6, so they look like grains and not lines. At scale 1.7 and y = 546 they spread down to
 * about 682, starting below the mat's hem, which hangs to roughly 500.
 */
const DUST = mark(
  'M0 0L3 2M26 22L29 24M-20 30L-17 32M44 4L47 6M8 50L11 52M-40 8L-37 10M36 52L39 54M-6 78L-3 80',
  6,
  'wood',
);
/**
 * Both ovals end at x = 28 on the right, but the skin starts at -8 and the flesh at 0. The skin
 * therefore shows as a rim, 8 thick on the left, 4 at top and bottom, and nothing on the right.
 * The hand's point, (0, 0), falls near the skin side.
 */
const YAM_SLICE = [shape('yam-skin', oval(10, 0, 18, 24)), shape('cream', oval(14, 0, 14, 20))];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g2w4-p1': {
    says: 'Dad throws up his hands between a heap of washing, dirty pots, a broom and a hungry hen.',
    place: 'yard',
    cast: [
      [150, 640, 1.5, WASHING],
      [440, 690, 1.35, person('papa', 'shrug', { face: 'worried', gaze: [-1, 0.6], turn: 0 })],
      [600, 200, 1.5, questionMark()],
      [660, 640, 1.1, within(pot(null))], [650, 530, 1, bowl(undefined, 'red')],
      [860, 430, 1.25, broom()],
      [770, 700, 1, hen('stand', { mouth: 'open' }), LEFT],
    ],
  },
  'g2w4-p2': {
    says: 'Ada fills a bucket at the tap, and Obi throws corn to the hen.',
    place: 'yard',
    cast: [
      [90, 640, 1.35, tap()], [174, 476, 1.3, drop()], [174, 516, 1.3, drop()],
      [174, 690, 1.25, bucket()],
      [330, 680, 1.4, person('ada', 'bend', { face: 'glad', gaze: [1, 0.6], far: { at: [104, -104], hand: 'fist' } }), LEFT],
      [590, 690, 1.45, person('obi', 'show', { face: 'glad', gaze: [1, 0.6], far: [70, 60, 'open'], near: { to: [0, 60], hand: 'rest', way: 80 } })],
      [0, 0, 1, grainsAt('690 560 720 600 742 640 770 690 800 700 716 694', 1.5)],
      [870, 690, 1.15, hen('stand', { gaze: [1, 1] }), LEFT],
    ],
  },
  'g2w4-p3': {
    says: 'Dad shakes sand out of the mat, while the cat just sits there.',
    place: 'yard',
    cast: [
      [280, 690, 1.35, person('papa', 'reach', { face: 'puffing', near: { at: [96, -246], hand: 'fist' }, far: { at: [236, -290], hand: 'fist' } })],
      [506, 338, 1.55, SHAKEN_MAT, { rot: -10 }], [680, 400, 1.7, flutter()],
      [480, 546, 1.7, DUST],
      [790, 690, 1.9, cat('sit', { eyes: 'closed' }), LEFT],
    ],
  },
  'g2w4-p4': {
    says: 'Dad, Ada and Obi eat yam at the table, and the cat gets a fish.',
    place: 'yard',
    cast: [
      [170, 640, 1.35, person('ada', 'eat', { face: 'happy', near: [-10, 30, 'rest'], holdsFar: YAM_SLICE })],
      [450, 600, 1.02, person('papa', 'stand', { face: 'happy', gaze: [0, 0] })],
      [720, 640, 1.35, person('obi', 'eat', { face: 'happy', holdsFar: YAM_SLICE }), LEFT],
      [450, 712, 1.45, table(520)],
      [450, 524, 1.5, dishOfYam()],
      [860, 704, 1.2, cat('sit', { mouth: 'lick' }), LEFT],
      [740, 690, 1.1, [plate(), put(fish(), { at: [0, -22], k: 0.8 })]],
    ],
  },
};
