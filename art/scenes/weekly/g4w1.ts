/*
 * Builds four pictures of a snail and a jug, keyed by scene id. A cast row gives x, y, scale and a
 * drawing, sometimes with a turn or flip, and rows are painted in order, so later ones cover
 * earlier ones. The jug's foot lies at y 0 and heights are negative, so glassJug draws the water's
 * edge at minus level and paints handle, outer leaf, body and rim from back to front.
 */
import { ugoTheEagle } from '../../kit/animals/friends.ts';
import { snail } from '../../kit/animals/small-animals.ts';
import { box } from '../../kit/form.ts';
import { type Drawing, mark, motif, put, scatter, shape, tint } from '../../kit/pen.ts';
import type { Scenes } from '../../kit/scene.ts';
import { bush } from '../../kit/things/plants.ts';
import { drop } from '../../kit/things/signs.ts';

/**
 * The foot sags to about y 1 and the belly is 224 wide at y -90. The water is drawn 260 wide and
 * down to y 20, larger than this outline, so that no gap shows at the walls.
 */
const BODY = 'M-84-230L-84-214Q-112-150-112-90L-100-10Q0 12 100-10L112-90Q112-150 84-214L84-230Z';

const SPARK = shape('white', 'M0-16L4-4L16 0L4 4L0 16L-4 4L-16 0L-4-4Z', { width: 2 });

/**
 * Measured down from the water's edge. At level 160 the rows run from y -156 to -34 and fit in the
 * jug, but at level 34 the second row would already fall at y 4, below the foot.
 */
const RIPPLES = mark(
  'M-130 0Q-113 10-96 0Q-79 10-62 0M54 0Q71 10 88 0Q105 10 122 0M-80 34Q-66 42-52 34M30 62Q44 70 58 62M-66 92Q-52 100-38 92M20 122Q34 130 48 122',
  3,
  'blue',
);

/** A jug of glass, 230 high, with water up to `level`. */
const glassJug = (level: number, inside: Drawing, above?: Drawing, isDeep = false): Drawing => [
  mark('M100-180C180-200 180-50 106-70', 13, 'metal'),
  above,
  shape('#E8F6FB', BODY, {
    inside: [
      level > 0 && motif('water', `M-130 ${-level}Q0 ${12 - level} 130 ${-level}L130 20L-130 20Z`),
      isDeep && put(RIPPLES, { at: [0, 4 - level] }),
      inside,
      tint('white', box(70, -170, 10, 110, 5), 0.7),
    ],
  }),
  shape('metal', 'M-98-236Q0-216 98-236L112-246L100-222Q0-204-92-222Z'),
];

const LONG_LEAF = shape('green', 'M0 0C-34-70-30-200 10-290C40-200 36-70 0 0Z', {
  inside: mark('M2-4Q-6-150 10-270', 2.6, 'leaf'),
});

/**
 * Given to glassJug twice: the copy behind the body shows above the rim, and the copy inside shows
 * through the glass. Both must be the same drawing or the leaf breaks at the rim. Leaning 38 from
 * upright is 52 from level, which is the turn of the snail on it in p3.
 */
const LEAF_IN_JUG = put(LONG_LEAF, { at: [30, -50], rot: -38, k: 1.3 });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g4w1-p1': {
    says: 'A snail sits in a glass jug, and rain drips into it.',
    place: 'rain',
    cast: [
      [480, 690, 2, glassJug(34, put(snail({ shadow: false }), { at: [0, -10], k: 0.95 }))],
      [0, 0, 1, scatter(put(drop(), { k: 1.6 }), '440 60 520 110 470 170 540 30')],
    ],
  },
  'g4w1-p2': {
    says: 'The jug is nearly full of water, and the frightened snail floats at the top.',
    place: 'rain',
    cast: [
      [480, 690, 2, glassJug(160, put(snail({ eyes: 'wide', gaze: [0, -1], mouth: 'open', shadow: false }), { at: [-4, -118], k: 0.85 }), [], true)],
      [0, 0, 1, scatter(put(drop(), { k: 1.6 }), '440 60 520 110 470 170 540 30')],
    ],
  },
  'g4w1-p3': {
    says: 'Ugo the eagle puts a long leaf into the jug, and the snail climbs up on it.',
    place: 'rain',
    cast: [
      [330, 400, 1.45, ugoTheEagle({ pose: 'fly', near: 96, far: 64, gaze: [1, 0.8] })],
      [690, 690, 1.5, glassJug(120, LEAF_IN_JUG, LEAF_IN_JUG)],
      [560, 296, 0.95, snail({ eyes: 'happy', shadow: false }), { flip: true, rot: -52 }],
    ],
  },
  'g4w1-p4': {
    says: 'The snail crawls home and leaves a shiny trail that begins at the jug.',
    place: 'day',
    cast: [
      [130, 560, 0.85, glassJug(120, [])],
      [0, 0, 1, [mark('M190 560C360 580 210 640 320 668C400 690 480 686 590 688', 11, 'white'), scatter(SPARK, '250 540 330 590 240 634 350 640 430 656 520 650')]],
      [640, 692, 1.5, snail({ eyes: 'happy' })],
      [880, 640, 1.3, bush(90)],
    ],
  },
};
