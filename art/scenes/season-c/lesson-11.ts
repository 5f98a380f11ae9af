/*
 * Builds a table of picture scenes, each with a caption, a place and a cast of drawings. A cast
 * entry gives x, y, scale and drawing, then an optional turn or flip, and entries are painted in
 * list order, so a later one covers an earlier one. The props are built first, around their own
 * origins, which is why an entry's scale also multiplies the offsets inside its drawing. They are
 * shared constants: a change to the cart also shows where it is stuck in mud. Captions are plain
 * text and must be kept in step with the cast by hand.
 */
import { hen } from '../../kit/animals/birds.ts';
import { cow } from '../../kit/animals/cow.ts';
import type { FourLegActing, FourLegPose } from '../../kit/animals/four-legs.ts';
import { goat } from '../../kit/animals/goat.ts';
import { bone, box, oval, ovals, rays } from '../../kit/form.ts';
import {
  type Actor,
  arrange,
  mark,
  mirrored,
  partsOf,
  put,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { corn, yam } from '../../kit/things/food.ts';
import { mat } from '../../kit/things/furniture.ts';
import { drum } from '../../kit/things/instruments.ts';
import { fire, plate, pot } from '../../kit/things/kitchen.ts';
import { mound, wallow } from '../../kit/things/outdoors.ts';
import { cornShoot, grainsAt, pileOfYams, sowing } from '../../kit/things/planting.ts';
import { cornPlant, tree } from '../../kit/things/plants.ts';
import { bang, noise, smell, snores, speed, splash } from '../../kit/things/signs.ts';

/**
 * The white pages come first and the cover is laid over them about 5 to the left, so a strip of
 * white some 6 wide stays visible along the right edge (48 against 42). The yam is last because it
 * has to lie on the cover. The outline is roughly centred on the origin, so whoever holds the book
 * places it by its middle.
 */
const YAM_BOOK = [
  shape('white', 'M-42-52L48-56L48 50L-42 54Z'),
  shape('glass', 'M-46-52L42-48L42 56L-46 54Z', { inside: mark('M-26-34L22-32', 4) }),
  put(yam(), { at: [2, 12], k: 0.42, rot: -30 }),
];
/**
 * Only the right-hand page is written out, from x 1 to x 56; `mirrored` supplies the left one,
 * which leaves a gap of 2 at the spine. The drum at x 29 and the three lines of writing at x -46
 * to -12 stay outside `mirrored`, otherwise both would turn up on both pages. The cover reaches
 * 62, so 6 of it shows beyond each page.
 */
const DRUM_PAGE = [
  shape('glass', 'M-62-36L62-36L62 44L0 48L-62 44Z'),
  mirrored(shape('white', 'M1-34Q26-48 56-42L56 36Q26 30 1 42Z')),
  put(drum(), { at: [29, 27], k: 0.38 }),
  mark('M-46-24Q-28-26-12-20M-46-8Q-28-10-12-4M-46 8Q-28 6-12 12', 2.2),
];
/**
 * Gives three actors to be spread into a cast, with the mat first so that the children sit on top
 * of it. They are turned left towards Titi, and a gaze is given in the figure's own direction, so
 * x 1 still means straight ahead and y -0.4 means slightly up. `acting` is spread last: a caller
 * that passes its own `gaze` replaces this one for both children.
 */
const listeners = (acting: Acting): Actor[] => [
  [720, 706, 1, mat(450, 'mat', 'red')],
  [630, 680, 1.45, person('ada', 'floor', { gaze: [1, -0.4], ...acting }), LEFT],
  [840, 680, 1.45, person('chidi', 'floor', { gaze: [1, -0.4], ...acting }), LEFT],
];
/**
 * The book and the two hands are placed by separate numbers, so moving or resizing the book means
 * moving both hands as well. The `to` points have positive y, while the pushing hands in the cart
 * scenes use `at` with y around -130; the two keys do not share an origin, and numbers cannot be
 * copied from one to the other. A `near` or `far` in `acting` would replace that whole hand, not
 * just one of its settings.
 */
const titiHolding = (acting: Acting) =>
  person('titi', 'stand', {
    hugs: put(YAM_BOOK, { at: [92, 40], k: 0.95 }),
    near: { to: [26, 86], hand: 'rest', way: 96 },
    far: { to: [76, 96], hand: 'rest', way: 96 },
    ...acting,
  });

/**
 * The scales multiply: at 1.7 in the field, this cob is 1.7 × 2.6 = 4.42 times the kit's corn, and
 * 3.25 times when it falls at 1.25.
 */
const GIANT_COB = put(corn(), { k: 2.6 });
/**
 * The three dark spots are listed after the cob so that they lie on it, and they share its array
 * so that they turn with it when the fire scene lays it on its side at 90 degrees.
 */
const ROAST_COB = [corn('thatch'), solid(ovals('-6-40 6-56 -4-72', 5, 3), 'soil')];

/** 280 long, without its shaft. */
const CART = [
  put(pileOfYams(), { at: [0, -168], k: 0.78 }),
  shape('wood-light', box(-140, -180, 280, 84, 2), {
    shade: 8,
    inside: mark('M-140-152L140-152M-140-124L140-124', 2),
  }),
  put(
    [
      shape('wood-dark', oval(0, 0, 68)),
      shape('cream', oval(0, 0, 54)),
      mark(rays(8, 0, 54), 6, 'wood-dark'),
      shape('wood', oval(0, 0, 13)),
    ],
    { at: [0, -68] },
  ),
];
/**
 * The front of the wallow is kept apart from its back because it must be painted after the cart,
 * to hide the foot of the wheel. Its scale of 0.7 has to match the one used for the back, or the
 * two halves no longer meet.
 */
const MUD = put(wallow().front, { k: 0.7, at: [0, -2] });
/**
 * The order makes the cart look sunk: back of the wallow, cart, front of the wallow. The wheel has
 * radius 68 and its centre at y -68, so it normally touches the ground at y 0; the shift of 14
 * pushes it about that far below, where the mud covers it. The tilt of 7 degrees adds to the look
 * of being stuck.
 */
const STUCK_CART = [put(wallow().back, { k: 0.7 }), put(CART, { at: [0, 14], rot: -7 }), MUD];
/** The shaft reaches 200 behind him. */
const ox = (pose: FourLegPose, acting: FourLegActing) => [
  // The first of a cow's pieces is her udder.
  partsOf(cow(pose, acting)).slice(1),
  shape('wood-dark', bone([-200, -116], [40, -140], 7)),
  shape('royal-red', bone([40, -196], [44, -104], 8)),
];
/** On the ox's head: the cob hangs before his nose. */
const HEN_WITH_BAIT = [
  mark('M140-70L140-20', 2.4),
  put(corn(), { at: [140, -14], rot: 180 }),
  put(hen('sit', { shadow: false, inMouth: shape('wood', bone([-24, 4], [96, 0], 4.5)) }), {
    k: 0.82,
    at: [0, 0],
  }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc11-storyteller': {
    says: 'Shy Titi holds a little book with a yam on its cover.',
    place: 'hall',
    cast: [[400, 704, 1.9, titiHolding({ face: 'worried', tilt: 8, gaze: [0.6, 0.6] })]],
  },
  'ph-sc11-listen': {
    says: 'Two children sit on a mat before Titi, each with a finger on the lips.',
    place: 'hall',
    cast: [[180, 690, 1.7, titiHolding({ gaze: [1, 0.4] })], ...listeners({ arms: 'hush' })],
  },
  'ph-sc11-share': {
    says: 'Titi shows a page with a drum and speaks loudly; the children lean forward.',
    place: 'hall',
    cast: [
      [150, 690, 1.7, person('titi', 'hips', { face: 'calling', gaze: [1, 0.2], far: gripAt(90, -196), holdsFar: put(DRUM_PAGE, { at: [40, -46], k: 1.05 }) })],
      [250, 160, 1.1, noise(), { rot: -30 }],
      ...listeners({ face: 'glad', lean: 10, tilt: -14 }),
    ],
  },
  'ph-sc11-clap': {
    says: 'Titi holds her book high, and the two children clap.',
    place: 'hall',
    cast: [
      [210, 690, 1.65, person('titi', 'cheer', { face: 'happy', far: [112, 150, 'fist'], holdsFar: put(YAM_BOOK, { at: [24, -42], k: 0.85, rot: 10 }) })],
      ...listeners({ face: 'happy', arms: 'clap' }),
    ],
  },

  'sc-f1-l11-p1': {
    says: 'Obi stands between cobs of corn as big as himself.',
    place: 'farm',
    cast: [
      [200, 650, 1.7, GIANT_COB, { rot: -8 }], [770, 650, 1.7, GIANT_COB, { rot: 8 }],
      [480, 690, 1.55, person('obi', 'cheer', { face: 'glad' })],
    ],
  },
  'sc-f1-l11-p3': {
    says: 'Obi drops a seed into a hole in the mud.',
    place: 'farm',
    cast: [[280, 660, 2.1, sowing('obi', grainsAt('18 44', 1.5))]],
  },
  'sc-f1-l11-p4': {
    says: 'In the rain a green shoot of corn pops up before Obi.',
    place: 'rain',
    cast: [
      [640, 630, 2.2, cornShoot()], [640, 670, 1.2, mound()],
      [270, 690, 1.75, person('obi', 'clap', { face: 'glad', gaze: [1, 0.6] })],
    ],
  },
  'sc-f1-l11-p5': {
    says: 'The corn is as tall as the tree beside it, and Obi looks up.',
    place: 'day',
    cast: [
      [800, 620, 1.6, tree(false)],
      [430, 680, 2.45, [cornPlant(), put(corn(), { at: [4, -88], rot: 28 })]],
      [140, 696, 1.15, person('obi', 'recoil', { face: 'surprised', tilt: -14, gaze: [1, -1] })],
    ],
  },
  'sc-f1-l11-p6': {
    says: 'Obi and Goat tug at the huge cob, and it comes down with a bump.',
    place: 'farm',
    cast: [
      [900, 660, 2.4, cornPlant()], [730, 640, 1.9, bang()],
      [790, 590, 1.25, GIANT_COB, { rot: -62 }],
      [124, 690, 1.1, goat('startled', { neck: 116, inMouth: shape('yellow', 'M-10-6L76-34L86 6Z') })],
      [400, 690, 1.45, person('obi', 'pull', { face: 'puffing', gaze: [1, 0.4], near: gripAt(64, -140), far: gripAt(84, -168) })],
    ],
  },
  'sc-f1-l11-p7': {
    says: 'Obi groans and holds his belly among hot corn, roast corn and a pot of corn.',
    place: 'yard', closeUp: [470, 400, 1.35],
    cast: [
      [140, 680, 1.5, [plate(), put(corn(), { at: [-50, -22], rot: 84 }), put(corn(), { at: [54, -50], rot: -80 }), put(smell(), { at: [0, -84] })]],
      [830, 590, 1.15, within(pot('yellow'), arrange([[-30, -100, 1, corn(), { rot: -16 }], [30, -100, 1, corn(), { rot: 16 }]]))],
      [640, 690, 1.3, [fire(), put(ROAST_COB, { at: [-50, -100], rot: 90, k: 1.1 })]],
      [410, 680, 1.85, person('obi', 'floor', { face: 'disgusted', tilt: -8, near: { to: [-12, 64], hand: 'rest', way: 90 }, far: [60, 130, 'open'] })],
    ],
  },

  'sc-f2-l11-p1': {
    says: 'Hen stands before a cart of yams.',
    place: 'farm',
    cast: [[280, 670, 1.6, [shape('wood-dark', bone([100, -110], [200, -100], 7)), CART]], [770, 704, 1.8, hen('stand'), LEFT]],
  },
  'sc-f2-l11-p3': {
    says: 'Ada pushes and Ugo pulls a big cart of yams.',
    place: 'farm',
    cast: [
      [460, 680, 1.35, [shape('wood-dark', bone([100, -120], [214, -130], 7)), CART]],
      [130, 684, 1.4, person('ada', 'walk', { face: 'glad', lean: 14, near: { at: [76, -130], hand: 'rest' }, far: { at: [92, -156], hand: 'rest' } })],
      [810, 684, 1.35, person('ugo', 'walk', { face: 'glad', near: gripAt(-52, -132) })],
    ],
  },
  'sc-f2-l11-p4': {
    says: 'The cart is stuck deep in the mud, however hard Ada pushes.',
    place: 'farm',
    cast: [
      [600, 670, 1.65, STUCK_CART],
      [160, 684, 1.6, person('ada', 'walk', { face: 'puffing', lean: 24, tilt: -14, near: { at: [84, -120], hand: 'rest' }, far: { at: [100, -144], hand: 'rest' } })],
    ],
  },
  'sc-f2-l11-p5': {
    says: 'Ugo tugs at the ox, who sleeps on his feet before the stuck cart.',
    place: 'farm',
    cast: [
      [150, 680, 0.95, STUCK_CART],
      [0, 0, 1, mark('M610 500L740 486', 5, 'wood-dark')],
      [450, 680, 1.15, ox('stand', { eyes: 'closed' })], [620, 300, 1.2, snores()],
      [810, 690, 1.3, person('ugo', 'pull', { face: 'cross', gaze: [1, 0] }), LEFT],
    ],
  },
  'sc-f2-l11-p6': {
    says: 'Hen sits on the ox’s head and hangs corn from a stick before his nose.',
    place: 'farm', closeUp: [680, 340, 1.7],
    cast: [
      [150, 680, 1, STUCK_CART],
      [480, 690, 1.35, ox('stand', { eyes: 'closed', onHead: HEN_WITH_BAIT })],
    ],
  },
  'sc-f2-l11-p7': {
    says: 'The ox runs after the corn, and the cart shoots out of the mud.',
    place: 'farm',
    cast: [
      [90, 700, 0.55, within(wallow())], [70, 680, 1, splash('mud')],
      [210, 620, 1, CART, { rot: -6 }],
      [530, 660, 1.2, ox('run', { eyes: 'wide', gaze: [1, 0], mouth: 'lick', onHead: HEN_WITH_BAIT })],
      [70, 420, 1, speed()],
    ],
  },
};
