/*
 * Builds the scenes of a lesson: a girl telling her story to a class, then a race between a goat
 * and a snail, then a goat that steals a yam at a market. Actings shared by several children and
 * props that return from picture to picture are made once above the table, while `caller` and
 * `goatInDrum` build variants on each call. Scene sizes multiply the sizes already inside these
 * pieces. A gaze is given in the actor's own direction, so x 1 looks ahead even for someone turned
 * `LEFT`, and -1 looks back, as the fleeing goat does at its chasers.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import type { FourLegActing } from '../../kit/animals/four-legs.ts';
import { goat } from '../../kit/animals/goat.ts';
import { snail } from '../../kit/animals/small-animals.ts';
import { bone, rays } from '../../kit/form.ts';
import { mark, put, shape, within } from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { closedBook, openBook } from '../../kit/things/books.ts';
import { tornDrum } from '../../kit/things/drums.ts';
import { corn, yam } from '../../kit/things/food.ts';
import { bed, mat, stool, table } from '../../kit/things/furniture.ts';
import { spoon } from '../../kit/things/kitchen.ts';
import { counter, fruitHeaps } from '../../kit/things/market.ts';
import { sun } from '../../kit/things/outdoors.ts';
import { bang, noise, notes, snores, speed } from '../../kit/things/signs.ts';

/**
 * Three children share this, all of them turned `LEFT`, so the gaze with x 1 follows the way they
 * face. `arms` names a ready pose and `near` places one hand itself, so the two have to be
 * adjusted together if the finger is to stay on the lips.
 */
const LISTENING: Acting = {
  arms: 'hush',
  near: [-30, -26, 'rest', 8],
  face: 'smile',
  gaze: [1, -0.2],
  turn: 3,
};
/** Hands that meet before the body, with a burst where they strike. */
const CLAPPING: Acting = {
  face: 'happy',
  near: { to: [48, 34], hand: 'open', way: 150 },
  far: { to: [78, 32], hand: 'open', way: 186, thumbDown: true },
  hugs: put(mark(rays(3, 34, 52, 80, 160), 3), { at: [76, 8] }),
};

/**
 * The cob carries its own size of 1.5, and the scene's size comes on top: 1.4 in the first picture
 * gives 2.1, and 1.3 at the flag gives 1.95.
 */
const COB = put(corn(), { k: 1.5 });
/**
 * The pole rises 250 from its foot at the origin, and the flag is a triangle pointing right from
 * just beside it. At [830, 640] and size 1.2 the top is at y 640 - 300 = 340 and the tip at x 830
 * + 108 = 938, so there is little room left to move it further right.
 */
const FINISH = [
  shape('wood-dark', bone([0, 0], [0, -250], 4)),
  shape('red', 'M4-250L90-222L4-194Z'),
];
/**
 * Only the back layer of the bed is used, with the goat drawn over it, so no part of the bed comes
 * in front of the animal. Passing the whole bed to `within`, as `goatInDrum` does with its drum,
 * would bring in the bed's other layers too.
 */
const GOAT_IN_BED = [
  bed().back,
  put(goat('lie', { eyes: 'closed', shadow: false }), { at: [-10, -84], flip: true }),
];
/**
 * Three dashes at ground level, running from 80 to 200 behind the origin. Grouped with the snail,
 * they take its size: at x 770 and size 1.9 they stretch from 618 back to 390. They lie to the
 * left, so they trail behind a snail that faces right, and turning the whole group keeps them
 * behind.
 */
const TRAIL = mark('M-80 0L-110 0M-130 0L-160 0M-180 0L-200 0', 3);

/**
 * Measured from the goat's mouth, so the yam stays there while it runs. With the goat at size 1.15
 * it comes out at 0.92, about half of what it measures on the table.
 */
const YAM_IN_MOUTH = put(yam(), { at: [36, 50], k: 0.8, rot: 56 });
/**
 * The order of the three layers matters: the counter comes after the half figure and hides where
 * it ends, and the fruit comes last, to stand on top. All heights count from the ground, so at y
 * 690 and size 1.25 the fruit sits at 690 - 202.5 = 487.5.
 */
const caller = (who: 'trader' | 'man', goods: Colour) => [
  put(waistUp(who, 'call', { face: 'calling', near: [-10, 10, 'rest'], far: [40, 110, 'open'] }), {
    at: [0, -150],
  }),
  counter(260),
  put(fruitHeaps(goods), { at: [0, -162] }),
];
/**
 * The goat is tipped up by -70, and the head's tilt of 62 nearly undoes that, leaving it about 8
 * off level above the drum. The two angles belong together, and so does the long neck that lifts
 * the head clear. The acting is spread last, so a scene that passes its own `tilt` or `neck` would
 * replace these; the scenes here give just eyes, mouth and gaze.
 */
const goatInDrum = (acting: FourLegActing) =>
  within(
    tornDrum(),
    put(goat('lie', { shadow: false, neck: 120, tilt: 62, ...acting }), {
      at: [30, -166],
      rot: -70,
      k: 0.95,
    }),
  );

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-l11-storyteller': {
    says: 'Titi sits shyly on a stool before the class and holds her little book to her chest.',
    place: 'classroom',
    cast: [
      [180, 670, 1.65, stool()],
      [190, 674, 1.65, person('titi', 'sit', { face: 'worried', gaze: [1, 0.4], tilt: 6, shadow: false, hugs: put(closedBook('blue'), { at: [20, 84], k: 1.1 }), near: { to: [-14, 72], hand: 'rest', way: 100 }, far: { to: [52, 66], hand: 'rest', way: 170, upper: 40 } })],
      [590, 670, 1.35, person('obi', 'floor', { gaze: [1, -0.4] }), LEFT],
      [810, 690, 1.35, person('ada', 'floor', { gaze: [1, -0.4] }), LEFT],
    ],
  },
  'ph-l11-listen': {
    says: 'Three children sit close together, each with a finger on the lips.',
    place: 'hall',
    cast: [
      [480, 706, 1.3, mat(690)],
      [230, 670, 1.85, person('ada', 'floor', LISTENING), LEFT],
      [730, 670, 1.85, person('chidi', 'floor', LISTENING), LEFT],
      [480, 686, 1.9, person('obi', 'floor', LISTENING), LEFT],
    ],
  },
  'ph-l11-share': {
    says: 'Titi stands and shows a page of her book; the children lean forward and laugh.',
    place: 'classroom',
    cast: [
      [170, 680, 1.6, person('titi', 'show', { face: 'glad', gaze: [1, 0.3], far: { to: [64, 56], hand: 'fist' }, holdsFar: put(openBook('blue'), { at: [56, -30] }) })],
      [640, 676, 1.35, person('obi', 'floor', { face: 'happy', lean: 14, tilt: -14 }), LEFT],
      [850, 694, 1.35, person('ada', 'floor', { face: 'glad', gaze: [1, -0.4], lean: 14, tilt: -14 }), LEFT],
    ],
  },
  'ph-l11-clap': {
    says: 'Titi bows with her book in the air, and the children clap.',
    place: 'hall',
    cast: [
      [190, 680, 1.6, person('titi', 'bow', { face: 'happy', lean: 30, near: [-116, -150, 'fist'], holdsNear: put(closedBook('blue'), { at: [0, 0], k: 1.1 }), far: [20, 30, 'open'] })],
      [570, 660, 1.45, person('obi', 'floor', CLAPPING), LEFT],
      [830, 700, 1.45, person('ada', 'floor', CLAPPING), LEFT],
    ],
  },

  'sa-f1-l11-p1': {
    says: 'Goat and Snail look at each other, with a cob of corn between them.',
    place: 'farm',
    cast: [
      [260, 670, 1.7, goat('stand', { gaze: [1, 0.7] })],
      [570, 660, 1.4, COB],
      [780, 676, 1.9, snail({ gaze: [1, -0.5] }), LEFT],
    ],
  },
  'sa-f1-l11-p3': {
    says: 'Goat and Snail race towards a cob of corn at a flag.',
    place: 'road',
    cast: [
      [830, 640, 1.2, FINISH], [750, 640, 1.3, COB],
      [290, 580, 1.4, goat('run', { gaze: [1, 0.3] })],
      [330, 704, 1.35, snail({ gaze: [1, 0] })],
    ],
  },
  'sa-f1-l11-p4': {
    says: 'Goat runs far ahead, and Snail is left behind.',
    place: 'road',
    cast: [
      [130, 670, 1.4, snail({ gaze: [1, 0] })],
      [450, 470, 1.7, speed()],
      [660, 650, 1.65, goat('run', { eyes: 'happy' })],
    ],
  },
  'sa-f1-l11-p5': {
    says: 'Goat naps on a soft bed by the road.',
    place: 'road', closeUp: [360, 350, 1.6],
    cast: [[510, 660, 1.8, GOAT_IN_BED], [330, 290, 1.7, snores()]],
  },
  'sa-f1-l11-p6': {
    says: 'Goat sleeps on the bed, and Snail creeps past.',
    place: 'road',
    cast: [
      [350, 590, 1.3, GOAT_IN_BED], [230, 310, 1.4, snores()],
      [770, 690, 1.9, [TRAIL, snail({ gaze: [-1, -0.3] })]],
    ],
  },
  'sa-f1-l11-p7': {
    says: 'Snail has the corn at the flag, and has kept a bit for Goat, who runs up.',
    place: 'road',
    cast: [
      [830, 620, 1.2, FINISH],
      [230, 660, 1.35, goat('run', { eyes: 'wide', gaze: [1, 0.8] })],
      [780, 680, 2, snail({ eyes: 'happy' }), LEFT],
      [570, 664, 1.3, COB],
    ],
  },

  'sa-f2-l11-p1': {
    says: 'A goat licks its lips at a big yam.',
    place: 'market',
    cast: [
      [320, 670, 1.85, goat('stand', { gaze: [1, 0.9], tilt: 14, mouth: 'lick' })],
      [720, 616, 1.9, yam(), { rot: -12 }],
    ],
  },
  'sa-f2-l11-p3': {
    says: 'Under a hot sun, two traders call out from their tables.',
    place: 'market',
    cast: [
      [480, 190, 1.4, sun()],
      [220, 690, 1.25, caller('trader', 'red')],
      [740, 690, 1.25, caller('man', 'orange'), LEFT],
      [310, 230, 1.1, noise(), { rot: -40 }], [650, 220, 1.1, noise(), { flip: true, rot: -40 }],
    ],
  },
  'sa-f2-l11-p4': {
    says: 'Nkechi shows a big yam on her table at the market.',
    place: 'market',
    cast: [
      [250, 684, 1.75, person('nkechi', 'show', { face: 'glad', far: [60, 96, 'open'] })],
      [640, 684, 1.25, table(320)], [650, 470, 1.8, yam(), { rot: -4 }],
    ],
  },
  'sa-f2-l11-p5': {
    says: 'The goat runs off with the yam, and Nkechi and a cook run after it.',
    place: 'market',
    cast: [
      [165, 600, 0.88, person('cook', 'run', { face: 'scolding', gaze: [1, 0.4], holdsFar: spoon() })],
      [390, 706, 1.1, person('nkechi', 'run', { face: 'calling', gaze: [1, 0] })],
      [660, 650, 1.15, goat('run', { gaze: [-1, 0], inMouth: YAM_IN_MOUTH })],
    ],
  },
  'sa-f2-l11-p6': {
    says: 'The goat is stuck in a big drum, and has dropped the yam.',
    place: 'market', closeUp: [450, 280, 1.6],
    cast: [
      [410, 700, 1.55, goatInDrum({ eyes: 'wide' })], [770, 650, 1.3, yam(), { rot: -8 }],
      [210, 230, 1.8, bang()], [610, 480, 1.6, noise()],
    ],
  },
  'sa-f2-l11-p7': {
    says: 'Nkechi sings and shows her yam to the goat, which sits in the drum and licks its lips.',
    place: 'market',
    cast: [
      [770, 694, 1.4, goatInDrum({ mouth: 'lick', gaze: [1, 0.3] }), LEFT],
      [170, 684, 1.6, person('nkechi', 'show', { face: 'singing', near: [-52, 36, 'fist'], far: { to: [92, 44], hand: 'rest', way: 96 }, holdsFar: put(yam(), { at: [44, -28], k: 0.85, rot: -8 }) })],
      [300, 220, 1.4, notes()],
    ],
  },
};
