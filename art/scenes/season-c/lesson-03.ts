/*
 * Draws scenes about sacks of yams, a cake and a sleeping king. Small props are built first about
 * their own origin; `SCENES` then sets them on the page by x, y and scale, or hands them to people
 * through settings such as `holdsFar` and `onHead`. A prop or pose used in several scenes is
 * defined once, so a change to it shows in all of them. The rows, the stack and the tumble each
 * hold ten sacks, as their captions say, so the counts must change together.
 */
import { ant } from '../../kit/animals/small-animals.ts';
import { box, oval, ovals } from '../../kit/form.ts';
import { pointsOf, times } from '../../kit/geometry.ts';
import { darker } from '../../kit/paint.ts';
import {
  arrange,
  type Drawing,
  mark,
  mirrored,
  motif,
  put,
  scatter,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { bust, waistUp } from '../../kit/people/bust.ts';
import { CAST } from '../../kit/people/cast.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { sack, tiedSack } from '../../kit/things/containers.ts';
import { cake, cakeSlice, yam } from '../../kit/things/food.ts';
import { bed, door, stool, table } from '../../kit/things/furniture.ts';
import { crown } from '../../kit/things/hats.ts';
import { plate } from '../../kit/things/kitchen.ts';
import {
  bang,
  drop,
  flutter,
  noise,
  notes,
  snores,
  speed,
  thought,
} from '../../kit/things/signs.ts';
import { handFan, stick } from '../../kit/things/tools.ts';

/** Plain and light, because ten of them stand on one page; about its middle, 110 wide. */
const SACK = [
  shape(
    'sack',
    'M-10-42L-24-64L0-58L24-64L10-42C56-28 64 20 52 44Q0 52-52 44C-64 20-56-28-10-42Z',
    { shade: 7 },
  ),
  mark('M-13-42L13-42', 5, 'wood-dark'),
  mark('M-8-32L-20-14M8-32L20-14', 2),
];
/**
 * Rows of 4, 3, 2 and 1 make ten, 116 apart and 94 higher per row. A sack reaches about 48 below
 * its middle, so the first row at -46 stands on the ground, and each later row covers the tied
 * tops below it. The kick scene relies on these numbers: at scale 1.3 from x 650, the lowest left
 * sack has its middle at 424 and its edge at about 352, where the bang is placed.
 */
const STACK = scatter(
  SACK,
  '-174-46 -58-46 58-46 174-46 -116-140 0-140 116-140 -58-234 58-234 0-328',
);
/**
 * Layered from back to front: the dark mouth, the yams, then only the sack's `front`, which hides
 * the yams' lower ends. With the front any earlier, the yams would seem to lie on the outside of
 * the sack.
 */
const YAM_SACK = [
  shape(darker('sack', 0.5), oval(4, -142, 64, 20)),
  arrange([
    [-22, -160, 0.6, yam(), { rot: -110 }],
    [28, -160, 0.6, yam(), { rot: -66 }],
  ]),
  sack().front,
];
/**
 * One size for both carriers. The shift of 8 is downward and sets the load a little lower on the
 * head.
 */
const HEAD_LOAD = put(YAM_SACK, { k: 0.66, at: [0, 8] });

/** An ogene, held by its handle with the mouth down. */
const GONG = [
  solid('M-6-12L6-12L8 16Q30 50 42 112L-42 112Q-30 50-8 16Z', 'iron'),
  shape('stone-dark', oval(0, 112, 42, 10)),
  motif('metal', 'M10 40Q22 64 26 94L20 94Q18 66 10 40Z'),
];
/**
 * The two hands belong together. The gong hangs from the far hand at 104, -212; at scale 0.9 its
 * mouth comes near y -111 and spans x 66 to 142. The near hand at 14, -122 is about level with
 * that, and the stick bridges the gap. `acting` is spread last, so a caller that overrides one
 * hand must move the other to match.
 */
const beatingGong = (acting: Acting) =>
  person('chidi', 'stand', {
    far: { at: [104, -212], hand: 'fist' },
    holdsFar: put(GONG, { k: 0.9 }),
    near: { at: [14, -122], hand: 'fist' },
    holdsNear: put(stick(), { rot: 68, k: 0.85 }),
    ...acting,
  });
/**
 * The stool comes first so that the Igwe is painted over it. Beyond `sit` there are no defaults:
 * face, hands and tilt come from the caller.
 */
const igweSeated = (acting: Acting) => [put(stool(), { k: 1.7 }), person('igwe', 'sit', acting)];

/**
 * The spread makes a copy, so `CAST.eze` keeps its own size for scenes that ask for the king by
 * name. Only the king in bed is drawn at 0.74.
 */
const KING = { ...CAST.eze, size: 0.74 };
/**
 * `within` makes the king the bed's contents rather than something laid over it. His ground shadow
 * is off because he lies on the bed, not the floor, and the -70 lifts him to its height.
 */
const ASLEEP = within(
  bed('purple'),
  put(person(KING, 'lie', { face: 'asleep', shadow: false, near: [0, 0, 'rest'] }), {
    at: [-6, -70],
  }),
);
/**
 * The snores belong to the drawing, so they move and grow with the bed: placed at 540, 680 with
 * scale 2, they land at 280, 280. The scene where the king jumps up cannot use this and fills a
 * bed of its own.
 */
const KING_IN_BED = [ASLEEP, put(snores(), { at: [-130, -200] })];
/**
 * The wrapper ends start at x 20 and the sweet reaches 26 from its centre, so painting the sweet
 * second hides the joins.
 */
const SWEET = [
  mirrored(shape('yellow', 'M20 0L46-18L42 0L46 18Z')),
  shape('pink', oval(0, 0, 26, 18), {
    inside: mark('M-8-20L-16 20M4-20L-4 20M16-20L8 20', 3, 'white'),
  }),
];
/**
 * `inside` lies between the handle and the front panel, so only what rises above y -78 can be
 * seen. The handle's ends, at -70, are tucked behind the panel too. The ten teeth stand at `i * 11
 * - 50`, from -50 for the first to 49 for the last, which fits the zip line from -54 to 54;
 * another count needs another step.
 */
const zipBag = (inside?: Drawing) => [
  mark('M-34-70C-34-118 34-118 34-70', 5),
  inside,
  shape('leaf', box(-66, -78, 132, 78, 18), { shade: 7 }),
  mark(`M-54-60L54-60${times(10, i => `M${i * 11 - 50}-66L${i * 11 - 50}-54`).join('')}`, 2.2),
  shape('metal', box(48, -62, 11, 26)),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc03-sacks': {
    says: 'A man and a woman carry sacks of yams on their heads to the palace gate.',
    place: 'day',
    cast: [
      [0, 0, 1, [shape('mud-wall', box(620, 300, 360, 330, 0), { inside: mark('M620 340L650 320L680 340L710 320M890 320L920 340L950 320L980 340', 4, 'clay') }), shape('thatch', 'M660 230L790 130L920 230Z')]],
      [790, 632, 1.1, door()], [790, 214, 0.8, crown()],
      [150, 700, 1.1, person('man', 'carry', { onHead: HEAD_LOAD })],
      [440, 700, 1.1, person('trader', 'carry', { face: 'glad', onHead: HEAD_LOAD })],
    ],
  },
  'ph-sc03-gong': {
    says: 'Chidi taps an iron gong on tiptoe beside the Igwe, who sleeps on his stool.',
    place: 'hut',
    cast: [
      [740, 690, 1.35, igweSeated({ face: 'asleep', tilt: 16, near: { to: [14, 70], hand: 'rest', way: 90 }, far: [10, 60, 'rest'] }), LEFT], [500, 250, 1.4, snores()],
      [190, 690, 1.6, beatingGong({ gaze: [1, -0.2], legs: [[-6, -6, 46], [8, 0, 46]] })], [440, 470, 0.9, noise()],
    ],
  },
  'ph-sc03-igwe': {
    says: 'The Igwe smiles and lifts his fan; two farmers bow and sing.',
    place: 'hut',
    cast: [
      [850, 690, 1.2, igweSeated({ face: 'glad', far: [70, 150, 'fist'], holdsFar: put(handFan(), { k: 0.9 }) }), LEFT],
      [90, 680, 1.1, person('man', 'bow', { face: 'singing', lean: 20, far: [6, 10, 'rest'] })],
      [350, 694, 1.1, person('trader', 'bow', { face: 'singing', lean: 26 })], [330, 200, 1.3, notes()],
    ],
  },
  'ph-sc03-cake': {
    says: 'The Igwe hands the first slice of a big cake to the woman; Chidi holds out his plate.',
    place: 'hall',
    cast: [
      [360, 670, 1.15, person('trader', 'stand', { face: 'glad', far: { at: [120, -270], hand: 'open', way: 90 } })],
      [850, 680, 1.15, person('igwe', 'stand', { face: 'glad', far: { at: [150, -280], hand: 'rest', way: 90 }, holdsFar: put(cakeSlice(), { at: [20, -8], k: 1.5 }) }), LEFT],
      [620, 710, 0.95, table(280)], [620, 590, 1.7, cake()],
      [90, 700, 1.2, person('chidi', 'stand', { face: 'licking', far: [50, 90, 'rest'], holdsFar: put(plate(), { at: [20, 0], k: 0.6 }) })],
    ],
  },

  'sc-f1-l03-p1': {
    says: 'Obi stands proudly among his sacks.',
    place: 'farm',
    cast: [[200, 680, 1.4, tiedSack()], [770, 680, 1.45, YAM_SACK], [480, 690, 1.8, person('obi', 'hips', { face: 'glad' })]],
  },
  'sc-f1-l03-p3': {
    says: 'Obi puts a yam into a sack.',
    place: 'farm',
    cast: [[610, 690, 1.6, within(sack())], [300, 686, 1.8, person('obi', 'reach', { gaze: [1, 0.6], near: [-20, -8, 'rest'], far: { at: [112, -196], hand: 'rest' }, holdsFar: put(yam(), { at: [34, 14], rot: -120, k: 0.7 }) })], [840, 690, 0.9, yam()]],
  },
  'sc-f1-l03-p4': {
    says: 'Obi wipes his brow beside ten full sacks.',
    place: 'farm',
    cast: [
      [0, 0, 1.1, scatter(SACK, '330 470 446 470 562 470 678 470 794 470 330 590 446 590 562 590 678 590 794 590')],
      [150, 690, 1.65, person('obi', 'hips', { face: 'puffing', near: { toFace: [-44, -22], hand: 'rest', way: 110, bend: -1 }, onFace: put(drop(), { at: [66, -26] }) })],
    ],
  },
  'sc-f1-l03-p5': {
    says: 'Obi reaches up to a stack of ten sacks.',
    place: 'farm',
    cast: [[620, 690, 1.3, STACK], [210, 690, 1.65, person('obi', 'reach', { face: 'glad', gaze: [1, -1], tilt: -12, far: [104, 120, 'open'] })]],
  },
  'sc-f1-l03-p6': {
    says: 'An ant kicks the lowest sack of the stack.',
    place: 'farm', closeUp: [300, 510, 1.8],
    cast: [
      [650, 690, 1.3, STACK], [352, 620, 0.9, bang()],
      [180, 690, 1.7, [mark('M14-44L56-30L92-40L96-52', 5), ant({ gaze: [1, 0.6] })], { rot: -14 }], [820, 360, 1.2, flutter()], [480, 360, 1.2, flutter(), LEFT],
    ],
  },
  'sc-f1-l03-p7': {
    says: 'The ten sacks tumble and spin past Obi.',
    place: 'farm',
    cast: [
      [0, 0, 1, arrange(pointsOf('820 130 650 110 480 170 760 290 590 300 870 450 700 470 520 460 600 630 420 640').map(([x, y], i) => [x, y, 1.1, SACK, { rot: i * 67 - 30 }]))],
      [690, 630, 1.2, speed(), LEFT], [830, 290, 1.2, speed(), LEFT],
      [215, 690, 1.55, person('obi', 'recoil', { face: 'scared', gaze: [1, -0.4] })], [860, 700, 0.7, ant({ eyes: 'happy' }), LEFT],
    ],
  },

  'sc-f2-l03-p1': {
    says: 'King Eze sleeps on his pillow.',
    place: 'hut',
    cast: [
      [0, 0, 1, shape('white', 'M230 200Q480 160 730 200Q700 350 740 520L220 520Q260 350 230 200Z', { shade: 12 })],
      [480, 570, 2, bust('eze', { face: 'asleep', turn: 0 }), { rot: -6 }],
      [0, 0, 1, shape('purple', 'M130 520Q480 460 830 520L880 730L80 730Z', { inside: [motif('white', 'M100 480L860 440L860 570Q480 510 100 570Z'), motif('gold', ovals('220 630 400 660 560 620 730 660', 20))] })], [110, 330, 1.8, snores()],
    ],
  },
  'sc-f2-l03-p3': {
    says: 'King Eze sleeps in his big bed.',
    place: 'hut', closeUp: [340, 390, 1.8],
    cast: [[540, 680, 2, KING_IN_BED]],
  },
  'sc-f2-l03-p4': {
    says: 'Chidi bangs a gong, and the king sleeps on.',
    place: 'hut',
    cast: [[340, 670, 1.35, KING_IN_BED], [850, 696, 1.55, beatingGong({ face: 'cross' }), LEFT], [620, 400, 1.7, noise(), LEFT]],
  },
  'sc-f2-l03-p5': {
    says: 'Chidi sings with open arms, and the king sleeps on.',
    place: 'hut',
    cast: [[340, 670, 1.35, KING_IN_BED], [770, 696, 1.5, person('chidi', 'shrug', { face: 'singing' }), LEFT], [530, 320, 1.4, notes()], [370, 270, 1.4, notes()]],
  },
  'sc-f2-l03-p6': {
    says: 'Chidi sits by his bag and thinks of the sweet in it; the king sleeps.',
    place: 'hut',
    cast: [
      [310, 620, 1.2, KING_IN_BED], [620, 700, 1.3, zipBag()],
      [830, 696, 1.55, person('chidi', 'floor', { face: 'licking', gaze: [1, 1] }), LEFT], [610, 240, 1.15, thought(put(SWEET, { k: 1.7 })), LEFT],
    ],
  },
  'sc-f2-l03-p7': {
    says: 'Chidi has opened the zip and holds the sweet; the king jumps up in bed.',
    place: 'hut',
    cast: [
      [300, 650, 1.2, within(bed('purple'), put(waistUp('eze', 'cheer', { face: 'glad', gaze: [1, 0.4], lean: 8, far: [80, 96, 'open'] }), { at: [-50, -110], k: 0.9 }))],
      [620, 704, 1.2, zipBag()],
      [840, 696, 1.5, person('chidi', 'floor', { face: 'surprised', gaze: [1, -0.6], far: [80, 130, 'fist'], holdsFar: put(SWEET, { at: [14, -24], k: 1.1 }) }), LEFT],
    ],
  },
};
