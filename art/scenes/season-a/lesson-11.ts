import { shape, mark, put, within } from '../../kit/pen.ts';
import { ovals, bone, rays } from '../../kit/form.ts';
import { type Scenes, LEFT } from '../../kit/scene.ts';
import { spoon } from '../../kit/things/kitchen.ts';
import { sun } from '../../kit/things/outdoors.ts';
import { yam, corn } from '../../kit/things/food.ts';
import { openBook, closedBook } from '../../kit/things/books.ts';
import { speed, noise, bang, snores, notes } from '../../kit/things/signs.ts';
import { tornDrum } from '../../kit/things/drums.ts';
import { stool, table, mat, bed } from '../../kit/things/furniture.ts';
import { type FourLegActing } from '../../kit/animals/four-legs.ts';
import { goat } from '../../kit/animals/goat.ts';
import { snail } from '../../kit/animals/small-animals.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { type Colour } from '../../../src/rules/media/characters.ts';

const LISTENING: Acting = { arms: 'hush', near: [-30, -26, 'rest', 8], face: 'smile', gaze: [1, -0.2], turn: 3 };
/** Hands that meet before the body, with a burst where they strike. */
const CLAPPING: Acting = {
  face: 'happy',
  near: { to: [48, 34], hand: 'open', way: 150 },
  far: { to: [78, 32], hand: 'open', way: 186, thumbDown: true },
  hugs: put(mark(rays(3, 34, 52, 80, 160), 3), { at: [76, 8] }),
};

const COB = put(corn(), { k: 1.5 });
const FINISH = [
  shape('wood-dark', bone([0, 0], [0, -250], 4)),
  shape('red', 'M4-250L90-222L4-194Z'),
];
const goatInBed = [bed().back, put(goat('lie', { eyes: 'closed', shadow: false }), { at: [-10, -84], flip: true })];
const TRAIL = mark('M-80 0L-110 0M-130 0L-160 0M-180 0L-200 0', 3);

const YAM_IN_MOUTH = put(yam(), { at: [26, 12], k: 0.75, rot: 8 });
const heap = (paint: Colour) => shape(paint, ovals('-80-146 -42-146 -61-176 42-146 80-146 61-176', 19));
const caller = (who: 'trader' | 'man', goods: Colour) => [
  put(waistUp(who, 'call', { face: 'calling', near: [-10, 10, 'rest'], far: [84, 140, 'open'] }), { at: [0, -140] }),
  table(250),
  heap(goods),
];
const goatInDrum = (acting: FourLegActing) =>
  within(tornDrum(), put(goat('lie', { shadow: false, neck: 120, tilt: 56, inMouth: YAM_IN_MOUTH, ...acting }), { at: [26, -168], rot: -62, k: 0.85 }));

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-l11-storyteller': {
    says: 'Titi sits shyly on a stool before the class and holds her little book to her chest.',
    place: 'classroom',
    cast: [
      [180, 670, 1.65, stool()],
      [190, 674, 1.65, person('titi', 'sit', { face: 'worried', gaze: [1, 0.4], tilt: 6, shadow: false, farInFront: true, hugs: put(closedBook('blue'), { at: [14, 78] }), near: { to: [-14, 62], hand: 'rest', way: 110 }, far: { to: [52, 58], hand: 'rest', way: 240, upper: 40 } })],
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
      [600, 676, 1.5, person('obi', 'floor', CLAPPING), LEFT],
      [860, 694, 1.5, person('ada', 'floor', CLAPPING), LEFT],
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
      [850, 640, 1.2, FINISH], [790, 640, 1.3, COB],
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
    place: 'road',
    cast: [[510, 660, 1.8, goatInBed], [330, 290, 1.7, snores()]],
  },
  'sa-f1-l11-p6': {
    says: 'Goat sleeps on the bed, and Snail creeps past.',
    place: 'road',
    cast: [
      [350, 590, 1.3, goatInBed], [230, 310, 1.4, snores()],
      [770, 690, 1.9, [TRAIL, snail({ gaze: [-1, -0.3] })]],
    ],
  },
  'sa-f1-l11-p7': {
    says: 'Snail has the corn at the flag, and has kept a bit for Goat, who runs up.',
    place: 'road',
    cast: [
      [860, 620, 1.2, FINISH],
      [200, 660, 1.5, goat('run', { eyes: 'wide', gaze: [1, 0.8] })],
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
      [480, 150, 1.6, sun()],
      [220, 690, 1.25, caller('trader', 'red')],
      [740, 690, 1.25, caller('man', 'orange'), LEFT],
      [400, 390, 1.2, noise()], [560, 390, 1.2, noise(), LEFT],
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
      [130, 650, 1.02, person('cook', 'run', { face: 'scolding', gaze: [1, 0.4], holdsFar: spoon() })],
      [370, 690, 1.25, person('nkechi', 'run', { face: 'calling', gaze: [1, 0], far: [80, 96, 'open'] })],
      [660, 680, 1.25, goat('run', { gaze: [-1, 0], inMouth: YAM_IN_MOUTH })],
    ],
  },
  'sa-f2-l11-p6': {
    says: 'The goat is stuck in a big drum, with the yam still in its mouth.',
    place: 'market',
    cast: [
      [440, 694, 1.6, goatInDrum({ eyes: 'wide', mouth: 'shut' })],
      [220, 330, 1.8, bang()], [660, 500, 1.6, noise()],
    ],
  },
  'sa-f2-l11-p7': {
    says: 'Nkechi sings and points at the goat, which eats the yam in the drum.',
    place: 'market',
    cast: [
      [730, 694, 1.45, goatInDrum({ eyes: 'happy' }), LEFT],
      [200, 684, 1.65, person('nkechi', 'point', { face: 'singing', near: [-96, -140, 'open'] })],
      [320, 220, 1.4, notes()],
    ],
  },
};
