// Goat, Hen and the Dry River

import type { Point } from '../../../src/rules/media/point.ts';
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { hen } from '../../kit/animals/birds.ts';
import { frog } from '../../kit/animals/frog.ts';
import { goat } from '../../kit/animals/goat.ts';
import { chain, fluff, join, oval, ovals } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { lighter } from '../../kit/paint.ts';
import {
  cover,
  type Drawing,
  mark,
  motif,
  put,
  scatter,
  shape,
  tint,
  within,
} from '../../kit/pen.ts';
import { dirtRoad, ground, hills, sky } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { sun } from '../../kit/things/outdoors.ts';
import { reeds } from '../../kit/things/plants.ts';
import { blob, drop, questionMark, speed, splash, thought } from '../../kit/things/signs.ts';
import { boat } from '../../kit/things/vehicles.ts';
import { hole, shadeTree, stones } from './props/outdoors.ts';

/**
 * The four blades start at 0 0, so the places given to `scatter` are the points where a tuft meets
 * the ground.
 */
const DRY_TUFT = mark(
  'M0 0Q-6-20-24-22M0 0Q-2-30-12-38M0 0Q4-30 16-34M0 0Q10-16 28-14',
  3.4,
  'thatch',
);
/**
 * Each limb narrows from the first radius to the second, as the trunk does from 15 to 4. The
 * branches begin on or close to the middle line of the limb that bears them, so no gap opens at a
 * fork: at y -160 the trunk is at about x -24, just where the left branch starts.
 */
const BARE_TREE = shape(
  'wood',
  join(
    chain('0 0 4-110 -40-190 -44-230', 15, 4),
    chain('4-100 56-160 96-176', 9, 3),
    chain('50-154 52-214', 6, 3),
    chain('-24-160 -84-180', 6, 3),
  ),
);
/**
 * The base of the dry scenes, listed from back to front. The ground comes after the sun and hills
 * and hides whatever hangs below its edge, and the tufts come last to stand on it. The sun can be
 * moved without giving a size: the page with `[230, 100]` keeps 1.25. Callers put this first in
 * their own list, since anything listed before it would be painted over.
 */
const parched = (sunAt: Point = [850, 100], sunSize = 1.25): Drawing => [
  sky(lighter('gold', 0.35)),
  hills(lighter('straw', 0.2)),
  put(sun(), { at: sunAt, k: sunSize }),
  ground('#E2C060'),
  scatter(DRY_TUFT, '40 700 250 505 700 500 920 520 930 700'),
];
/**
 * Joins 5 rows of 9 cracks into one path; that works without separators because each piece begins
 * with `M`. The field is laid out in the scene's space, from about x -55 to 1015, and does not
 * move with the pond. It is meant to be larger than the pond at the sides and below, and to be cut
 * off by its outline.
 */
const CRACKS = mark(
  times(5, row =>
    times(9, i => {
      // Odd rows move by 55, half a step, like courses of brick. The remainders add 0 to 20 across
      // and 0 to 12 down, which breaks up the grid yet gives the same picture each time, as no
      // random number is used. For row 1, i 2: x = 220 + 55 + 10 = 285 and y = 490 + 46 + 8 = 544.
      const [x, y] = [
        i * 110 + (row % 2) * 55 + ((i * 7 + row * 3) % 5) * 5,
        490 + row * 46 + ((i * 3) % 4) * 4,
      ];
      // A shallow V with a bent stem below it. From (285, 544) it runs 230, 544 to 285, 558 to
      // 345, 544, and the stem goes down to 285, 594. Arms of 55 and 60 add up to a little more
      // than the step of 110, and the stem of 50 to more than the row step of 46, so neighbours
      // roughly meet and the lines read as a net.
      return `M${x - 55} ${y}L${x} ${y + 14}L${x + 60} ${y}M${x} ${y + 14}L${x + 8} ${y + 30}L${x} ${y + 50}`;
    }).join(''),
  ).join(''),
  3.4,
  'soil',
);
/**
 * `x` is the middle of the pond; the height is fixed. The paler bed is 14 lower than the mud, so a
 * dark rim shows at the top, from y 496 to 518. At the bottom it would reach 710, past the mud's
 * edge at 704, and needs `inside` to hold it back. The reeds move with `x`, but the cracks do not.
 */
const dryPond = (x: number): Drawing => [
  parched(),
  shape('mud', oval(x, 600, 330, 104), {
    inside: [motif('#CFA273', oval(x, 614, 316, 96)), CRACKS],
  }),
  put(reeds(), { at: [x + 250, 530], rot: 14 }),
];
/** The bed winds from the hills to the front, between its steep banks. */
const BED =
  'M560 466C440 500 700 520 420 566C300 584 300 660 250 730L970 730L970 600C800 560 760 520 680 500Q620 484 640 466Z';
/**
 * The same outline is used twice: in mud, then in pale sand moved by 12 and 18 inside it, so that
 * mud is left along the left and upper edges as a bank. The stones grow from 0.5 to 1.3 as their y
 * grows, which gives the bed its depth; a new stone should take the scale of its row.
 */
const DRY_RIVER = [
  parched(),
  shape('mud', BED, { inside: put(motif('#FBEBC8', BED), { at: [12, 18] }) }),
  // A stranded canoe tells the river bed from a road.
  put(within(boat()), { at: [750, 590], k: 0.5, rot: 9 }),
  stones('590 505 650 545', 0.5),
  stones('520 600 720 636 880 650', 0.9),
  stones('430 680 640 670 780 700', 1.3),
];
/**
 * A nearer view, with the bed running from side to side. The sand's upper edge is the mud's edge
 * moved down by 34 at each point, so the bank is equally deep throughout; change both curves
 * together. The stones keep to the sides and leave the middle free for the holes that are dug
 * there.
 */
const RIVER_BED = [
  parched(),
  shape('mud', 'M-10 506Q240 486 480 506Q720 526 970 500L970 600L-10 600Z'),
  shape('#F6DFB0', 'M-10 540Q240 520 480 540Q720 560 970 534L970 730L-10 730Z'),
  stones('40 570 900 570 936 590 70 700', 0.8),
];

/**
 * The frog is listed after the goat so that he sits on him, and `shadow: false` comes after
 * `acting`, so a caller cannot switch the shadow back on. `back` is the height of the goat's back:
 * -136 suits a standing goat, and the lying one passes -72, with `{}` to fill the place of
 * `acting`. The page with the sad frog repeats [-30, -136] and 0.85 by hand and must be changed
 * along with this.
 */
const withFrog = (goatDrawing: Drawing, acting: AnimalActing = {}, back = -136): Drawing => [
  goatDrawing,
  put(frog('sit', { ...acting, shadow: false }), { at: [-30, back], k: 0.85 }),
];
/** The kit's frog always smiles. */
const sadFrog = (gaze: Point): Drawing => [
  frog('sit', { gaze }),
  cover('green', 'M-4-68L54-68L53-58Q24-42-4-56Z'),
  mark('M8-54Q28-68 46-56M-4-100L12-107M48-100L32-107'),
];
/** Lies over the goat's face, whose mouth smiles too. */
const SAD_LOOK = put(
  [
    mark('M-2-21L20-28', 3),
    cover('cream', 'M22 18L46 22L56 24L54 31L38 33L23 26Z'),
    mark('M28 31Q38 21 55 27', 2.4),
  ],
  { at: [0, 32] },
);
/**
 * Much wider than high, so it seems to lie flat on the sand. It is listed before the hole and the
 * frog, which belong on top of it.
 */
const WET_PATCH = tint('mud', fluff(0, 0, 130, 34, 9, 0.08), 0.7);
/**
 * Throws three small lumps at each place, so four places give twelve. The scenes put the result at
 * (0, 0) with scale 1.4, so the places are not scene positions: `450 440` lands at (630, 616).
 * They are chosen to run from the hole towards the heap.
 */
const clods = (places: string) => scatter(motif('mud', ovals('0 0 12-6 -8 9', 3.4)), places);
/**
 * The base is at y 0, so the heap stands where it is put, and the last curve dips 7 below that to
 * round off the foot. At 0.7 it is 140 wide beside Hen's small hole, and at full size 200 beside
 * Goat's big one.
 */
const SAND_HEAP = shape('straw', 'M-100 0Q-40-90 0-88Q40-90 100 0Q0 14-100 0Z', { shade: 10 });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  cover: {
    says: 'Goat, with Frog on his back, and Hen stand in a dry river bed under a big sun.',
    place: 'warm-high', scenery: DRY_RIVER,
    cast: [
      [250, 684, 1.75, withFrog(goat())],
      [540, 700, 1.35, hen(), LEFT],
    ],
  },
  p01: {
    says: 'A big sun burns on dry grass; Goat pants and Hen droops.',
    place: 'warm-high', scenery: parched([560, 160], 2.2),
    cast: [
      [280, 676, 1.65, goat('stand', { neck: 118, tilt: 14, eyes: 'closed', mouth: 'lick', onHead: SAD_LOOK })],
      [770, 676, 1.6, hen('sit', { eyes: 'closed', mouth: 'open' }), { flip: true, rot: 12 }],
      [520, 400, 1.1, drop()],
    ],
  },
  p02: {
    says: 'Goat looks sadly into his empty bucket, which lies on its side.',
    place: 'warm-high', scenery: [parched(), put(BARE_TREE, { at: [680, 482], k: 0.9 })],
    cast: [
      [270, 676, 1.8, goat('stand', { neck: 108, tilt: 20, gaze: [1, 0.8], onHead: SAD_LOOK })],
      [720, 590, 1.9, [
        shape('bucket', 'M0-48L92-34Q104 0 92 34L0 48Z', { shade: 7 }),
        shape('bucket-rim', oval(0, 0, 32, 48), { inside: motif('zinc', oval(0, 0, 26, 42)) }),
        mark('M24-26Q0 0 24 26', 2),
        mark('M-30 8C-84 50-20 76 32 8', 4, 'iron'),
      ]],
    ],
  },
  p03: {
    says: 'Hen peers into her empty bowl.',
    place: 'warm-high', scenery: [parched(), put(BARE_TREE, { at: [680, 482], k: 0.9 })],
    cast: [
      [640, 680, 1, [
        shape('red', 'M-170-90Q-150-10-70 0L70 0Q150-10 170-90Z', { shade: 12 }),
        shape('white', oval(0, -90, 170, 52), { inside: mark('M-96-60Q0-110 96-60', 2.4) }),
      ]],
      [270, 660, 2.4, hen('stand', { gaze: [1, 1], shadow: false }), { rot: 16 }],
      [540, 300, 1.6, questionMark()],
    ],
  },
  p04: {
    says: 'Goat walks ahead and calls back to Hen, who hurries after him.',
    place: 'warm-high', scenery: [parched(), dirtRoad()],
    cast: [
      [660, 672, 1.75, goat('walk', { looksBack: true, mouth: 'open', gaze: [1, 0.6] })],
      [240, 664, 1.6, hen('run', { gaze: [1, -0.4] })],
      [430, 200, 1.1, thought(put(drop(), { at: [0, 14], k: 5 })), LEFT],
    ],
  },
  p05: {
    says: 'Goat and Hen stare at a pond of cracked mud.',
    place: 'warm-high', scenery: dryPond(640),
    cast: [
      [190, 590, 1.45, goat('startled', { tilt: 16, neck: 140, gaze: [1, 0.8], onHead: SAD_LOOK })],
      [200, 708, 1.2, hen('stand', { eyes: 'wide', mouth: 'open', gaze: [1, 0.6] })],
    ],
  },
  p06: {
    says: 'Frog sits on the cracked mud and pleads; Goat lowers his head to him.',
    place: 'warm-high', scenery: dryPond(640),
    cast: [
      [220, 660, 1.65, goat('stand', { neck: 116, tilt: 12, gaze: [1, 0.6] })],
      [700, 664, 2, sadFrog([1, -0.8]), LEFT],
    ],
  },
  p07: {
    says: 'Frog rides on Goat’s back; Hen follows.',
    place: 'warm-high', scenery: [parched([230, 100]), dirtRoad()],
    cast: [
      [590, 676, 1.85, withFrog(goat('walk'), { mouth: 'open' })],
      [200, 670, 1.5, hen('run')],
    ],
  },
  p08: {
    says: 'The three look at a river bed of sand and stones.',
    place: 'warm-high', scenery: DRY_RIVER,
    cast: [
      [190, 570, 1.4, [goat('stand', { tilt: 14, gaze: [1, 0.8], onHead: SAD_LOOK }), put(sadFrog([1, 0.5]), { at: [-30, -136], k: 0.85 })]],
      [160, 704, 1.2, hen('stand', { eyes: 'wide', mouth: 'open', gaze: [1, 0.6] })],
    ],
  },
  p09: {
    says: 'Goat lies tired under a big tree, with Frog on his back.',
    place: 'warm-high', scenery: [RIVER_BED, put(shadeTree(), { at: [250, 590], k: 1.05 })],
    cast: [
      [430, 672, 1.8, withFrog(goat('lie', { eyes: 'closed', neck: 124 }), {}, -72)],
      [850, 676, 1.2, hen(), LEFT],
    ],
  },
  p10: {
    says: 'Frog is delighted with a dark, wet patch of sand; Goat lifts his head.',
    place: 'warm-high', scenery: [RIVER_BED, put(shadeTree(), { at: [90, 560] })],
    cast: [
      [220, 650, 1.5, goat('lie', { eyes: 'wide', gaze: [1, 0.5] })],
      [680, 660, 1.6, WET_PATCH],
      [720, 660, 2, frog('sit', { mouth: 'open', gaze: [1, 0], shadow: false }), LEFT],
      [560, 640, 1.4, drop(), { rot: 150 }], [590, 596, 1.2, drop(), { rot: 160 }], [850, 630, 1.4, drop(), { rot: -150 }],
    ],
  },
  p11: {
    says: 'Hen scratches a small hole with her feet; Frog watches.',
    place: 'warm-high', scenery: RIVER_BED,
    cast: [
      [480, 660, 1.6, WET_PATCH], [520, 660, 0.75, hole()],
      [400, 634, 2.2, hen('run', { gaze: [1, 1], shadow: false }), { rot: 18 }],
      [170, 660, 0.7, SAND_HEAP], [0, 0, 1.4, clods('220 440 190 424 160 416')], [330, 650, 1, speed()],
      [810, 670, 1.5, frog('sit', { gaze: [1, 0.6] }), LEFT],
    ],
  },
  p12: {
    says: 'Goat digs a big hole with his front legs; sand flies on to a heap.',
    place: 'warm-high', scenery: RIVER_BED,
    cast: [
      [850, 630, 1, SAND_HEAP],
      [590, 650, 1.8, hole()],
      [400, 622, 1.7, goat('startled', { neck: 134, tilt: 6, gaze: [1, 1], shadow: false }), { rot: 15 }],
      [0, 0, 1.4, clods('450 440 476 424 504 410 530 402')],
      [110, 690, 1.1, frog()],
    ],
  },
  p13: {
    says: 'The three lean over the hole and see water in it.',
    place: 'warm-high', scenery: RIVER_BED,
    cast: [
      [200, 630, 1.5, goat('stand', { neck: 112, tilt: 24, eyes: 'wide', gaze: [0.8, 1] })],
      [600, 580, 1.25, frog('sit', { eyes: 'wide', gaze: [0.3, 1] }), LEFT],
      [530, 646, 1.8, hole(true)],
      [840, 650, 1.5, hen('stand', { eyes: 'wide', gaze: [1, 1] }), { flip: true, rot: 16 }],
    ],
  },
  p14: {
    says: 'Goat drinks from the hole; Hen has drunk and lifts her beak.',
    place: 'warm-high', scenery: RIVER_BED,
    cast: [
      [530, 650, 1.8, hole(true)],
      [210, 636, 1.7, goat('stand', { neck: 62, tilt: 30, eyes: 'happy', mouth: 'lick' })],
      [500, 660, 1, mark('M-70 0Q0 30 70 0', 3, 'white')],
      [810, 664, 1.6, hen('stand', { eyes: 'happy', mouth: 'open' }), { flip: true, rot: -14 }],
    ],
  },
  p15: {
    says: 'Frog splashes into the hole; Goat jerks back with a dripping beard.',
    place: 'warm-high', scenery: RIVER_BED,
    cast: [
      [220, 660, 1.7, goat('startled', { eyes: 'wide', gaze: [1, 0.5] })],
      [640, 650, 1.8, hole(true)],
      [640, 664, 2.8, splash()],
      [650, 470, 1.6, frog('leap', { mouth: 'open', eyes: 'happy' }), { flip: true, rot: 20 }],
      [424, 430, 1.1, blob('water')], [424, 486, 1.5, drop()], [410, 530, 1.3, drop()], [436, 560, 1.2, drop()],
    ],
  },
  p16: {
    says: 'Rain falls on green grass, and the three dance beside the full hole.',
    place: 'rain',
    cast: [
      [520, 660, 1.6, hole(true)],
      [300, 590, 1.4, goat('run', { eyes: 'happy', mouth: 'open', shadow: false }), { rot: -22 }],
      [590, 470, 1.3, frog('leap', { eyes: 'happy', mouth: 'open' }), { flip: true, rot: -24 }],
      [820, 640, 1.4, hen('flap', { eyes: 'happy' }), LEFT],
    ],
  },
};
